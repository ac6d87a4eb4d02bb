using Google.Protobuf;
using Orlith;
using Vexa;
using XNetwork;

/// <summary>
/// The platform's own services for the rest of the client and the scripts: its login, shop and statistics. The On... methods
/// are how it answers; their error code is 1 for success.
/// </summary>
public static class PlatformHelper
{
    private const string Unknown = "Nullable";

    /// <summary>There from the first <see cref="Init"/> on.</summary>
    public static IPlatformCall? PlatformCall { get; private set; }

    public static bool IsInit { get; private set; }

    // Facts about the service, which the scripts learn and the account login tells.

    public static string SDKType { get; set; } = Unknown;
    public static string SDKChannel { get; set; } = Unknown;
    public static string SDKAD { get; set; } = Unknown;

    public static int Platform() => PlatformFactory.Platform;

    /// <summary>A service that is ready answers inside this call.</summary>
    public static void Init()
    {
        PlatformCall ??= PlatformFactory.Create();
        if (IsInit)
            OnInit(1);
        else
            PlatformCall.Init();
    }

    public static void Login() => Service()?.Login();
    public static void Logout() => Service()?.Logout();
    public static void Exit() => Service()?.Exit();
    public static void Pay(object[] args) => Service()?.Pay(args);
    public static void NotifyInfo(PlatformNotifyType type, params object[] args) => Service()?.NotifyInfo(type, args);

    /// <summary>Shows a developer a short text.</summary>
    public static void Message(string text) => PlatformCall?.Message(text);

    private static IPlatformCall? Service()
    {
        if (PlatformCall is null)
            EngineLog.Error("PlatformHelper Not Init");
        return PlatformCall;
    }

    public static void OnInit(int errorCode)
    {
        IsInit |= errorCode == 1;
        TriggerManager.Trigger(E_TriggerType.on_platform_InitCallBack, errorCode);
    }

    /// <param name="errorCode">1 for success.</param>
    /// <param name="account">The player's account at the platform.</param>
    /// <param name="platformToken">Proves the login to the account server.</param>
    /// <param name="platformNative">The platform's answer as it came.</param>
    public static void OnLogin(int errorCode, string account, string platformToken, string platformNative)
    {
        if (errorCode == 1)
            LoginHelper.PlatformLoginBack(account, platformToken, platformNative);
        else
            LoginHelper.Clear(0);
    }

    public static void OnLogout(int errorCode)
    {
        if (errorCode == 1)
            LoginHelper.PlatformLogoutBack();
    }

    public static void OnExit(int errorCode) => Application.Quit();

    /// <summary>Has the game server look at the order, whatever became of the payment.</summary>
    public static void OnPay(int errorCode, string gameOrderID, string platformOrderID)
    {
        EngineLog.Log($"OnPay Code[{errorCode}]");
        var check = new C2G_CheckOrder { ErrorCode = errorCode, GameOrderID = gameOrderID, PlatformOrderID = platformOrderID };
        LoginHelper.SendMessage(Opcode.C2G_CheckOrder, check.ToByteArray());
    }
}
