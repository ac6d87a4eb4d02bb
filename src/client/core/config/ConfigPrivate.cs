using XKit;

/// <summary>A developer's switches on this device; all off by default.</summary>
public static class ConfigPrivate
{
    private static LocalStore? data;

    public static LocalStore Data => data ??= LocalStore.Create("ConfigPrivate");

    /// <summary>The editor reads files, versions, language and channel as an installed client does.</summary>
    public static bool IsAsRealClient
    {
        get => Data.GetBool("isAsRealClient", false);
        set => Data.Set("isAsRealClient", value, true);
    }

    public static bool IsLuaDebugModel
    {
        get => Data.GetBool("isLuaDebugModel", false);
        set => Data.Set("isLuaDebugModel", value, true);
    }

    public static bool IsOpenGuide
    {
        get => Data.GetBool("isOpenGuide", false);
        set => Data.Set("isOpenGuide", value, true);
    }

    public static bool IsDevelopment
    {
        get => Data.GetBool("isDevelopment", false);
        set => Data.Set("isDevelopment", value, true);
    }
}
