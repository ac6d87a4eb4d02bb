using Brenn.Basic;
using Vexa;

/// <summary>The bar between the update screen and the first screen of the game.</summary>
public class PreGameLoader
{
    public enum LoadType
    {
        LuaModule = 0,
        OtherModule = 1,
        SwithchScene = 2,
    }

    /// <summary>How much each part counts.</summary>
    public readonly Map<LoadType, int> ProgressWidget = new() { [LoadType.LuaModule] = 66, [LoadType.OtherModule] = 6, [LoadType.SwithchScene] = 30 };

    public readonly Map<LoadType, float> curProgressVa = new() { [LoadType.LuaModule] = 0, [LoadType.OtherModule] = 0, [LoadType.SwithchScene] = 0 };
    public SceneObject obj;
    public bool isLoadScene;

    private PreGameLoader(SceneObject obj) => this.obj = obj;

    /// <summary>True while the bar is there and the game's first scene is on its way.</summary>
    public bool WaitsForScene => isLoadScene && obj;

    public static PreGameLoader Creator()
    {
        var obj = new SceneObject("loading_view", typeof(RectTransform));
        obj.Transform.SetParent(DefaultSceneObjectInfo.LayoutDialogTrans, false);
        return new PreGameLoader(obj);
    }

    /// <summary>Adds to a part or sets it. The scene is asked for once everything but the scene is there.</summary>
    public void AddProgress(LoadType type, float value, bool add)
    {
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

    public void EndLoad() => EngineObject.Destroy(obj);
}
