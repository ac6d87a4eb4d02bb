using System.Globalization;
using Brenn.Basic;
using Vexa;

/// <summary>
/// Hears the answers of the channel's service. They may hold tokens, so one that makes no sense is logged without its text.
/// </summary>
public class PlatformBack : ScriptComponent, IPlatformCallback
{
    public void OnCallback(string json)
    {
        string type, data;
        int code;
        try
        {
            var answer = Json.Create(json)!;
            type = answer.GetString("callbackType");
            code = answer.GetInt("code");
            data = answer.Null("data") ? "" : answer.GetString("data");
        }
        catch (Exception e)
        {
            EngineLog.Error($"The platform's answer of {json?.Length} characters can not be read: {e.GetType().Name}");
            return;
        }
        switch (type)
        {
            case TarvFusion.CALLBACKTYPE_INIT:
                OnInit(code, data);
                break;
            case TarvFusion.CALLBACKTYPE_LOGIN:
                OnLogin(code, data);
                break;
            case TarvFusion.CALLBACKTYPE_LOGOUT:
                OnLogout(code, data);
                break;
            case TarvFusion.CALLBACKTYPE_EXIT or TarvFusion.CALLBACKTYPE_QUIT:
                OnExit(code, data);
                break;
            case TarvFusion.CALLBACKTYPE_PAY:
                OnPay(code, data);
                break;
            case TarvFusion.CALLBACKTYPE_SHARE:
                OnShare(code, data);
                break;
        }
    }

    public void OnInit(int code, string data)
    {
        var done = code == TarvFusion.StatusCode_Success;
        PlatformHelper.Message(done ? "OnInitCallbackSuccess  message: +" + data : $"OnInitCallbackError  code: {code} message: +{data}");
        PlatformHelper.OnInit(done ? 1 : 0);
    }

    public void OnLogin(int code, string data)
    {
        if (code != TarvFusion.StatusCode_Success)
        {
            PlatformHelper.Message($"OnLoginCallbackError  code: {code} message: +{data}");
            PlatformHelper.OnLogin(0, "", "", data);
            return;
        }
        string account, token;
        try
        {
            var answer = Json.Create(data)!;
            account = answer.GetString("accountID");
            token = answer.GetString("accessToken");
            (TarvFusion.UserName, TarvFusion.UID) = (answer.GetString("accountName"), long.Parse(account, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture));
            answer.Del("accessToken");
            PlatformHelper.Message("OnLoginCallbackSuccess  message: +" + answer.Serialize());
        }
        catch (Exception e)
        {
            EngineLog.Error($"The platform's login of {data.Length} characters can not be read: {e.GetType().Name}");
            PlatformHelper.OnLogin(0, "", "", data);
            return;
        }
        TarvFusion.IsCreate = false;
        TarvFusion.IsNotifyZone = false;
        PlatformHelper.OnLogin(1, account, token, data);
    }

    public void OnLogout(int code, string data)
    {
        var done = code == TarvFusion.StatusCode_Success;
        PlatformHelper.Message(done ? "OnLogoutCallbackSuccess  message: " + data : $"OnLogoutCallbackError  code: {code} message: +{data}");
        PlatformHelper.OnLogout(done ? 1 : 0);
    }

    public void OnExit(int code, string data)
    {
        var done = code == TarvFusion.StatusCode_Success;
        PlatformHelper.Message(done ? "OnExit  message: +" + data : $"OnExit  code: {code} message: +{data}");
        PlatformHelper.OnExit(done ? 1 : 0);
    }

    /// <summary>The answer names no order: it is the one that was sent last.</summary>
    public void OnPay(int code, string data)
    {
        var done = code == TarvFusion.StatusCode_Success;
        var order = PlatformCall.GameOrderId;
        PlatformCall.GameOrderId = "";
        PlatformHelper.Message(done ? "OnPayCallback Success  message: " + data : $"OnPayCallback Error  code: {code} message: +{data}");
        PlatformHelper.OnPay(done ? 1 : 0, order, "");
    }

    /// <summary>Deletes the file that was made to be shared, if it is one of the client's own.</summary>
    public void OnShare(int code, string data)
    {
        if (!File.Exists(data))
            return;
        if (RealPath(data).StartsWith(RealPath(Application.PersistentDataPath) + "/", StringComparison.Ordinal))
            File.Delete(data);
        else
            EngineLog.Error("A shared file outside the client's own folder is left alone.");
    }

    /// <summary>The path without any link on the way.</summary>
    private static string RealPath(string path)
    {
        path = Path.GetFullPath(path);
        if (Path.GetDirectoryName(path) is not { } folder)
            return path;
        var here = Path.Combine(RealPath(folder), Path.GetFileName(path));
        return File.ResolveLinkTarget(here, true) is { } target ? RealPath(target.FullName) : here;
    }

    public void OnRealNameAuth(int code, string data)
    {
    }

    public void OnUserInfo(int code, string data)
    {
    }
}
