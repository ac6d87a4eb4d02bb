using Brenn.Basic;

namespace XKit;

/// <summary>
/// The resource list: which files there are, and whether the shipped or the patched copy is the current one. It is kept in
/// "md5.txt" beside the patched files.
/// </summary>
public class VersionMgr
{
    public const string md5FileName = "md5.txt";

    /// <summary>Resource version of the list; 0 for none.</summary>
    public int versionInCache;

    /// <summary>Code version of the list; 0 for none.</summary>
    public int codeInCache;

    public Map<string, VersionFileItem> nameToPathInDownload = [];

    public static VersionMgr Ins { get; } = new();

    /// <summary>This run took the shipped list, as a first one does.</summary>
    public bool IsFirstInstall { get; set; }

    internal bool HasPatchedFiles => nameToPathInDownload.Values.Any(static item => !item.isInStreamingPath);

    public Map<string, VersionFileItem> GetNameToPathMap() => nameToPathInDownload;
    public int GetAppCacheVerion() => versionInCache;
    public int GetCodeCacheVerion() => codeInCache;
    public int GetInitialAppVersion() => ConstMgr.HotfixCode;
    public int GetInitialCodeVersion() => ConstMgr.AppCode;
    public string GetMd5PathInPersistentDir() => XT.CombinPath(FileLoaderUtil.GetPersistentPathWithPlatform(), md5FileName);
    public string GetMd5PathInStreamingDir() => XT.CombinPath(FileLoaderUtil.GetStreamingPathWithPlatform(), md5FileName);
    public string GetMD5ByFileName(string name) => nameToPathInDownload.TryGetValue(name, out var item) ? item.md5 : "";

    /// <summary>
    /// Keeps the list of an earlier run while it belongs to this build's code and is no older than its files. Otherwise the
    /// patched copy goes and the shipped list is taken.
    /// </summary>
    public void CheckVersion(bool remove)
    {
        ParseVersionInPersistentDir();
        if (versionInCache != 0 && versionInCache >= GetInitialAppVersion() && codeInCache != 0 && codeInCache == GetInitialCodeVersion() && TakeBackBrokenPatch())
            return;
        LogMgr.LogDebug("On AppFirstInstall....");
        if (remove)
            RemoveDownloadCache(false);
        OnAppFirstInstall();
    }

    /// <summary>False when the files can't be made to fit the list.</summary>
    private bool TakeBackBrokenPatch()
    {
        try
        {
            ReplacedFiles.Restore(nameToPathInDownload.Values);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            LogMgr.LogError("A patch that was broken off can not be taken back:", e.Message);
            return false;
        }
    }

    public Map<string, VersionFileItem> ParseVersionInPersistentDir()
    {
        versionInCache = 0;
        codeInCache = 0;
        nameToPathInDownload = [];
        var text = FileLoader.ReadStringIfFileExist(GetMd5PathInPersistentDir());
        if (text.Exist())
            nameToPathInDownload = ParseFromMd5Str(text, out versionInCache, out codeInCache, false);
        else
            LogMgr.LogInfo("md5 not in PersistentDir");
        return nameToPathInDownload;
    }

    /// <summary>Takes the shipped list, with the versions that the build says of itself.</summary>
    public void OnAppFirstInstall()
    {
        if (XT.IsEditorAndNotAsRealClient())
        {
            versionInCache = GetInitialAppVersion();
            return;
        }
        IsFirstInstall = true;
        nameToPathInDownload = ParseFromMd5Str(FileLoader.LoadFileStringFromStreamingAssetsPath(true, md5FileName), out _, out _, true);
        SaveVersionInfoToPersistentDir(GetInitialAppVersion(), GetInitialCodeVersion());
    }

    /// <summary>Reads a list of any origin. One that can't be read is empty and has the versions 0.</summary>
    public Map<string, VersionFileItem> ParseFromMd5Str(string text, out int version, out int code, bool isStreaming)
    {
        version = 0;
        code = 0;
        try
        {
            if (Json.Create(text) is { isSeq: false } json)
            {
                var items = json.HasChild("filesMd5") ? json.Child("filesMd5")! : Json.Empty;
                var (newVersion, newCode) = (json.HasChild("version") ? json.Int("version") : 0, json.HasChild("code") ? json.Int("code") : 0);
                LogMgr.LogDebug("_record count", items.Count, newVersion, newCode);
                var list = new Map<string, VersionFileItem>();
                for (var i = 0; i < items.Count; i++)
                {
                    var item = VersionFileItem.ParseFromJson(items.ChildByIndex(i)!, !isStreaming);
                    item.isInStreamingPath |= isStreaming;
                    list[item.name] = item;
                }
                (version, code) = (newVersion, newCode);
                return list;
            }
        }
        catch (Exception)
        {
            // Half a list would be as wrong as none.
        }
        LogMgr.LogError("parse json error", text);
        return [];
    }

    public void SaveVersionInfoToPersistentDir(int version, int code)
    {
        LogMgr.LogDebug("SaveVersionInfoToPersistentDir....SaveVersionInfo start");
        versionInCache = version;
        codeInCache = code;
        var files = new Json { isSeq = true };
        foreach (var item in nameToPathInDownload.Values)
            files.Add(item.ToJson());
        var json = Json.Create().Add("code", code).Add("version", version).Add("filesMd5", files);
        try
        {
            Files.WriteStringIntoFile(json.Serialize(), GetMd5PathInPersistentDir());
            ReplacedFiles.Discard();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // A full or read-only disk keeps nobody from playing; the next start looks for updates again.
            LogMgr.LogError("The resource list can not be stored:", e.Message);
        }
        LogMgr.LogDebug("SaveVersionInfo end");
    }

    /// <summary>Deletes the patched copy with its list, and takes the shipped list if asked to.</summary>
    public void RemoveDownloadCache(bool check)
    {
        var folder = FileLoaderUtil.GetPersistentPathWithPlatform();
        if (Directory.Exists(folder))
        {
            foreach (var subfolder in Directory.GetDirectories(folder))
                Directory.Delete(subfolder, true);
            foreach (var file in Directory.GetFiles(folder))
                File.Delete(file);
        }
        if (check)
            CheckVersion(false);
    }

    /// <summary>The path and copy that hold a file now. A file that is not listed counts as shipped, with the result 1.</summary>
    public int GetRealPath(string pathName, out string realPath, out bool isInStreamingDir)
    {
        realPath = pathName;
        isInStreamingDir = true;
        if (!nameToPathInDownload.TryGetValue(pathName, out var item))
        {
            LogMgr.LogError("error in get real path", pathName);
            return 1;
        }
        isInStreamingDir = item.isInStreamingPath;
        if (isInStreamingDir)
            realPath = pathName.Replace("/resources", "/Resources");
        LogMgr.LogDebug("GetRealPath............", pathName, isInStreamingDir);
        return 0;
    }

    /// <summary>Lists a file that was downloaded, if it arrived as the server's list describes it.</summary>
    public bool SetNewFileInfo(string name, string md5, string md5x, int size)
    {
        var path = PatchedCopy.PathOf(name);
        var digest = path is null ? "not a file of the patched copy" : XT.MD5ByFile(path);
        if (digest != md5x)
        {
            LogMgr.LogError("SetNewFileInfo error", path ?? name, "(", digest, " -> ", md5x, ")");
            return false;
        }
        nameToPathInDownload[name] = new VersionFileItem { name = name, md5 = md5, md5x = md5x, size = size };
        return true;
    }

    /// <summary>Drops what the server's list no longer names, patched files included. True when there was any.</summary>
    public bool CheckFileRemoved(Map<string, VersionFileItem> fileInServer)
    {
        var gone = nameToPathInDownload.Where(file => !fileInServer.ContainsKey(file.Key)).ToLookup(static file => file.Value.isInStreamingPath, static file => file.Key);
        LogMgr.LogDebug("need delete file count", gone[true].Count(), gone[false].Count());
        foreach (var name in gone[true])
        {
            LogMgr.LogDebug("delete md5:", name);
            nameToPathInDownload.Remove(name);
        }
        foreach (var name in gone[false])
        {
            LogMgr.LogDebug("delete file:", name);
            ReplacedFiles.Change(name, () => FileLoader.RemoveFileByRelativePath(name));
            nameToPathInDownload.Remove(name);
        }
        return gone.Count > 0;
    }

    public void OnExitGame() => IsFirstInstall = false;
}
