namespace Vexa;

/// <summary>What the running program knows of itself.</summary>
public static class Application
{
    public static RuntimePlatform Platform =>
        OperatingSystem.IsAndroid() ? RuntimePlatform.Android
        : OperatingSystem.IsWindows() ? RuntimePlatform.Windows
        : OperatingSystem.IsMacOS() ? RuntimePlatform.MacOS
        : RuntimePlatform.Linux;

    public const string EngineVersion = "1.0";

    /// <summary>Version text of the installed program.</summary>
    public static string Version { get; set; } = "1.0.0";

    /// <summary>True only in a developer's tool that shows scenes without playing them.</summary>
    public static bool IsEditor { get; set; }

    public static bool IsPlaying { get; set; } = true;
    public static bool IsDevelopmentBuild { get; set; }

    /// <summary>The folder of the program's own files, with "resources" below it. Folders have "/" and no final one.</summary>
    public static string DataPath { get; set; } = AppContext.BaseDirectory.TrimEnd('/');

    /// <summary>The tree of game files that came with the program; read only.</summary>
    public static string StreamingAssetsPath { get; set; } = AppContext.BaseDirectory + "streaming";

    /// <summary>Where the game keeps files from one run to the next.</summary>
    public static string PersistentDataPath { get; set; } = Path.Combine(Path.GetTempPath(), "vexa");

    public static string TemporaryCachePath { get; set; } = Path.GetTempPath().TrimEnd('/');

    /// <summary>Frames a second to aim at.</summary>
    public static int TargetFrameRate { get; set; } = 60;

    /// <summary>Index of the picture quality that the player chose.</summary>
    public static int QualityLevel { get; set; }

    /// <summary>Whether the screen may go dark while nobody touches it.</summary>
    public static bool ScreenMaySleep { get; set; } = true;

    /// <summary>The machine's memory has nearly run out.</summary>
    public static event Action? LowMemory;

    /// <summary>True once the program has been asked to end.</summary>
    public static bool IsQuitting { get; internal set; }

    /// <summary>Ends the program after the current frame.</summary>
    public static void Quit() => IsQuitting = true;

    internal static void WarnOfLowMemory()
    {
        if (LowMemory is { } listeners)
            Guard.Run(listeners, static tell => tell(), nameof(LowMemory));
    }

    internal static void Reset() =>
        (IsEditor, IsPlaying, IsQuitting, TargetFrameRate, ScreenMaySleep, LowMemory) = (false, true, false, 60, true, null);
}
