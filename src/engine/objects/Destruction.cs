namespace Vexa;

/// <summary>Objects that are to go after this frame's steps.</summary>
internal static class Destruction
{
    private static readonly List<EngineObject> waiting = [];

    public static void Later(EngineObject target) => waiting.Add(target);

    public static void Run()
    {
        // Destroy steps may mark further objects; those go now as well.
        for (var i = 0; i < waiting.Count; i++)
            waiting[i].DestroyNow();
        waiting.Clear();
    }
}
