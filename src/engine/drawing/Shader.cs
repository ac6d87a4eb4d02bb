using System.Text.RegularExpressions;

namespace Vexa;

public enum Blending
{
    /// <summary>Over what is there, by opacity.</summary>
    Alpha,
    Add,
    None,
}

/// <summary>
/// A GLSL program, without the parts that all have in common. The fragment stage reads <c>uv</c>, <c>tint</c> (the
/// corner's colour) and <c>place</c> (the point in the world, for canvases in screen pixels), and writes <c>result</c>; its
/// texture is <c>_MainTex</c>. Every uniform is a property of the materials; for one named after a texture, with
/// "_Tiling" behind it, that is the texture's scale (xy) and offset (zw). Keywords are defined as macros. A file may have
/// "#pragma vertex" and "#pragma fragment" before the stages, and set "#pragma blend add|none" and "#pragma depth write".
/// </summary>
public sealed partial class Shader : EngineObject
{
    /// <param name="vertexText">The body of a function that may move <c>position</c> and change <c>uv</c> and <c>tint</c>;
    /// empty for the engine's own stage.</param>
    /// <param name="fragmentText">Empty for the texture in the corner's colour.</param>
    public Shader(string vertexText, string fragmentText)
    {
        VertexText = vertexText;
        FragmentText = fragmentText;
        var text = vertexText + "\n" + fragmentText;
        Blending = Pragma(text, "blend") is { } blend ? Enum.Parse<Blending>(blend, ignoreCase: true) : Blending.Alpha;
        WritesDepth = Pragma(text, "depth") == "write";
        foreach (Match match in Uniform().Matches(text))
            Properties[match.Groups["name"].Value] = new(match.Groups["type"].Value, match.Groups["value"].Value);
    }

    /// <summary>A shader from the text of its file.</summary>
    public static Shader Parse(string text)
    {
        var vertex = "";
        if (text.IndexOf("#pragma vertex", StringComparison.Ordinal) is >= 0 and var start)
        {
            var end = text.IndexOf("#pragma fragment", start, StringComparison.Ordinal);
            vertex = end < 0 ? text[start..] : text[start..end];
            text = text.Replace(vertex, "", StringComparison.Ordinal);
        }
        return new(vertex, text);
    }

    public string VertexText { get; }
    public string FragmentText { get; }
    internal Blending Blending { get; }

    /// <summary>Whether what is drawn hides what lies behind it and comes later.</summary>
    internal bool WritesDepth { get; }

    internal Dictionary<string, ShaderProperty> Properties { get; } = [];

    private static string? Pragma(string text, string name) =>
        Regex.Match(text, $@"^\s*#pragma\s+{name}\s+(\w+)", RegexOptions.Multiline) is { Success: true } match ? match.Groups[1].Value : null;

    [GeneratedRegex(@"^\s*uniform\s+(?<type>float|vec2|vec3|vec4|sampler2D)\s+(?<name>\w+)\s*(?:=\s*(?<value>[^;]*))?;", RegexOptions.Multiline)]
    private static partial Regex Uniform();
}
