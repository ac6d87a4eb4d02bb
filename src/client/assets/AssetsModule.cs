using System.Collections;

namespace XKit;

/// <summary>Opens the asset bundles when the game is entered and closes them when it is left.</summary>
public class AssetsModule : IAppModule
{
    public static AssetsModule Ins { get; } = new();

    public void OnAppStart()
    {
    }

    public IEnumerator OnEnterGame()
    {
        ProfilerMgr.Ins.Start("AssetBundleUtil");
        AssetBundleUtil.Init();
        ProfilerMgr.Ins.End("AssetBundleUtil");
        ProfilerMgr.Ins.Start("PrefabCacheUtil");
        ProfilerMgr.Ins.End("PrefabCacheUtil");
        yield return null;
        PreGameLoader.ModuleEntered();
    }

    public void OnExitGame()
    {
        AssetBundleUtil.Clear();
        PrefabCacheUtil.Clear(true);
    }
}
