using Vexa;

namespace XKit;

/// <summary>The toolkit that the scripts and the compiled code share: here paths, build flags and frame rates.</summary>
public partial class XT
{
    // The scripts may choose other ones.
    public static int frame60 = 60;
    public static int frame30 = 30;

    public static bool IsEditor() => Application.IsEditor;
    public static bool IsDebug() => Application.IsDevelopmentBuild;
    public static bool IsDebugOrEditor() => IsEditor() || IsDebug();

    /// <summary>The game is always played as on a phone, with one pointer and no keyboard.</summary>
    public static bool IsMobile() => true;

    public static bool IsPlatform() => true;

    public static bool IsEditorAndNotAsRealClient() => IsEditor() && !ConfigPrivate.IsAsRealClient;

    public static bool IsLuaDebugModel() => ConfigPrivate.IsLuaDebugModel;

    /// <summary>Joins the parts with "/", the only separator. Where two would meet there is one, of three there are two.</summary>
    public static string CombinPath(params object[] parts) =>
        string.Join('/', parts.Select(TextOfPart)).Replace('\\', '/').Replace("//", "/");
}
