namespace XKit;

/// <summary>The pool group that everybody shares.</summary>
public static class PoolUtil
{
    private static PoolMgr? defaultMgr;

    public static PoolMgr Default => GetDefault();

    public static PoolMgr GetDefault() => defaultMgr is { isValid: true } ? defaultMgr : defaultMgr = new PoolMgr("default", true);
}
