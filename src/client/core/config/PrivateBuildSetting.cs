/*
 * Gives a developer's build options their keys, types and defaults on top of one shared
 * PrivateSetting, which keeps them in a JSON document on disk. A getter passes its default along,
 * and the type of that default decides how the stored value is read. A setter changes the document
 * in memory and then writes the whole file. The file is read on first access and kept from then
 * on, so an edit made outside the program goes unseen and is overwritten by the next set.
 */
using Brenn.Basic;
using XCommon;

/// <summary>What a developer packs into a build.</summary>
public static class PrivateBuildSetting
{
    private static readonly PrivateSetting setting = new("PrivateBuildSetting.txt");

    public static string PrivatePath => setting.Path;
    public static Json Data => setting.Data;

    public static T GetValue<T>(string key, T defaultValue) => setting.GetValue(key, defaultValue);
    public static void SetValue(string key, object? value) => setting.SetValue(key, value);

    public static string BuildNumber
    {
        // The fallback is worked out at each read and isn't stored, so the number stays fixed only
        // once it has been set.
        get => GetValue("buildNumber", TimeHelper.LocalNowHours().ToString());
        set => SetValue("buildNumber", value);
    }

    public static int CurAppCode
    {
        get => GetValue("app", 0);
        set => SetValue("app", value);
    }

    public static int CurHotfixCode
    {
        get => GetValue("hotfix", 0);
        set => SetValue("hotfix", value);
    }

    public static bool CurAB
    {
        get => GetValue("assetBundle", false);
        set => SetValue("assetBundle", value);
    }

    public static bool CurDoc
    {
        get => GetValue("doc", false);
        set => SetValue("doc", value);
    }

    public static bool CurMd5
    {
        get => GetValue("md5", false);
        set => SetValue("md5", value);
    }

    public static bool CurPack
    {
        get => GetValue("pack", false);
        set => SetValue("pack", value);
    }

    public static bool AndroidProject
    {
        get => GetValue("androidProject", false);
        set => SetValue("androidProject", value);
    }

    public static string PlatformOpt
    {
        get => GetValue("platformOpt", "Android");
        set => SetValue("platformOpt", value);
    }

    public static string AndroidExt
    {
        get => GetValue("androidExt", ".apk");
        set => SetValue("androidExt", value);
    }

    public static string PackOpt
    {
        get => GetValue("packOpt", "Debug");
        set => SetValue("packOpt", value);
    }

    /// <summary>Always three numbers; what is missing or no number is 0.</summary>
    public static int[] CurVersion
    {
        get => VersionText.Read(GetValue("version", "0.0.0"));
        // Three zeros are appended and the first three numbers kept: 1, 2 is saved as "1.2.0" and
        // 1, 2, 3, 4 as "1.2.3". The getter builds a new array each time, so changing an element
        // of it saves nothing.
        set => SetValue("version", string.Join('.', value.Concat(new int[3]).Take(3)));
    }
}
