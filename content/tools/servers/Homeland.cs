/*
 * Answers requests to gather, sell and feed by changing the player's state in memory. To picks the
 * handler by the request's type; the handler works on a bag over state.Items, and what it changes
 * is collected in an ItemsData that goes back as the answer's ChangeData. Selling and feeding
 * check everything they need before the first change, so that a refusal leaves the state as it
 * was.
 */
using CfgGen;
using Google.Protobuf;
using Orlith;

namespace Servers;

/// <summary>A little life for the player's homeland: gathering, selling, and feeding elves.</summary>
internal sealed class Homeland(StandInServers servers, EnterData state, PostOffice post)
{
    private const uint Dew = 1001;
    private const int GathersForALetter = 3;
    private static readonly uint[] growing = [2001, 2002, 2004, 2005, 2007];

    private readonly Bag bag = new(state.Items);
    private Dictionary<uint, long>? prices;
    private int gathers;

    /// <summary>Null when the request is about something else.</summary>
    public IMessage? To(IMessage request) => request switch
    {
        C2G_GatherOverAll => Gather(),
        C2G_ItemSell sell => Sell(sell),
        C2G_ElfFeed feed => Feed(feed),
        _ => null,
    };

    private static ErrorCode Success => new() { Code = ErrorSign.success };

    private static ErrorCode Refusal => new() { Code = ErrorSign.error };

    private G2C_GatherOverAll Gather()
    {
        var answer = new G2C_GatherOverAll { Error = Success, ChangeData = new() { ItemsChange = new() } };
        // The two draws are independent and may hit the same item; Distinct then leaves a single
        // award.
        foreach (var item in Random.Shared.GetItems(growing, 2).Distinct())
        {
            // The upper bound is exclusive, so this gives 1 to 3.
            var number = Random.Shared.Next(1, 4);
            answer.NormalAwards.Add(item, number);
            bag.Change(item, number, answer.ChangeData.ItemsChange);
        }
        // Gathers 3, 6, 9 and so on bring a letter. ThankForFruit waits a second before it
        // delivers, so this answer doesn't wait for it.
        if (++gathers % GathersForALetter == 0)
            post.ThankForFruit();
        return answer;
    }

    private G2C_ItemSell Sell(C2G_ItemSell request)
    {
        if (!bag.Has(request.Items))
            return new() { Error = Refusal };
        var changed = new ItemsData();
        foreach (var (item, number) in request.Items)
        {
            bag.Change(item, -number, changed);
            // With a price of 5, selling 4 takes 4 of the item and adds 20 of Dew. An item without
            // a price adds 0.
            bag.Change(Dew, number * PriceOf(item), changed);
        }
        return new() { Error = Success, ChangeData = new() { ItemsChange = changed } };
    }

    private G2C_ElfFeed Feed(C2G_ElfFeed request)
    {
        var foods = request.Foods.Select(static food => KeyValuePair.Create(food.Key, (long)food.Value)).ToArray();
        if (!bag.Has(foods) || !state.Elfs.ElfsMap.TryGetValue(request.ElfKey, out var elf))
            return new() { Error = Refusal, ElfKey = request.ElfKey };
        var changed = new ItemsData();
        foreach (var (food, number) in foods)
            bag.Change(food, -number, changed);
        elf.FriendValue++;
        elf.Level++;
        return new()
        {
            Error = Success,
            ElfKey = request.ElfKey,
            ChangeData = new() { ItemsChange = changed, ElfsChange = new() { AddUpdata = { { request.ElfKey, elf } } } },
        };
    }

    private long PriceOf(uint item)
    {
        // Read at the first sale and then kept, so later changes to the table go unnoticed.
        // Without a content folder or the table the map is empty, and PriceOf gives 0 for any
        // item.
        prices ??= servers.Content?.FileOf("android/Doc/excel/item.data") is { } table
            ? item_list.Parser.ParseFrom(File.ReadAllBytes(table)).Datas.ToDictionary(static row => row.ID, static row => row.SellPrice)
            : [];
        return prices.GetValueOrDefault(item);
    }
}
