using System.Collections;
using Brenn.Basic;

/// <summary>
/// Stands in for the channel's service, which exists only on phones. It logs in the account of the settings, and refuses
/// payments unless they say otherwise. As the real one it answers later, never inside the call.
/// </summary>
public class PlatformSdk
{
    private static PlatformSdk? ins;

    public static PlatformSdk GetIns() => ins ??= new PlatformSdk();

    public virtual void Call(string api, params object[] args)
    {
        var setting = PlatformSetting.Ins;
        switch (api)
        {
            case "Init" or "Logout" or "Exit":
                Answer(api, TarvFusion.StatusCode_Success, "");
                break;
            case "Login":
                Answer(api, TarvFusion.StatusCode_Success, Json.Create()
                    .Add("accountID", setting.accountID.ToString())
                    .Add("accessToken", "")
                    .Add("accountName", setting.accountName)
                    .Serialize());
                break;
            case "Pay":
                Answer(api, setting.freePayments ? TarvFusion.StatusCode_Success : TarvFusion.StatusCode_Failed, "");
                break;
        }
    }

    private static void Answer(string type, int code, string data) =>
        GameInitObject.Ins.StartRoutine(Deliver(Json.Create().Add("callbackType", type).Add("code", code).Add("data", data).Serialize()));

    private static IEnumerator Deliver(string answer)
    {
        yield return null;
        DefaultSceneObjectInfo.PlatformManager!.GetComponent<PlatformBack>()!.OnCallback(answer);
    }
}
