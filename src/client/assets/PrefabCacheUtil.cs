namespace XKit;

/// <summary>Templates that have been loaded, some of them for good.</summary>
public static class PrefabCacheUtil
{
    public static void Clear(bool durable)
    {
    }
}
