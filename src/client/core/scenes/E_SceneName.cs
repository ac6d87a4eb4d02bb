using Brenn.Basic;

namespace XKit;

/// <summary>Scenes with a file of their own; every other name is a screen that the scripts build in the common scene.</summary>
public static class E_SceneName
{
    public const string InitScene = "InitScene";
    public const string UpdateScene = "UpdateScene";
    public const string SummonScene = "Summon";

    public static Seq<string> SceneNames { get; } = [InitScene, UpdateScene, SummonScene];
}
