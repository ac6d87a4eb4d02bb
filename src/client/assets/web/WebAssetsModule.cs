using System.Collections;
using Brenn.Basic;
using Vexa;
using Vexa.UI;
using XCommon;

namespace XKit;

/// <summary>
/// Pictures from web servers. Each address is fetched once and kept in a folder for this and all later runs; whoever waits
/// for it is served when it is there.
/// </summary>
public class WebAssetsModule : ASingleton<WebAssetsModule>, IAppModule
{
    public const string WebAssetsDirectory = "WebAssets";
    public const string HTTP = "http://";
    public const string HTTPS = "https://";

    private const int MaxTries = 3;

    // All by the file's name in the folder.

    public readonly HashSet<string> Downloaded = [];
    public readonly HashSet<string> Downloading = [];

    /// <summary>The images that wait for a picture; each waits for one at most.</summary>
    public readonly Dictionary<string, List<Image>> CacheImage = [];

    public string GetWebAssetsPath => XT.CombinPath(Application.PersistentDataPath, WebAssetsDirectory);

    public void OnAppStart()
    {
        Downloaded.Clear();
        try
        {
            foreach (var name in Files.GetFilenamesAtDir(GetWebAssetsPath + "/"))
            {
                Downloaded.Add(name);
                LogMgr.LogDebug("WebAssetsModule Downloaded [" + name + "]");
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // A cache keeps nobody from playing.
            LogMgr.LogWarning("The folder for web pictures can not be made or read:", e.Message);
        }
    }

    public IEnumerator OnEnterGame()
    {
        yield return null;
        PreGameLoader.ModuleEntered();
    }

    public void OnExitGame()
    {
    }

    /// <summary>A digest of the address, with its ending.</summary>
    public string GetWebAssetName(string uri) => XT.MD5ByString(uri) + (uri.LastIndexOf('.') > 0 ? Path.GetExtension(uri) : "");

    private string PathOf(string name) => XT.CombinPath(GetWebAssetsPath, name);

    /// <summary>Shows a picture on an image as soon as it is there. Of several calls for one image the last counts.</summary>
    public void SetWebImage(Image image, string uri)
    {
        var name = GetWebAssetName(uri);
        LogMgr.LogDebug("SetWebImage [" + image.Name + "] [" + uri + "] [" + name + "]");
        StopWaiting(image);
        if (Downloaded.Contains(name) && Files.ReadAllBytesIfFileExist(PathOf(name)) is { } picture)
        {
            XT.SetImageFromBytes(image, picture);
            return;
        }
        if (!CacheImage.TryGetValue(name, out var images))
            CacheImage[name] = images = [];
        images.Add(image);
        GameInitObject.Ins.StartRoutine(DownloadAsset(uri));
    }

    /// <summary>The image shows something else now, whatever arrives later.</summary>
    public void StopWaiting(Image image)
    {
        foreach (var waiting in CacheImage.Values)
            waiting.RemoveAll(other => ReferenceEquals(other, image));
    }

    /// <summary>Fetches a picture ahead of use.</summary>
    public void CacheWebImage(string uri)
    {
        var name = GetWebAssetName(uri);
        LogMgr.LogDebug("CacheWebImage [" + uri + "] [" + name + "]");
        if (!Downloaded.Contains(name))
            GameInitObject.Ins.StartRoutine(DownloadAsset(uri));
    }

    public IEnumerator DownloadAsset(string uri)
    {
        LogMgr.LogDebug("DownloadAsset Begin [" + uri + "]");
        if (string.IsNullOrEmpty(uri))
            yield break;
        var name = GetWebAssetName(uri);
        // Whoever fetches it already serves all who wait.
        if (!Downloading.Add(name))
            yield break;
        try
        {
            for (var tries = 0; tries < MaxTries; tries++)
            {
                using var request = WebRequest.Get(uri);
                yield return request.Send();
                if (request.Error is not null || request.Body.Length == 0 || !TryStore(name, request.Body))
                    continue;
                LogMgr.LogDebug("DownloadAsset Done [" + uri + "]");
                Downloaded.Add(name);
                OnWebAssetDownload(name, request.Body);
                TriggerManager.Trigger(E_TriggerType.on_web_asset_download, uri);
                LuaMgr.Inst.CallTrigger(E_TriggerType.on_web_asset_download, uri);
                break;
            }
        }
        finally
        {
            Downloading.Remove(name);
            CacheImage.Remove(name);
            LogMgr.LogDebug("DownloadAsset End [" + uri + "]");
        }
    }

    private bool TryStore(string name, byte[] picture)
    {
        try
        {
            Files.WriteBytesIntoFile(picture, PathOf(name));
            return true;
        }
        catch (Exception e)
        {
            LogMgr.LogWarning("The picture", name, "can not be stored:", e.Message);
            return false;
        }
    }

    public void OnWebAssetDownload(string fileName, byte[] bData)
    {
        LogMgr.LogDebug("OnWebAssetDownload [" + fileName + "]");
        foreach (var image in CacheImage.GetValueOrDefault(fileName, []))
        {
            if (image)
                XT.SetImageFromBytes(image, bData);
        }
    }
}
