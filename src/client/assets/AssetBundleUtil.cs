using Brenn.Basic;
using Vexa;

namespace XKit;

/// <summary>Opens asset bundles when they are first asked for, with all that they need, and keeps them until the game is left.</summary>
public static class AssetBundleUtil
{
    public const string AssetBundleExt = ".ab";
    public const string assetsBundleResPath = "BundleResources";
    public static readonly string ShaderRealtivePath = "bundleresources/shaders/";

    /// <summary>Holds the manifest, which says what each bundle needs.</summary>
    public static AssetBundle? mainAssetBundle;

    public static AssetBundleManifest? mainfest;

    /// <summary>By lower-case name; a bundle that could not be opened stays null until <see cref="Clear"/>.</summary>
    public static Map<string, AssetBundle?>? bundleMap;

    public static void Init()
    {
        if (bundleMap is not null)
            LogMgr.LogError("AssetBundleUtil error");
        if (XT.IsEditorAndNotAsRealClient())
            return;
        bundleMap = [];
        mainAssetBundle = AssetBundle.LoadFromMemory(ReadMainBundle());
        if (!mainAssetBundle)
        {
            EngineLog.Error("no main AssetBundle");
            return;
        }
        mainfest = mainAssetBundle.LoadAsset<AssetBundleManifest>("AssetBundleManifest");
        LoadShader();
    }

    private static byte[]? ReadMainBundle()
    {
        try
        {
            return FileLoader.LoadFileByRelativePath(FileLoaderUtil.GetPlatformPathName());
        }
        catch (FileNotFoundException)
        {
            return null;
        }
    }

    public static AssetBundle? LoadBundle(string bundleName)
    {
        if (!mainAssetBundle || bundleMap is null)
            return null;
        bundleName = bundleName.ToLowerInvariant();
        if (bundleMap.TryGetValue(bundleName, out var known))
            return known;
        LogMgr.LogDebug("load bundle from file", bundleName);
        var path = FileLoader.GetRealFullABPath(bundleName);
        var bundle = path is null ? null : AssetBundle.LoadFromFile(path);
        if (!bundle)
            LogMgr.LogError("AssetBundle not found", bundleName, path);
        // Before its dependencies: they may need this one in turn.
        bundleMap[bundleName] = bundle;
        LoadDependencies(bundleName);
        return bundle;
    }

    public static void LoadDependencies(string bundleName)
    {
        if (!mainAssetBundle || mainfest is null)
            return;
        foreach (var needed in mainfest.GetAllDependencies(bundleName))
            LoadBundle(needed);
    }

    /// <summary>Loads and compiles all shaders now, so that no screen has to wait for its own.</summary>
    public static void LoadShader()
    {
        foreach (var name in VersionMgr.Ins.GetNameToPathMap().Keys)
        {
            if (!name.StartsWith(ShaderRealtivePath, StringComparison.Ordinal) || !name.EndsWith(AssetBundleExt, StringComparison.Ordinal))
                continue;
            if (LoadBundle(name) is not { } bundle)
            {
                LogMgr.LogError("LoadShader error");
                continue;
            }
            foreach (var asset in bundle.LoadAllAssets())
                (asset as Shader)?.WarmUp();
        }
    }

    /// <summary>Closes every bundle; what was loaded from them is destroyed.</summary>
    public static void Clear()
    {
        foreach (var bundle in bundleMap?.Values.ToArray() ?? [])
        {
            if (bundle)
                bundle.Unload(true);
        }
        bundleMap = null;
        if (mainAssetBundle)
            mainAssetBundle.Unload(true);
        mainAssetBundle = null;
    }
}
