/*
 * Keeps the editor's choice of server, channel and language in a PrivateSetting of its own,
 * separate from the build options. Each property reads from the document held in memory and writes
 * the file at every set. The server is stored as a field and an index, which are turned into an
 * entry of the server list only on request.
 */
using Brenn.Basic;
using Orlith;

/// <summary>The server, channel and language that the editor runs with.</summary>
public static class PrivateConfigSetting
{
    private static readonly PrivateSetting setting = new("PrivateConfigSetting.txt");

    public static string PrivatePath => setting.Path;
    public static Json Data => setting.Data;

    public static T GetValue<T>(string key, T defaultValue) => setting.GetValue(key, defaultValue);
    public static void SetValue(string key, object? value) => setting.SetValue(key, value);

    public static string CurrentServerField
    {
        get => GetValue("currentServerField", ConfigServerField.Inner);
        set => SetValue("currentServerField", value);
    }

    public static int CurrentServerIndex
    {
        get => GetValue("currentServerIndex", 0);
        set => SetValue("currentServerIndex", value);
    }

    public static int CurChannel
    {
        // The type's own name is the key, so renaming the type makes values saved earlier
        // unreachable.
        get => GetValue(nameof(ChannelType), ChannelType.CtNull);
        set => SetValue(nameof(ChannelType), value);
    }

    public static string CurLanguage
    {
        get => GetValue(nameof(LanguageType), LanguageType.LtNull);
        set => SetValue(nameof(LanguageType), value);
    }

    public static Json? GetCurrentServer() => ConfigServerList.GetServer(CurrentServerField, CurrentServerIndex);
}
