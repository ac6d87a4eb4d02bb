namespace XKit;

/// <summary>A place for a callback that takes received bytes.</summary>
public static class LuaDelegate
{
    public static Action<byte[]>? luaOnNetworkReceive;

    public static void Clear() => luaOnNetworkReceive = null;
}
