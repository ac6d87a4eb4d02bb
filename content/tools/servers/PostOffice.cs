using Google.Protobuf;
using Orlith;

namespace Servers;

/// <summary>
/// The player's letters. Each names a row of the table "mail" and brings what fills the gaps in its texts, so that it reads in
/// any language.
/// </summary>
internal sealed class PostOffice
{
    private enum Letter : uint { Welcome = 1, ShootingStar, Handbook, Puddle, Honey, InSeason, Thanks }

    /// <summary>The names of what the market has had, as text ids.</summary>
    private static readonly string[] seasons = ["9102007", "9102006", "9102005", "9102004", "9102003", "9102002", "9102001"];

    private readonly StandInServers servers;
    private readonly EnterData state;
    private readonly List<MailData> mails = [];

    public PostOffice(StandInServers servers, EnterData state)
    {
        (this.servers, this.state) = (servers, state);
        for (var i = 0; i < seasons.Length; i++)
            Deliver(Letter.InSeason, daysAgo: 7 * (seasons.Length - i), new StringData { IsCfg = true, Content = seasons[i] });
        Deliver(Letter.Honey, daysAgo: 5);
        Deliver(Letter.Puddle, daysAgo: 3);
        Deliver(Letter.ShootingStar, daysAgo: 2);
        mails.ForEach(static mail => mail.IsRead = true);
        Deliver(Letter.Handbook, daysAgo: 1);
        Deliver(Letter.Welcome, daysAgo: 0);
    }

    /// <summary>When the newest unread letter came; 0 when all are read.</summary>
    public long FinalTime => mails.FindLast(static mail => !mail.IsRead)?.Core.CreateTime ?? 0;

    private static ErrorCode Success => new() { Code = ErrorSign.success };

    /// <summary>Null when the request is about something else.</summary>
    public IMessage? To(IMessage request) => request switch
    {
        C2G_MailsData => new G2C_MailsData { Error = Success, Data = new() { Mails = { mails } }, FinalTime = FinalTime },
        C2G_MailRead read => Read(read),
        _ => null,
    };

    public async void ThankForFruit()
    {
        await Task.Delay(TimeSpan.FromSeconds(1));
        Deliver(Letter.Thanks, daysAgo: 0, new StringData { Content = state.Zadadiv.Name });
        servers.Push(new G2C_ChangeDataNotify { NotifyData = new() { Mail = new() { FinalTime = FinalTime } } });
    }

    private G2C_MailRead Read(C2G_MailRead request)
    {
        foreach (var mail in mails.Where(mail => request.Mails.Contains(mail.UID)))
            mail.IsRead = true;
        return new() { Error = Success, Mails = { request.Mails }, FinalTime = FinalTime };
    }

    private void Deliver(Letter letter, int daysAgo, params StringData[] parts) => mails.Add(new()
    {
        UID = (ulong)mails.Count + 1,
        Core = new() { CfgID = (uint)letter, CreateTime = DateTimeOffset.UtcNow.AddDays(-daysAgo).ToUnixTimeSeconds(), Strings = { parts } },
    });
}
