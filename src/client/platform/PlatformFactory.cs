using Orlith;

public static class PlatformFactory
{
    private static readonly Lock _lock = new();

    public const int Platform = PlatformType.PtTarvFusion;

    /// <summary>The way to the platform. Whoever hears its answers is there before the first question.</summary>
    public static IPlatformCall Create()
    {
        lock (_lock)
        {
            var listener = DefaultSceneObjectInfo.PlatformManager!.SceneObject;
            if (listener.GetComponent<PlatformBack>() is null)
                listener.AddComponent<PlatformBack>();
            return new PlatformCall();
        }
    }
}
