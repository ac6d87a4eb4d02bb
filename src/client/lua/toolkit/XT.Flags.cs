using Vexa;

namespace XKit;

/// <summary>The toolkit that the scripts and the compiled code share: here paths, build flags and the screen.</summary>
public static partial class XT
{
    public const int frame60 = 60;
    public const int frame30 = 30;

    public static bool IsEditor() => Application.IsEditor;

    public static bool IsEditorAndNotAsRealClient() => IsEditor() && !ConfigPrivate.IsAsRealClient;

    public static float GetScreenWidth() => Screen.Width;
    public static float GetScreenHeight() => Screen.Height;

    /// <summary>Joins the parts with "/", the only separator; where two would meet there is one.</summary>
    public static string CombinPath(params object[] parts) =>
        string.Join('/', parts.Select(TextOfPart)).Replace('\\', '/').Replace("//", "/");
}
