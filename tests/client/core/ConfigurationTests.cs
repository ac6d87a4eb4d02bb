/*
 * Pins how the build's settings and a developer's private settings are read, defaulted and written
 * back. ConstMgr keeps one shared Info object that its properties read and change, and Save writes
 * it to the streaming assets. The private settings live in a file outside the project, which is
 * found from Application.DataPath. Since these values are static, each test that changes them puts
 * them back.
 */
using Vexa;
using Xunit;

namespace Tests;

public class ConfigurationTests(RunningClient client)
{
    [Fact]
    public void Missing_and_odd_keys_give_their_defaults()
    {
        Assert.Equal([1, 2, 0], ConstMgr.Version);
        Assert.Equal((3, 0, "", LogLevel.Log), (ConstMgr.AppCode, ConstMgr.HotfixCode, ConstMgr.Language, ConstMgr.LogType));
        Assert.Empty(ConstMgr.ServerAllAddress);
        Assert.Same(ConstMgr.Info, ConstMgr.Info);
    }

    [Fact]
    public void Levels_are_named_exactly()
    {
        // Names match by exact case, so "warning" falls back to 0. A number is accepted only if a
        // level has it: "3" gives 3, but "9" gives 0.
        foreach (var (text, level) in new[] { ("Warning", 2), ("warning", 0), ("", 0), ("3", 3), ("9", 0) })
        {
            ConstMgr.Info.logType = text;
            Assert.Equal((LogLevel)level, ConstMgr.LogType);
        }
        ConstMgr.LogType = LogLevel.Log;
    }

    [Fact]
    public void Saving_writes_every_key_in_order()
    {
        var path = Path.Combine(Application.StreamingAssetsPath, ConstMgr.FILE_NAME);
        // Kept so that the file can be written back after Save has replaced it.
        var before = File.ReadAllText(path);
        (ConstMgr.Version, ConstMgr.ServerName) = ([4, 5], "内网");
        ConstMgr.Save();
        Assert.Equal(
            """{"version":"4.5","appCode":3,"hotfixCode":0,"channel":0,"language":"","serverName":"内网","serverAllAddress":[],"serverPort":0,"logType":"Log"}""",
            File.ReadAllText(path));
        Assert.Throws<ArgumentOutOfRangeException>(() => ConstMgr.Version = []);
        (ConstMgr.Info.version, ConstMgr.ServerName) = ("1.2.x.9", "");
        client.Write(ConstMgr.FILE_NAME, before);
    }

    [Fact]
    public void A_developers_settings_keep_what_else_their_file_holds()
    {
        var (before, copy) = (Application.DataPath, Directory.CreateTempSubdirectory().FullName);
        // The private folder is looked for beside the client folder, two levels above Assets,
        // hence the directory made at copy/private.
        Application.DataPath = copy + "/client/Assets";
        Directory.CreateDirectory(copy + "/private");
        File.WriteAllText(copy + "/private/PrivateBuildSetting.txt", """{"mine":1,"app":true}""");
        Assert.Equal((0, "Debug"), (PrivateBuildSetting.CurAppCode, PrivateBuildSetting.PackOpt));
        // Writing one key pads the version to three parts, 1.2 to "1.2.0", and must leave the
        // unrelated keys "mine" and "app" in place.
        PrivateBuildSetting.CurVersion = [1, 2];
        Assert.Equal("""{"mine":1,"app":true,"version":"1.2.0"}""", File.ReadAllText(copy + "/private/PrivateBuildSetting.txt"));
        Assert.Equal(("null", 0, "Inner"), (PrivateConfigSetting.CurLanguage, PrivateConfigSetting.CurChannel, PrivateConfigSetting.CurrentServerField));
        Application.DataPath = before;
        Directory.Delete(copy, true);
    }
}
