using Brenn.Basic;
using Orlith;
using Vexa;
using XKit;

/// <summary>
/// The bar between the update screen and the first screen of the game. The scripts, the other modules and the loading of the
/// scene fill a part each.
/// </summary>
public class PreGameLoader
{
    public enum LoadType
    {
        LuaModule = 0,
        OtherModule = 1,
        SwithchScene = 2,
    }

    private const string Template = "prefabs/ui/loading_view";

    /// <summary>How much each part counts.</summary>
    public readonly Map<LoadType, int> ProgressWidget = new() { [LoadType.LuaModule] = 66, [LoadType.OtherModule] = 6, [LoadType.SwithchScene] = 30 };

    public readonly Map<LoadType, float> curProgressVa = new() { [LoadType.LuaModule] = 0, [LoadType.OtherModule] = 0, [LoadType.SwithchScene] = 0 };
    public readonly SceneObject obj;
    public readonly SnailWidget widget;

    /// <summary>The game's first scene has been asked for.</summary>
    public bool isLoadScene;

    private bool closed;

    public PreGameLoader(SceneObject obj)
    {
        this.obj = obj;
        var bar = obj.Transform.Find("snailProgress")!.SceneObject;
        bar.SetActive(true);
        widget = bar.GetComponent<SnailWidget>()!;
        widget.SetSnailProgress(0);
        widget.SetTip("");
    }

    /// <summary>True while the bar is there and the game's first scene is on its way.</summary>
    public bool WaitsForScene => isLoadScene && !closed;

    public static PreGameLoader Creator() => new(PrefabCacheUtil.CreateFromResources(Template, DefaultSceneObjectInfo.LayoutDialogTrans));

    /// <summary>Moves the running bar on by the share of one module.</summary>
    public static void ModuleEntered() => GameInitObject.Ins.PreLoader!.AddProgress(LoadType.OtherModule, 1, true);

    /// <summary>Adds to a part or sets it. The scene is asked for once everything but the scene is there.</summary>
    public void AddProgress(LoadType type, float value, bool add)
    {
        if (closed)
            return;
        var weight = ProgressWidget[type];
        value = add ? curProgressVa[type] + value : value;
        curProgressVa[type] = value;
        if (weight < (int)value)
        {
            EngineLog.Error($"progress is out bounds. type: {type}. cur: {value}; hope: {weight}.");
            return;
        }
        var sum = 0;
        var total = 0;
        foreach (var (part, weightOfPart) in ProgressWidget)
        {
            // Thirds and the like may add up to just below their whole number.
            sum += (int)(curProgressVa[part] + 0.1f);
            total += weightOfPart;
        }
        widget.SetSnailProgress((float)sum / total);
        if (!isLoadScene && sum == total - ProgressWidget[LoadType.SwithchScene])
            LoadScene();
        else if (isLoadScene && sum == total)
            EndLoad();
    }

    public void LoadScene()
    {
        isLoadScene = true;
        GameInitObject.Ins.OnAfterModuleEnterGame();
    }

    public void EndLoad()
    {
        closed = true;
        EngineObject.Destroy(obj);
    }
}
