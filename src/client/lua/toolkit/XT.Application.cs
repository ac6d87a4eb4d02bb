using Vexa;
using XNetwork;

namespace XKit;

// The running program: its build, its device, and what the player keeps on it.
public partial class XT
{
    private const string DeviceRandomToken = "DeviceRandomToken";

    public static int GetChannelType() => IsEditorAndNotAsRealClient() ? PrivateConfigSetting.CurChannel : ConstMgr.Channel;

    public static string GetDeviceId() => CustomSystemInfo.Instance.DeviceUniqueIdentifier;

    /// <summary>A number drawn once for this installation.</summary>
    public static string GetDeviceRandomToken()
    {
        var token = PlayerPreferences.GetFloat(DeviceRandomToken);
        if (token == 0)
        {
            token = RangeF(1, 1000000);
            PlayerPreferences.SetFloat(DeviceRandomToken, token);
        }
        return Brenn.Basic.TextForm.Of(token);
    }

    /// <summary>Whether an object was never set or has been destroyed.</summary>
    public static bool IsNull(EngineObject? obj) => obj == null;

    public static int GetInitialCodeVersion() => ConstMgr.AppCode;
    public static int GetInitialAppVersion() => ConstMgr.HotfixCode;
    public static int GetAppVersion() => ConstMgr.HotfixCode;
    public static int GetCacheAppVersion() => VersionMgr.Ins.versionInCache;
    public static int GetResVersion() => VersionMgr.Ins.versionInCache;

    /// <summary>Code version, shipped and current resource version.</summary>
    public static string GetVersionInfoString() => ParseStr("##0##.##1##-##2##", ConstMgr.AppCode, ConstMgr.HotfixCode, GetCacheAppVersion())!;

    public static void ApplicationQuit() => Application.Quit();

    public static void CopyString(string buffer) => Engine.Host!.Clipboard = buffer;
    public static string PasteString() => Engine.Host!.Clipboard;

    public static int GetFrameRate() => Application.TargetFrameRate;
    public static void SetFrameRate(int frameRate) => Application.TargetFrameRate = frameRate;

    public static int GetQualityLevel() => Application.QualityLevel;
    public static void SetQualityLevel(int level) => Application.QualityLevel = level;

    // Kept apart for each account, whose name and the key run together.
    public static void SetPlayerPrefsString(string key, string value) => PlayerPreferences.SetString(LoginHelper.Account + key, value);
    public static string GetPlayerPrefsString(string key, string defaultValue) => PlayerPreferences.GetString(LoginHelper.Account + key, defaultValue);

    /// <summary>Asks the platform for leave to write to its shared storage.</summary>
    public static void CheckPermission() => AndroidHelper.Call<bool>("CheckExternalStoragePermission");

    /// <summary>Lets everybody believe that the connection was lost.</summary>
    public static void TriggerOnNetDisconnect() => TriggerManager.Trigger(E_TriggerType.on_net_disconnet, null);

    // Scripts still call these two.
    public static void TestProcBytesFromLua(byte[] data)
    {
    }

    public static void PlayMusicByPath(string path)
    {
    }
}
