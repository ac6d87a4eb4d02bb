/*
 * Tests how the client chooses between shipped and patched files, and how its version manager
 * keeps the list that decides it. The tests write files through Patch or the running client, put
 * entries straight into the manager's map through List, and then load, prune or check versions.
 * That map, the version codes and the folders are shared by the process, so the constructor clears
 * the log and Dispose restores the rest.
 */
using Vexa;
using XKit;
using Xunit;

namespace Tests;

/// <summary>Each test begins with a list of its own and the client's real one comes back afterwards.</summary>
public sealed class FileLoaderTests : IDisposable
{
    private readonly RunningClient client;
    private static readonly VersionMgr versions = VersionMgr.Ins;
    /// <summary>
    /// Ends in a slash because names are appended to it directly.
    /// </summary>
    private static readonly string patched = Application.PersistentDataPath + "/android/";

    public FileLoaderTests(RunningClient client)
    {
        this.client = client;
        client.Log.Clear();
    }

    /// <summary>
    /// The codes are static and the list and the cache live on disk, so whatever a test changed
    /// here would reach the next one.
    /// </summary>
    public void Dispose()
    {
        (ConstMgr.AppCode, ConstMgr.HotfixCode) = (3, 0);
        client.WriteResourceList();
        versions.RemoveDownloadCache(true);
    }

    /// <summary>
    /// Bypasses the digest check of SetNewFileInfo and needs no file, so a test can list a name
    /// that is missing or not allowed.
    /// </summary>
    private static void List(string name, bool shipped) => versions.nameToPathInDownload[name] = new() { name = name, isInStreamingPath = shipped };

    /// <summary>
    /// Writes the file without listing it and returns its digest in the very form SetNewFileInfo
    /// compares with.
    /// </summary>
    private static string Patch(string name, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(patched + name)!);
        File.WriteAllText(patched + name, text);
        return XT.MD5ByFile(patched + name);
    }

    /// <summary>
    /// A patch is kept when its code equals the app code and its version is not below the hotfix
    /// code: 5 and 6 pass against 5, while 4 does not. Codes 2 and 4 both fail against 3, and
    /// version 0 is dropped even where it equals the hotfix code.
    /// </summary>
    [Theory]
    [InlineData(5, 3, 5, 3, true)]
    [InlineData(6, 3, 5, 3, true)]
    [InlineData(4, 3, 5, 3, false)]
    [InlineData(5, 2, 5, 3, false)]
    [InlineData(5, 4, 5, 3, false)]
    [InlineData(0, 3, 0, 3, false)]
    public void A_patch_survives_only_beside_its_build(int version, int code, int hotfixCode, int appCode, bool kept)
    {
        Patch("Doc/a.json", "patched");
        Patch("md5.txt", $$"""{"code":{{code}},"version":{{version}},"filesMd5":[{"name":"Doc/a.json","md5":"x","isInStreamingDir":false}]}""");
        // The shipped list claims 99 for both numbers and names b twice. After a reset the stored
        // list must carry the constants instead, and only the later b.
        client.Write("android/md5.txt", """{"code":99,"version":99,"filesMd5":[{"name":"b","md5":"old"},{"name":"b","md5":"new","size":7}]}""");
        (ConstMgr.HotfixCode, ConstMgr.AppCode) = (hotfixCode, appCode);
        versions.IsFirstInstall = false;

        versions.CheckVersion(true);

        Assert.Equal((!kept, kept), (versions.IsFirstInstall, File.Exists(patched + "Doc/a.json")));
        Assert.Equal(kept ? (version, code) : (hotfixCode, appCode), (versions.versionInCache, versions.codeInCache));
        if (!kept)
        {
            const string entry = """{"name":"b","md5":"new","md5x":null,"size":7,"isInStreamingDir":true}""";
            Assert.Equal($$"""{"code":{{appCode}},"version":{{hotfixCode}},"filesMd5":[{{entry}}]}""", File.ReadAllText(patched + "md5.txt"));
        }
    }

    /// <summary>
    /// The third text is well-formed JSON with a version, but its entry has no name. The version
    /// must then come back as 0, not 3, so nothing of a broken list is half used.
    /// </summary>
    [Theory]
    [InlineData("[1]")]
    [InlineData("{\"filesMd5\":[{\"name\":\"a\",\"md5\":")]
    [InlineData("{\"version\":3,\"filesMd5\":[{}]}")]
    public void A_broken_list_counts_as_none(string text)
    {
        Assert.Empty(versions.ParseFromMd5Str(text, out var version, out var code, false));
        Assert.Equal((0, 0), (version, code));
        Assert.Contains(client.Log, line => line.Contains("parse json error " + text));
    }

    [Fact]
    public void A_list_that_can_not_be_stored_still_counts()
    {
        versions.RemoveDownloadCache(false);
        // Nobody can write a file that is a folder.
        Directory.CreateDirectory(patched + "md5.txt");
        versions.CheckVersion(false);
        Assert.Equal((ConstMgr.HotfixCode, ConstMgr.AppCode), (versions.versionInCache, versions.codeInCache));
        Assert.Contains(client.Log, line => line.Contains("can not be stored"));
    }

    [Fact]
    public void Files_come_from_their_current_copy_and_scripts_are_deciphered()
    {
        // Written under Resources but listed and asked for under resources; the shipped copy must
        // be found all the same.
        client.Write("android/Doc/Resources/a.json", "shipped");
        client.Write("android/x.lua", CryptoUtil.EncryptByte("print(1)"u8.ToArray()));
        List("Doc/resources/a.json", true);
        List("x.lua", true);
        Assert.Equal("shipped", FileLoader.LoadFileStringByRelativePath("Doc/resources/a.json"));
        Assert.Equal("print(1)", FileLoader.LoadFileStringByRelativePath("x.lua"));

        Patch("Doc/resources/a.json", "patched");
        List("Doc/resources/a.json", false);
        // Listed as patched but never written, which gives null and a log line. The name none,
        // which is not listed at all, throws instead.
        List("gone.json", false);
        Assert.Equal("patched", FileLoader.LoadFileStringByRelativePath("Doc/resources/a.json"));
        Assert.Null(FileLoader.LoadFileStringByRelativePath("gone.json"));
        Assert.Equal("Not exist StreamingAssets path: android/none", Assert.Throws<FileNotFoundException>(() => FileLoader.LoadFileByRelativePath("none")).Message);
        Assert.Contains(client.Log, line => line.Contains("2 file not exist gone.json"));
        Assert.Contains(client.Log, line => line.Contains("error in get real path none"));
    }

    [Fact]
    public void A_download_is_listed_only_with_its_digest_and_pruning_deletes_only_patched_files()
    {
        var digest = Patch("a", "1");
        // The digest is compared with its case, so the lower-case form is refused and nothing is
        // listed.
        Assert.False(versions.SetNewFileInfo("a", "v", digest.ToLowerInvariant(), 1));
        Assert.Empty(versions.GetMD5ByFileName("a"));
        Assert.True(versions.SetNewFileInfo("a", "v", digest, 1));
        Assert.Equal("v", versions.GetMD5ByFileName("a"));

        client.Write("android/b", "2");
        List("b", true);
        FileLoader.RemoveFileByRelativePath("b");
        // Measured against the current list nothing has gone, so the answer is false. Against an
        // empty list both names go, but only a loses its file: the shipped b outlives this and the
        // RemoveFileByRelativePath before it.
        Assert.False(versions.CheckFileRemoved(new(versions.nameToPathInDownload, false)));
        Assert.True(versions.CheckFileRemoved([]));
        Assert.Empty(versions.GetNameToPathMap());
        Assert.False(File.Exists(patched + "a"));
        Assert.True(File.Exists(Application.StreamingAssetsPath + "/android/b"));
    }

    /// <summary>
    /// The names climb out with either slash or from within a subfolder, are absolute, or name a
    /// folder instead of a file.
    /// </summary>
    [Theory]
    [InlineData("../victim")]
    [InlineData("..\\victim")]
    [InlineData("sub/../../victim")]
    [InlineData("{data}/victim")]
    [InlineData("")]
    [InlineData("sub/")]
    [InlineData(".")]
    public void A_listed_name_never_leads_out_of_the_patched_copy(string name)
    {
        var victim = Application.PersistentDataPath + "/victim";
        File.WriteAllText(victim, "mine");
        // Attribute arguments must be constants, so the absolute path is filled in here.
        name = name.Replace("{data}", Application.PersistentDataPath);
        Assert.Null(PatchedCopy.PathOf(name));
        // The digest is the victim's true one, so where a name would reach the victim, the refusal
        // comes from the name and not from a wrong sum.
        Assert.False(versions.SetNewFileInfo(name, "v", XT.MD5ByFile(victim), 4));

        // Listed behind the manager's back, so loading, path lookup and pruning must each hold the
        // border by themselves.
        List(name, false);
        Assert.Null(FileLoader.LoadFileByRelativePath(name));
        Assert.Null(FileLoader.GetRealFullABPath(name));
        versions.CheckFileRemoved([]);
        Assert.True(File.Exists(victim));
    }

    [Fact]
    public void Folders_are_copied_and_moved()
    {
        Patch("from/a.txt", "a");
        Patch("from/deep/b.meta", "b");
        Patch("from/deep/keep", "k");
        // The target lies inside the source, so a copy that also walked its own output would not
        // end.
        FolderUtil.CopyFolder(patched + "from", patched + "from/deep/copy");
        Assert.True(File.Exists(patched + "from/deep/copy/deep/b.meta"));
        Directory.Delete(patched + "from/deep/copy", true);

        // The filter leaves out keep, and the suffix goes on a.txt but not on the .meta file. Two
        // files arrive, yet the result is 1, because the .meta file is not counted.
        Assert.Equal(1, FolderUtil.MoveFolder(patched + "from", patched + "to", ".bak", file => !file.EndsWith("keep"), _ => true));
        Assert.Equal(["a.txt.bak", "deep/b.meta"], Directory.GetFiles(patched + "to", "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(patched + "to", file)).Order());
        Assert.Throws<IOException>(() => FolderUtil.MoveFolder(patched + "to", patched + "to/x", "", _ => true, _ => true));
    }
}
