/*
 * Decodes requests and builds their answers from what is kept in memory. To offers each message to
 * homeland, post and summoning in turn, and the first answer that isn't null wins; what they leave
 * goes through the switch, whose last case gives a bare success. The game state from player.json
 * is one object for all accounts, while players holds what belongs to a single one. An account
 * must log in before Brief or Enter can succeed.
 */
using Google.Protobuf;
using Orlith;

namespace Servers;

/// <summary>What the servers know of their players, and what each request gets for an answer.</summary>
internal sealed class Answers
{
    private sealed record Player(ulong UID, long Regtime, string Token);

    private readonly Dictionary<string, Player> players = [];
    private readonly StandInServers servers;
    private readonly EnterData state = JsonParser.Default.Parse<EnterData>(
        new StreamReader(typeof(Answers).Assembly.GetManifestResourceStream("player.json")!));
    private readonly Homeland homeland;
    private readonly PostOffice post;
    private readonly Summoning summoning;
    private readonly Handbook handbook = new();

    public Answers(StandInServers servers)
    {
        this.servers = servers;
        // The post has to exist before homeland, which is given it. All three helpers are handed
        // the same state object that Enter later copies for its answer.
        post = new PostOffice(servers, state);
        homeland = new Homeland(servers, state, post);
        summoning = new Summoning(state);
    }

    private static long Now => DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    /// <summary>Null when the opcode is no request that gets an answer.</summary>
    public IMessage? To(ushort opcode, byte[] request)
    {
        // BindOpcodes leads from a request's opcode to that of its answer. An unknown one ends
        // here, before anything is decoded, so Bare in the last case below finds an entry.
        if (!OpcodesHelper.BindOpcodes.ContainsKey(opcode))
            return null;
        var message = OpcodesHelper.Decode(opcode, request, 0, request.Length);
        return homeland.To(message) ?? post.To(message) ?? summoning.To(message) ?? message switch
        {
            C2A_Verification verification => Verify(verification),
            C2A_Notices => new A2C_Notices { Error = Success, Data = Notices() },
            C2A_Login login => Login(login.Account),
            C2A_UserBrief brief => Brief(brief.Account),
            C2L_Enter enter => Enter(enter),
            C2G_HandbookDelNew seen => new G2C_HandbookDelNew { Error = Success, DelNewItems = { handbook.LookAt(seen.DelNewItems) } },
            C2G_CreateOrder order => new G2C_CreateOrder
            {
                Error = Success,
                Args = { Guid.NewGuid().ToString("N"), order.CfgID.ToString(), order.Name },
                Platform = order.Platform,
                BuyType = order.BuyType,
                CfgID = order.CfgID,
                Name = order.Name,
                Describe = order.Describe,
                ExtendData = order.ExtendData,
            },
            C2G_CheckOrder check => new G2C_CheckOrder { Error = Success, GameOrder = new() { OrderID = check.GameOrderID } },
            _ => Bare(opcode, ErrorSign.success),
        };
    }

    /// <summary>An answer that says nothing but its result; the request is not carried out.</summary>
    public static IMessage? Bare(ushort opcode, int code) =>
        OpcodesHelper.BindOpcodes.TryGetValue(opcode, out var answer) ? WithResult(OpcodesHelper.Decode(answer, [], 0, 0), code) : null;

    /// <summary>The heartbeat and a few others carry no result.</summary>
    private static IMessage WithResult(IMessage answer, int code)
    {
        // For a message without a field "error" the lookup gives null, and ?. then skips the rest
        // of the line, so the answer goes back unchanged.
        answer.Descriptor.FindFieldByName("error")?.Accessor.SetValue(answer, new ErrorCode { Code = code });
        return answer;
    }

    /// <summary>
    /// Makes a new object at each use, since messages can be changed and answers would otherwise
    /// share one.
    /// </summary>
    private static ErrorCode Success => new() { Code = ErrorSign.success };

    /// <summary>
    /// Hotfix stays unset when there is no content folder, or when that has no list to compare
    /// versions with.
    /// </summary>
    private A2C_Verification Verify(C2A_Verification request) => new()
    {
        Error = Success,
        Verification = true,
        Addresses = { servers.WebAddress },
        Hotfix = servers.Content?.PatchFor(request.CodeVersion, request.AppVersion, "http://" + servers.WebAddress),
    };

    /// <summary>The server doesn't know the player's language, so it names texts by their ids.</summary>
    private static NoticesData Notices() => new()
    {
        Code = 1,
        Notices = { new Notice { Title = "9100110", Content = "9100111", Signature = "9100112", Time = Now } },
    };

    private A2C_Login Login(string account)
    {
        var old = players.GetValueOrDefault(account);
        // The first account gets 10001 and the second 10002, as the count is taken before the
        // player is added and none is removed. A known account keeps its UID and Regtime but gets
        // a new token, after which Enter refuses the last one.
        var player = new Player(old?.UID ?? 10001 + (ulong)players.Count, old?.Regtime ?? Now, Guid.NewGuid().ToString("N"));
        players[account] = player;
        return new A2C_Login
        {
            Error = Success,
            EnterPoint = servers.EntryPoint,
            RegionID = 1,
            PlayerUID = player.UID,
            Regtime = player.Regtime,
            Token = player.Token,
        };
    }

    private IMessage Brief(string account)
    {
        if (!players.TryGetValue(account, out var player))
            return WithResult(new A2C_UserBrief(), ErrorSign.notFoundPlayer);
        return new A2C_UserBrief
        {
            Error = Success,
            Account = account,
            Regtime = player.Regtime,
            PlayerUID = player.UID,
            Name = account,
            Level = state.Zadadiv.Level,
        };
    }

    private IMessage Enter(C2L_Enter enter)
    {
        if (!players.TryGetValue(enter.Account, out var player) || player.Token != enter.Token)
            return WithResult(new L2C_Enter(), ErrorSign.playerUnverified);
        // No message names a player: here all share one homeland, and are called as their account is.
        state.Zadadiv.Name = enter.Account;
        // Clone copies deeply, so the times and the handbook set below stay out of the shared
        // state, and later changes to that don't reach this answer. The name, in contrast, is set
        // in the shared state itself.
        var data = state.Clone();
        (data.ServerTimestamp, data.MailFinalTime) = (Now, post.FinalTime);
        // The handbook is kept apart from the state, so the copy doesn't bring it along.
        data.Handbooks = handbook.Found;
        return new L2C_Enter { Error = Success, Data = data };
    }
}
