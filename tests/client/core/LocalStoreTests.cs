/*
 * Covers the JSON key-value stores, from single values up to the music and server lists built on
 * them. LocalStore.Create opens a store below the persistent data path, while CreateGlobalConfig
 * opens one that comes with the game. In the editor a global store belongs to the project folder,
 * unless ConfigPrivate says to act as a real client. The tests compare both the values handed out
 * and the text of the files.
 */
using Vexa;
using XKit;
using Xunit;

namespace Tests;

public class LocalStoreTests(RunningClient client)
{
    private static string FileOf(string name) => $"{Application.PersistentDataPath}/store/{name}.txt";

    [Fact]
    public void Values_come_back_as_the_caller_wants_them()
    {
        var store = LocalStore.Create("sub/values");
        store.SetFloat("half", 2.5f);
        store.SetInt("big", 300);
        store.SetInt("one", 1);
        // Opened anew, so the values below have been through the file and not just through memory.
        store = LocalStore.Create("sub/values");
        // The getter decides the type: 2.5 is cut to 2, 300 wraps to 300 - 256 = 44 as a byte, and
        // a missing key gives the caller's default 7.
        Assert.Equal((2, 44, "300", true, 7), (store.GetInt("half", 0), store.GetByte("big", 0), store.GetString("big", ""), store.GetBool("one", true), store.GetInt("none", 7)));

        var written = File.ReadAllText(FileOf("sub/values"));
        // The last argument false keeps the change in memory, so the file's text must not move.
        store.Set("later", 1, false);
        Assert.Equal(written, File.ReadAllText(FileOf("sub/values")));
        store.Clear();
        Assert.Equal(5, store.GetInt("one", 5));
        // Once cleared, a store still answers with defaults but can no longer be saved.
        Assert.Throws<InvalidOperationException>(store.Save);
    }

    [Theory]
    [InlineData("abc")]
    [InlineData("")]
    [InlineData("5")]
    [InlineData("{\"a\":")]
    public void A_file_that_does_not_parse_starts_anew(string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(FileOf("broken"))!);
        File.WriteAllText(FileOf("broken"), text);
        client.Log.Clear();
        // Text that is valid JSON but no object, such as 5, counts as broken too. The file is
        // replaced by an empty object and one log line names it.
        Assert.Equal(0, LocalStore.Create("broken").data!.Count);
        Assert.Equal("{}", File.ReadAllText(FileOf("broken")));
        Assert.Single(client.Log, line => line.Contains("Json create failed " + FileOf("broken") + " try again"));
    }

    [Theory]
    [InlineData("../outside")]
    [InlineData("sub/../../outside")]
    [InlineData("..\\outside")]
    public void No_name_leads_out_of_the_folder(string name) => Assert.Throws<ArgumentException>(() => LocalStore.Create(name));

    [Fact]
    public void Global_stores_come_with_the_game()
    {
        client.Write("android/Doc/store/ConfigMusicList.txt", """{"MusicList":["music/town","music/forest"]}""");
        client.Write("android/Doc/store/ConfigServerList.txt", """{"Inner":[{"desc":"a","channel":1},{"desc":"b","channel":2},{"desc":"b","channel":2}]}""");
        ConfigMusicList.Reload();
        Assert.Equal((2, "music/forest", ""), (ConfigMusicList.MusicCount, ConfigMusicList.GetMusic(1), ConfigMusicList.GetMusic(2)));
        // With two servers called "b" the first index, 1, is returned; an unknown group gives -1.
        Assert.Equal((1, -1), (ConfigServerList.GetServerIdx("Inner", "b"), ConfigServerList.GetServerIdx("Outer", "b")));
        Assert.Equal(1, ConfigServerList.FirstOfChannelIndex("Inner", 2, out var server));
        Assert.Equal("b", server!.GetString("desc"));
        ConfigServerList.AddServer("Local");
        Assert.Equal("""{"desc":"","ip":"","port":0,"channel":0,"language":""}""", ConfigServerList.GetServer("Local", 0)!.Serialize());
        // Removing index 0 moves the later entries down, so "b" is found at 0 afterwards.
        ConfigServerList.DelServer("Inner", 0);
        ConfigServerList.Clear("Local");
        Assert.Equal((0, 0), (ConfigServerList.GetServerIdx("Inner", "b"), ConfigServerList.ServerCount("Local")));
    }

    [Fact]
    public void The_editor_writes_global_stores_unless_it_acts_as_a_real_client()
    {
        client.Write("android/Doc/store/Edited.txt", """{"from":"build"}""");
        Application.IsEditor = true;
        try
        {
            // No Save call is needed: setting the string writes the project's file at once, and
            // the build's copy keeps its own value.
            LocalStore.CreateGlobalConfig("Edited").SetString("from", "project");
            Assert.True(File.Exists(Application.DataPath + "/Doc/store/Edited.txt"));
            Assert.Equal("project", LocalStore.CreateGlobalConfig("Edited").GetString("from", ""));

            ConfigPrivate.IsAsRealClient = true;
            Assert.Equal("""{"isAsRealClient":true}""", File.ReadAllText(FileOf("ConfigPrivate")));
            // The same name now leads to the build's copy again, although the project's file still
            // exists.
            Assert.Equal("build", LocalStore.CreateGlobalConfig("Edited").GetString("from", ""));
        }
        finally
        {
            (Application.IsEditor, ConfigPrivate.IsAsRealClient) = (false, false);
        }
    }
}
