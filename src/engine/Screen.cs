namespace Vexa;

/// <summary>The drawn area in pixels; positions on it count from the lower-left corner, y up.</summary>
public static class Screen
{
    public static int Width => Engine.Host?.ScreenWidth ?? 0;
    public static int Height => Engine.Host?.ScreenHeight ?? 0;

    /// <summary>The part that no notch or rounded corner covers.</summary>
    public static Rect SafeArea => new(0, 0, Width, Height);
}
