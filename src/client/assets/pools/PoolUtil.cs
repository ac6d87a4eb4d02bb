namespace XKit;

/// <summary>The pool group that everybody shares.</summary>
public static class PoolUtil
{
    private static PoolMgr? defaultMgr;

    public static PoolMgr Default => GetDefault();

    /// <summary>A new one after the old one has ended.</summary>
    public static PoolMgr GetDefault() => defaultMgr is { isValid: true } ? defaultMgr : defaultMgr = Create("default", true);

    public static PoolMgr Create(string name, bool InDontDestroy) => new(name, InDontDestroy);

    // These take the group as it stands: on one that has ended they do nothing.

    public static bool IsPoolExist(string name) => Last.map.ContainsKey(name);

    public static void CreatePool(string name) => Last.GetPoolItems(name);

    public static void RemovePool(string name) => Last.ClearChilds(name);

    private static PoolMgr Last => defaultMgr ?? GetDefault();
}
