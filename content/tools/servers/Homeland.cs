using CfgGen;
using Google.Protobuf;
using Orlith;

namespace Servers;

/// <summary>A little life for the player's homeland: gathering, selling, feeding elves, and a grateful neighbour's letters.</summary>
internal sealed class Homeland(StandInServers servers, EnterData state)
{
    private const uint Dew = 1001;
    private const int GathersForALetter = 3;
    private static readonly uint[] growing = [2001, 2002, 2004, 2005, 2007];

    private readonly List<MailData> mails = [Letter(1, "欢迎回家", "你不在的时候，精灵们把花圃打理得很好。背包里的嫩叶是今早新摘的，记得分一点给它们。")];
    private Dictionary<uint, long>? prices;
    private int gathers;

    /// <summary>Null when the request is about something else.</summary>
    public IMessage? To(IMessage request) => request switch
    {
        C2G_GatherOverAll => Gather(),
        C2G_ItemSell sell => Sell(sell),
        C2G_ElfFeed feed => Feed(feed),
        C2G_MailsData => new G2C_MailsData { Error = Success, Data = new() { Mails = { mails } } },
        C2G_MailRead read => Read(read),
        _ => null,
    };

    private static ErrorCode Success => new() { Code = ErrorSign.success };

    private static ErrorCode Refusal => new() { Code = ErrorSign.error };

    private G2C_GatherOverAll Gather()
    {
        var answer = new G2C_GatherOverAll { Error = Success, ChangeData = new() { ItemsChange = new() } };
        foreach (var item in Random.Shared.GetItems(growing, 2).Distinct())
        {
            var number = Random.Shared.Next(1, 4);
            answer.NormalAwards.Add(item, number);
            Change(item, number, answer.ChangeData.ItemsChange);
        }
        if (++gathers % GathersForALetter == 0)
            SendLetter();
        return answer;
    }

    private G2C_ItemSell Sell(C2G_ItemSell request)
    {
        if (!Has(request.Items))
            return new() { Error = Refusal };
        var changed = new ItemsData();
        foreach (var (item, number) in request.Items)
        {
            Change(item, -number, changed);
            Change(Dew, number * PriceOf(item), changed);
        }
        return new() { Error = Success, ChangeData = new() { ItemsChange = changed } };
    }

    private G2C_ElfFeed Feed(C2G_ElfFeed request)
    {
        var foods = request.Foods.Select(static food => KeyValuePair.Create(food.Key, (long)food.Value)).ToArray();
        if (!Has(foods) || !state.Elfs.ElfsMap.TryGetValue(request.ElfKey, out var elf))
            return new() { Error = Refusal, ElfKey = request.ElfKey };
        var changed = new ItemsData();
        foreach (var (food, number) in foods)
            Change(food, -number, changed);
        elf.FriendValue++;
        elf.Level++;
        return new()
        {
            Error = Success,
            ElfKey = request.ElfKey,
            ChangeData = new() { ItemsChange = changed, ElfsChange = new() { AddUpdata = { { request.ElfKey, elf } } } },
        };
    }

    private G2C_MailRead Read(C2G_MailRead request)
    {
        foreach (var mail in mails.Where(mail => request.Mails.Contains(mail.UID)))
            mail.IsRead = true;
        return new() { Error = Success, Mails = { request.Mails } };
    }

    private async void SendLetter()
    {
        await Task.Delay(TimeSpan.FromSeconds(1));
        mails.Add(Letter((ulong)mails.Count + 1, "谢谢你的果子", "放在门口的篮子我收到啦！今晚做了莓果派，给你留了最大的一块。\n\n住在树洞里的邻居"));
        servers.Push(new G2C_ChangeDataNotify { NotifyData = new() { Mail = new() { FinalTime = mails[^1].Core.CreateTime } } });
    }

    private static MailData Letter(ulong id, string title, string content) => new()
    {
        UID = id,
        Core = new() { Title = title, Content = content, CreateTime = DateTimeOffset.UtcNow.ToUnixTimeSeconds() },
    };

    private bool Has(IEnumerable<KeyValuePair<uint, long>> items) =>
        items.All(item => item.Value > 0 && state.Items.ItemsMap.TryGetValue(item.Key, out var owned) && owned.Num >= item.Value);

    private void Change(uint item, long number, ItemsData changed)
    {
        if (!state.Items.ItemsMap.TryGetValue(item, out var owned))
            state.Items.ItemsMap[item] = owned = new() { CfgId = item };
        owned.Num += number;
        changed.ItemsMap[item] = owned;
    }

    private long PriceOf(uint item)
    {
        prices ??= servers.Content?.FileOf("android/Doc/excel/item.data") is { } table
            ? item_list.Parser.ParseFrom(File.ReadAllBytes(table)).Datas.ToDictionary(static row => row.ID, static row => row.SellPrice)
            : [];
        return prices.GetValueOrDefault(item);
    }
}
