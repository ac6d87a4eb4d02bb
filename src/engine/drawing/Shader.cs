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
/// How pixels get their colour: GLSL with a <c>main</c> that writes <c>result</c>, or an empty text for the texture in the
/// corner's colour. It can read <c>uv</c>, <c>tint</c> (the corner's colour), <c>place</c> (the point in the world, for
/// canvases in screen pixels) and the texture <c>_MainTex</c>. Every uniform is a property of the materials; "NAME_Tiling" is
/// the scale (xy) and offset (zw) of the texture NAME. A material's keywords are defined as macros. "#pragma blend add" or
/// "none" and "#pragma depth write" say how the pixels meet what is there.
/// </summary>
public sealed partial class Shader : EngineObject
{
    public Shader(string text)
    {
        Text = text;
        Blending = Pragma("blend") is { } blend ? Enum.Parse<Blending>(blend, ignoreCase: true) : Blending.Alpha;
        WritesDepth = Pragma("depth") == "write";
        foreach (Match match in Uniform().Matches(text))
            Properties[match.Groups["name"].Value] = new(match.Groups["type"].Value, match.Groups["value"].Value);
    }

    public string Text { get; }
    internal Blending Blending { get; }

    /// <summary>Whether what is drawn hides what lies behind it and comes later.</summary>
    internal bool WritesDepth { get; }

    internal Dictionary<string, ShaderProperty> Properties { get; } = [];

    /// <summary>Compiles it now and not when it is first seen.</summary>
    public void WarmUp() => Engine.Host?.WarmUp(this);

    private string? Pragma(string name) =>
        Regex.Match(Text, $@"^\s*#pragma\s+{name}\s+(\w+)", RegexOptions.Multiline) is { Success: true } match ? match.Groups[1].Value : null;

    [GeneratedRegex(@"^\s*uniform\s+(?<type>float|vec2|vec3|vec4|sampler2D)\s+(?<name>\w+)\s*(?:=\s*(?<value>[^;]*))?;", RegexOptions.Multiline)]
    private static partial Regex Uniform();
}
