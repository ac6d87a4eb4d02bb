using System.Globalization;
using Brenn.Basic;
using Vexa;
using XCommon;
using XKit;

/// <summary>Asks the channel's service. What it is told of payments and roles stays out of the log.</summary>
public class PlatformCall : IPlatformCall
{
    private const int OrderArguments = 15;

    /// <summary>The order whose payment is under way.</summary>
    public static string GameOrderId = "";

    /// <summary>The service, from the first call on.</summary>
    public PlatformSdk? _jo;

    public void Init() => Call("Init");
    public void Login() => Call("Login");
    public void Logout() => Call("Logout");
    public void Exit() => Call("Exit");

    public void RealNameAuth()
    {
    }

    public void UserInfo()
    {
    }

    public void Message(string text)
    {
        if (Application.IsDevelopmentBuild)
            Call("ShowToast", text);
    }

    private void Call(string api, params object[] args)
    {
        EngineLog.Log($"Call api[{api}] args {string.Concat(args.Select(static argument => argument.GetType().Name + "(args[i]) "))}");
        _jo ??= PlatformSdk.GetIns();
        _jo.Call(api, args);
    }

    /// <summary>Takes the arguments of an order as the game server gives them.</summary>
    public void Pay(object[] args)
    {
        var order = args.OfType<string>().ToArray();
        if (args.Length != OrderArguments || order.Length != OrderArguments)
        {
            EngineLog.Error($"Pay args count: {args.Length}");
            return;
        }
        if (!TryRead(order[4], out var price) || !TryRead(order[5], out var amount))
        {
            EngineLog.Error("Pay: price or amount is no number");
            return;
        }
        var payment = Json.Create()
            .Add("goods_id", order[12])
            .Add("goods_name", order[13])
            .Add("goods_desc", order[14])
            .Add("exchange_gold_rate", price == 0 ? 0 : (float)amount / price)
            .Add("pay_money", price)
            .Add("order_id", order[6])
            .Add("cp_ext", order[11]);
        GameOrderId = order[6];
        Call("Pay", payment.Serialize());
    }

    /// <summary>An empty text counts as 0.</summary>
    private static bool TryRead(string? text, out int number)
    {
        number = 0;
        return string.IsNullOrEmpty(text) || int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);
    }

    public void NotifyInfo(PlatformNotifyType type, object[] args)
    {
        LogMgr.LogInfo("NotifyInfo type:", type, "args:", args.Length);
        switch (type)
        {
            case PlatformNotifyType.NtCreate when !TarvFusion.IsCreate:
                TarvFusion.IsCreate = true;
                Submit("createRole", Json.Create()
                    .Add("roleID", Text(0))
                    .Add("roleName", RoleName(1))
                    .Add("createRoleTime", TimeHelper.NowSeconds()));
                break;
            case PlatformNotifyType.NtZone when !TarvFusion.IsNotifyZone:
                TarvFusion.IsNotifyZone = true;
                Submit("selectServer", Json.Create()
                    .Add("roleID", Text(0))
                    .Add("roleName", RoleName(1))
                    .Add("serverID", TarvFusion.ServerID)
                    .Add("serverName", TarvFusion.ServerName));
                break;
            case PlatformNotifyType.NtEnterGame:
                Submit("startGame", Json.Create()
                    .Add("roleID", Text(0))
                    .Add("roleName", RoleName(1))
                    .Add("roleLevel", Number(2))
                    .Add("coinNum", Number(3)));
                break;
            case PlatformNotifyType.NtLevelUp:
                Submit("levelUp", Json.Create().Add("roleLevel", Number(0)).Add("levelupTime", TimeHelper.NowSeconds()));
                break;
            case PlatformNotifyType.NtNameChange:
                Submit("changeRoleName", Json.Create().Add("roleName", RoleName(0)));
                break;
            case PlatformNotifyType.NtLeaveGame:
                Call("SubmitGameData", "logout");
                break;
            case PlatformNotifyType.NtAgreement or PlatformNotifyType.NtShowAgreement:
                Call("ShowAgreement", Text(0) ?? "");
                break;
            case PlatformNotifyType.NtHotUpdate:
                Track("hotUpdate");
                break;
            case PlatformNotifyType.NtHotUpdateFinish:
                Track("hotUpdateResult");
                break;
            case PlatformNotifyType.NtOpenServerLogin:
                Track("openServerLogin");
                break;
            case PlatformNotifyType.NtPressServerButton:
                Track("pressServerButton");
                break;
            case PlatformNotifyType.NtGetServerList:
                Track("getAllUrl");
                break;
            case PlatformNotifyType.NtLoading:
                Track("loading");
                break;
            case PlatformNotifyType.NtLoadingFinish:
                Track("LoadingResult");
                break;
        }

        string? Text(int i) => i < args.Length ? args[i] as string : null;
        string RoleName(int i) => Text(i) is { Length: > 0 } name ? name : TarvFusion.UserName;
        int Number(int i) => TryRead(Text(i), out var number) ? number : 0;
        void Track(string name) => Call("TrackEvent", name, Text(0) == "1");
    }

    private void Submit(string name, Json role)
    {
        Call("SetGameData", role.Serialize());
        Call("SubmitGameData", name);
    }
}
