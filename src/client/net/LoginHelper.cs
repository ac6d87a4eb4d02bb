using System.Collections;
using System.Net.NetworkInformation;
using System.Text;
using Google.Protobuf;
using LuaBinding;
using Orlith;
using Vexa;
using XCommon;
using XKit;
using static XNetwork.LoginState;

namespace XNetwork;

/// <summary>
/// The way from the platform login to a player in the game, and the one entry through which any message is sent. The
/// scripts drive it: platform login, account login over HTTP, then entering the login server over the game connection.
/// </summary>
public static class LoginHelper
{
    private const int HeartbeatTimer = 15;
    private const int MostUnanswered = 3;

    private static readonly Queue<MessagePackage> EnterCache = new();
    private static List<string> ConstAllAddress = [];
    private static ScheduleItem? Schedule;
    private static int HeartbeatCounter;
    private static Routine? UntoldFailure;

    public static int State { get; private set; }

    /// <summary>An account server of the configuration, another at every read; empty when there is none.</summary>
    public static string ConstAddress => AnyOf(ConstAllAddress);
    public static int ConstPort { get; private set; }

    public static bool Verification { get; private set; }
    public static int NoticesCode { get; private set; }
    public static bool Examine { get; private set; }

    /// <summary>The account servers that the verification named.</summary>
    public static List<string> Addresses { get; private set; } = [];
    public static string Address => AnyOf(Addresses);

    public static string Account { get; set; } = "";
    public static string PlatformToken { get; set => field = Secrets.Keep(value); } = "";
    public static string PlatformOriginal { get; set; } = "";

    public static string EnterPoint { get; private set; } = "";
    public static int RegionID { get; private set; }
    public static ulong PlayerUID { get; private set; }
    public static long Regtime { get; private set; }
    public static string Token { get; private set => field = Secrets.Keep(value); } = "";

    public static void Init()
    {
        Log.Trace("Init");
        MessageDispatcher.Ins.Register(Opcode.A2C_Verification, VerificationBack);
        MessageDispatcher.Ins.Register(Opcode.A2C_Login, LoginBack);
        MessageDispatcher.Ins.Register(Opcode.L2C_Enter, EnterBack);
        MessageDispatcher.Ins.Register(Opcode.L2C_Logout, LogoutBack);
        MessageDispatcher.Ins.Register(Opcode.L2C_Heartbeat, HeartbeatCallback);
        ConstAllAddress = ConstMgr.ServerAllAddress;
        ConstPort = ConstMgr.ServerPort;
        Clear(LsPlatformNull);
    }

    /// <summary>Falls back to the start of a stage and forgets what the later ones had brought.</summary>
    public static void Clear(int level)
    {
        if (level is not (LsPlatformNull or LsLoginNull or LsEnterNull))
        {
            Log.Error($"{level}");
            return;
        }
        if (level == LsPlatformNull)
            Account = PlatformToken = PlatformOriginal = "";
        if (level <= LsLoginNull)
        {
            EnterPoint = Token = "";
            RegionID = 0;
            PlayerUID = 0;
            Regtime = 0;
        }
        State = level;
        UntoldFailure?.Stop();
        RemoveSchedule();
    }

    public static bool CheckState(int state) => State == state;

    /// <summary>
    /// Back to entering when the player is still known, else to the account login, which <paramref name="initial"/> asks
    /// for in any case. A request that was under way in the game is reported as lost.
    /// </summary>
    public static void ResetState(bool initial)
    {
        if (State < LsLoginReady)
            return;
        Log.Trace("Login State Reset");
        var old = State;
        Clear(initial || !CanEnter() ? LsLoginNull : LsEnterNull);
        if (old == LsEnter && PlayerService.Instance.IsWaitBlock)
            LuaMgr.Inst.MessageError(State == LsEnterNull ? ErrorSign.connectionFailure : ErrorSign.pleaseRelogin);
    }

    public static void Close(bool initial)
    {
        Log.Trace("Close");
        CloseLoginService();
        ResetState(initial);
    }

    public static void CloseLoginService()
    {
        Log.Trace("CloseLoginService");
        PlayerService.Instance.Close();
    }

    /// <summary>A paused client gives its connection up.</summary>
    public static void PauseDown()
    {
        if (State <= LsLoginNull)
            return;
        Log.Trace("PauseDown");
        Close(false);
    }

    public static void WakeUp()
    {
        if (State <= LsLoginNull)
            return;
        Log.Trace("WakeUp");
        Reconnect();
    }

    public static void Reconnect()
    {
        if (!CanLogin())
            return;
        ResetState(false);
        NextState();
    }

    /// <summary>Sends any message: to the account server, or to the game, for which it may have to be entered first.</summary>
    public static void SendMessage(ushort opcode, byte[] msg)
    {
        if (OpcodesHelper.Is2Account(opcode))
        {
            GameInitObject.Ins.StartRoutine(HttpService.SendTo(Address, opcode, msg));
            return;
        }
        switch (State)
        {
            case LsEnter:
                PlayerService.Instance.SendTo(opcode, msg);
                break;
            case LsEnterNull or LsEnterReady or LsEnterDoing:
                EnterCache.Enqueue(new(opcode, msg));
                if (State == LsEnterNull)
                    NextState();
                break;
            default:
                Log.Error($"SendMessage[{opcode}]");
                break;
        }
    }

    /// <summary>Passes a created order on to the platform's payment.</summary>
    /// <param name="message">A <see cref="G2C_CreateOrder"/>, or the table that the scripts have decoded from it.</param>
    public static void CreateOrderCallback(object? message)
    {
        switch (message)
        {
            case G2C_CreateOrder { Error.Code: ErrorSign.success } order:
                PlatformHelper.Pay([.. order.Args]);
                break;
            case LuaTable table:
                using (var error = table.Get<LuaTable>("error"))
                using (var args = table.Get<LuaTable>("args"))
                {
                    if (error?.Get<int>("code") == ErrorSign.success)
                        PlatformHelper.Pay([.. args?.To<List<string>>() ?? []]);
                }
                break;
        }
    }

    public static void PlatformLoginCall(string account)
    {
        Log.Trace("PlatformLoginCall");
        if (!Verification)
            Log.Error("Verification Fail");
        else if (IsState(LsPlatformNull, nameof(LsPlatformNull)))
            NextState();
    }

    public static void PlatformLoginBack(string account, string platformToken, string platformNative)
    {
        Log.Trace("PlatformLoginBack");
        if (!IsState(LsPlatformDoing, nameof(LsPlatformDoing)))
            return;
        if (string.IsNullOrEmpty(account))
        {
            Clear(LsPlatformNull);
            return;
        }
        NextState();
        (Account, PlatformToken, PlatformOriginal) = (account, platformToken, platformNative);
        LuaMgr.Inst.CallTrigger(E_TriggerType.on_platform_login, account);
    }

    public static void PlatformLogoutCall() => PlatformHelper.Logout();

    /// <summary>Back to the update screen, which verifies again.</summary>
    public static void PlatformLogoutBack()
    {
        Clear(LsPlatformNull);
        LuaMgr.Inst.CallTrigger(E_TriggerType.on_platform_logout);
        SceneUtil.PushScene(E_SceneName.UpdateScene, false);
    }

    public static void LoginCall(string account)
    {
        Log.Trace($"Login[{account}]");
        if (!IsState(LsLoginNull, nameof(LsLoginNull)))
            return;
        if (string.IsNullOrEmpty(account))
        {
            Log.Error("Account.IsNullOrEmpty");
            return;
        }
        Account = account;
        EnterCache.Clear();
        NextState();
    }

    public static void EnterCall()
    {
        if (IsState(LsEnterNull, nameof(LsEnterNull)))
            NextState();
    }

    /// <summary>No last account is stored.</summary>
    public static string GetLastAccount(string defaultValue) => "";

    public static void SetLastAccount(string account) { }

    /// <summary>Each step finds its ready state set, and moves on to the doing state itself.</summary>
    private static void NextState()
    {
        Log.Trace($"NextState[{State}]");
        switch (State)
        {
            case LsPlatformNull:
                State = LsPlatformReady;
                DoPlatformLogin();
                break;
            case LsPlatformReady:
                State = LsPlatformDoing;
                break;
            case LsPlatformDoing:
                State = LsLoginNull;
                break;
            case LsLoginNull:
                State = LsLoginReady;
                DoLogin();
                break;
            case LsLoginReady:
                State = LsLoginDoing;
                break;
            case LsLoginDoing:
                State = LsEnterNull;
                break;
            case LsEnterNull:
                State = LsEnterReady;
                DoEnter();
                break;
            case LsEnterReady:
                State = LsEnterDoing;
                break;
            case LsEnterDoing:
                State = LsEnter;
                break;
            case LsEnter:
                Log.Error("LoginState.LsEnter == State");
                break;
        }
    }

    private static void DoPlatformLogin()
    {
        Log.Trace("DoPlatformLogin");
        NextState();
        PlatformHelper.Login();
    }

    private static void DoLogin()
    {
        Log.Trace($"DoLogin[{Account}]");
        TriggerManager.Trigger(E_TriggerType.on_login_server, -1);
        try
        {
            var message = new C2A_Login
            {
                Platform = PlatformHelper.Platform(),
                Version = Application.Version,
                CodeVersion = VersionMgr.Ins.GetCodeCacheVerion(),
                AppVersion = VersionMgr.Ins.GetAppCacheVerion(),
                Account = Account,
                DeviceCode = DeviceCode(),
                Token = PlatformToken,
                Original = PlatformOriginal,
                SdkType = PlatformHelper.SDKType,
                SdkChannel = PlatformHelper.SDKChannel,
                SdkAD = PlatformHelper.SDKAD,
            };
            var address = Address;
            GameInitObject.Ins.StartRoutine(HttpService.SendTo(address, Opcode.C2A_Login, message.ToByteArray(), _ => Fail(initial: true, ErrorSign.connectionFailure)));
            NextState();
            // Nobody was asked, so nobody will answer.
            if (address.Length == 0)
                FailInNextFrame(initial: true, ErrorSign.connectionFailure);
        }
        catch (Exception e)
        {
            CloseLoginService();
            Log.Error(e);
            FailInNextFrame(initial: true, ErrorSign.checkNetwork);
        }
    }

    private static void Fail(bool initial, int errorSign)
    {
        ResetState(initial);
        LuaMgr.Inst.MessageError(errorSign);
    }

    /// <summary>For a step that fails while it is started: scripts that try again when told would otherwise never return.</summary>
    private static void FailInNextFrame(bool initial, int errorSign)
    {
        UntoldFailure = GameInitObject.Ins.StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return null;
            Fail(initial, errorSign);
        }
    }

    private static void DoEnter()
    {
        Log.Trace($"DoEnter[{PlayerUID}][{Mask(Token)}]");
        if (!CanEnter())
        {
            Log.Error("Can Not Enter");
            ResetState(true);
            return;
        }
        TriggerManager.Trigger(E_TriggerType.on_enter_server, -1);
        try
        {
            CloseLoginService();
            ConnectPlayerService();
            // A connection that stood and broke at once has left this state already.
            if (CheckState(LsEnterReady))
                NextState();
        }
        catch (Exception e)
        {
            CloseLoginService();
            Log.Error(e);
            FailInNextFrame(initial: false, ErrorSign.checkNetwork);
        }
    }

    private static void ConnectPlayerService()
    {
        var endPoint = EnterPoint.ToIPEndPoint();
        PlayerService.Instance.ConnectTo(endPoint, OnConnected);
        if (endPoint is null)
            OnConnected(false);
    }

    private static void OnConnected(bool connected)
    {
        if (connected)
            PlayerService.Instance.SendTo(Opcode.C2L_Enter, new C2L_Enter { Account = Account, Token = Token });
        else if (CheckState(LsEnterReady))
            FailInNextFrame(initial: false, ErrorSign.connectionFailure);
        else
            Fail(initial: false, ErrorSign.connectionFailure);
    }

    private static void VerificationBack(IMessage message)
    {
        TraceReply("VerificationBack", message);
        if (message is not A2C_Verification reply)
            return;
        Verification = reply.Verification;
        NoticesCode = reply.NoticesCode;
        Addresses = [.. reply.Addresses];
        Examine = reply.Examine;
        TriggerManager.Trigger(E_TriggerType.on_verification, null);
        LuaMgr.Inst.CallTrigger(E_TriggerType.on_verification);
    }

    private static void LoginBack(IMessage message)
    {
        var reply = message as A2C_Login;
        var shown = reply?.Clone();
        if (shown is not null)
            shown.Token = Mask(shown.Token);
        TraceReply("LoginCallback", shown ?? message);
        if (reply?.Error?.Code != ErrorSign.success)
        {
            ResetState(true);
            return;
        }
        TriggerManager.Trigger(E_TriggerType.on_login_server, 1);
        EnterPoint = reply.EnterPoint;
        RegionID = reply.RegionID;
        PlayerUID = reply.PlayerUID;
        Regtime = reply.Regtime;
        Token = reply.Token;
        if (IsState(LsLoginDoing, nameof(LsLoginDoing)))
            NextState();
    }

    private static void EnterBack(IMessage message)
    {
        TraceReply("EnterCallback", message);
        if (!IsState(LsEnterDoing, nameof(LsEnterDoing)))
            return;
        if ((message as L2C_Enter)?.Error?.Code != ErrorSign.success)
        {
            ResetState(true);
            return;
        }
        TriggerManager.Trigger(E_TriggerType.on_enter_server, 1);
        NextState();
        RemoveSchedule();
        Schedule = ScheduleUtil.Default.AddSchedule(Heartbeat, null, HeartbeatTimer, 0, 0);
        // Last, since a connection found broken here takes all of this back.
        PushEnterCache();
    }

    /// <summary>For an answer that can't be read: no other will come, and all later requests would queue behind it.</summary>
    internal static void GiveUpEntering()
    {
        if (!CheckState(LsEnterDoing))
            return;
        CloseLoginService();
        Fail(initial: false, ErrorSign.connectionFailure);
    }

    private static void LogoutBack(IMessage message) => Close(true);

    private static void PushEnterCache()
    {
        if (State != LsEnter)
        {
            Log.Error($"PushEnterCache State[{State}] Not Enter[{LsEnter}]");
            return;
        }
        while (EnterCache.TryDequeue(out var package))
            PlayerService.Instance.SendTo(package.Opcode, package.Msg);
    }

    private static void Heartbeat(float dt)
    {
        if (HeartbeatCounter > MostUnanswered)
        {
            Close(false);
            return;
        }
        PlayerService.Instance.SendTo(Opcode.C2L_Heartbeat, new C2L_Heartbeat());
        HeartbeatCounter++;
    }

    private static void HeartbeatCallback(IMessage message) => HeartbeatCounter--;

    private static void RemoveSchedule()
    {
        if (Schedule is not null)
            ScheduleUtil.Default.RemoveScheduleByItemDelay(Schedule);
        Schedule = null;
        HeartbeatCounter = 0;
    }

    private static bool CanLogin() => State > LsLoginNull && !string.IsNullOrEmpty(Account);
    private static bool CanEnter() => PlayerUID != 0 && !string.IsNullOrEmpty(Token);

    private static bool IsState(int state, string name)
    {
        if (State == state)
            return true;
        Log.Error($"LoginState.{name} != State[{State}]");
        return false;
    }

    /// <summary>Tells one device from another: 32 hex digits made of its id, its graphics card and its network cards.</summary>
    private static string DeviceCode()
    {
        var device = CustomSystemInfo.Instance;
        LogMgr.LogInfo($"CustomSystemInfo.deviceModel = {device.DeviceModel}");
        LogMgr.LogInfo($"CustomSystemInfo.deviceUniqueIdentifier = {device.DeviceUniqueIdentifier}");
        LogMgr.LogInfo($"CustomSystemInfo.graphicsDeviceID = {device.GraphicsDeviceID}");
        LogMgr.LogInfo($"CustomSystemInfo.graphicsDeviceVendorID = {device.GraphicsDeviceVendorID}");
        LogMgr.LogInfo($"CustomSystemInfo.graphicsDeviceVersion = {device.GraphicsDeviceVersion}");
        var text = new StringBuilder(device.DeviceUniqueIdentifier).Append(device.GraphicsDeviceID).Append(device.GraphicsDeviceVendorID);
        foreach (var card in NetworkInterface.GetAllNetworkInterfaces())
            text.Append(card.GetPhysicalAddress());
        return text.ToString().ToMD5("x2");
    }

    private static void TraceReply(string name, IMessage message)
    {
        // The text of a player's whole state is long, so it isn't made to be dropped.
        if (EngineLog.FilterLevel >= EngineLogLevel.Log)
            Log.Trace($"{name}[{message}]");
    }

    private static string Mask(string secret) => secret.Length == 0 ? "" : "***";

    private static string AnyOf(List<string> addresses) =>
        addresses.Count == 0 ? "" : addresses[RandomHelper.Random(addresses.Count)];
}
