namespace Vexa;

/// <summary>The names of the 32 layers that cameras and ray casts choose by.</summary>
public static class Layers
{
    public const int UI = 5;

    private static readonly string?[] names = new string?[32];

    static Layers()
    {
        names[0] = "Default";
        names[2] = "Ignore Raycast";
        names[UI] = "UI";
    }

    /// <summary>A layer's number, or -1 for a name that there is none of.</summary>
    public static int NumberOf(string name) => name is null ? -1 : Array.IndexOf(names, name);

    public static void SetName(int layer, string? name) => names[layer] = name;
}
