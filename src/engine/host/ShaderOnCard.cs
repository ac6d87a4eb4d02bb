/*
 * Builds an OpenGL program through Rlgl from a fixed vertex stage and a fragment stage made of
 * keyword defines, a common head and the shader's own text. The constructor compiles it, falls
 * back to a built-in fragment main if that fails, and then looks up the two uniforms that Use
 * fills. Use makes the program current and must come before other uniforms are set. Blending and
 * WritesDepth are left for the caller to apply, and after Unload the object must not be used.
 */
using System.Text;
using Raylib_cs;

namespace Vexa;

/// <summary>A shader compiled with one set of keywords.</summary>
internal sealed unsafe class ShaderOnCard
{
    private const string Version = "#version 330\n";

    private const string VertexStage = """
        layout(location = 0) in vec3 cornerPlace;
        layout(location = 1) in vec2 cornerUv;
        layout(location = 2) in vec4 cornerTint;
        uniform mat4 toClip;
        uniform vec4 mainTiling;
        out vec3 place;
        out vec2 uv;
        out vec4 tint;

        void main()
        {
            place = cornerPlace;
            uv = cornerUv * mainTiling.xy + mainTiling.zw;
            tint = cornerTint;
            gl_Position = toClip * vec4(place, 1);
        }
        """;

    private const string FragmentHead = """
        in vec3 place;
        in vec2 uv;
        in vec4 tint;
        out vec4 result;
        uniform sampler2D _MainTex;

        """;

    private const string FragmentMain = "void main() { result = texture(_MainTex, uv) * tint; }";

    private readonly uint id;
    private readonly int toClip;
    private readonly int mainTiling;

    public ShaderOnCard(Shader? shader, string keywords)
    {
        Source = shader;
        // Keywords are split at spaces, and empty pieces are dropped: "A  B" gives "#define A 1"
        // and "#define B 1", each on its own line.
        var defines = string.Concat(keywords.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(k => $"#define {k} 1\n"));
        id = Compile(defines, shader?.Text ?? "");
        if (id == 0)
        {
            EngineLog.Error($"The shader \"{shader?.Name}\" does not compile; the engine's own is used.");
            // Empty text has no "main" in it, so Compile takes FragmentMain.
            id = Compile("", "");
        }
        // Taken from the shader even when the engine's own program had to step in; with no shader
        // it is Alpha without depth writing.
        Blending = shader?.Blending ?? Blending.Alpha;
        WritesDepth = shader?.WritesDepth ?? false;
        toClip = Find("toClip");
        mainTiling = Find("mainTiling");
    }

    /// <summary>Null for the engine's own.</summary>
    public Shader? Source { get; }

    public Blending Blending { get; }
    public bool WritesDepth { get; }

    /// <summary>Where a uniform lies, or -1 when nothing in the program uses it.</summary>
    public int Find(string uniform)
    {
        // GetBytes adds no end mark, but the C side reads up to a zero byte, hence the "\0".
        fixed (byte* name = Encoding.UTF8.GetBytes(uniform + "\0"))
            return Rlgl.GetLocationUniform(id, (sbyte*)name);
    }

    public void Unload() => Rlgl.UnloadShaderProgram(id);

    public void Use(in Matrix4x4 clip, Vector4 tiling)
    {
        // Uniforms go to the program in use, so this comes first.
        Rlgl.EnableShader(id);
        // The library's own matrix type lies in memory row by row too.
        Rlgl.SetUniformMatrix(toClip, new(
            clip.m00, clip.m01, clip.m02, clip.m03,
            clip.m10, clip.m11, clip.m12, clip.m13,
            clip.m20, clip.m21, clip.m22, clip.m23,
            clip.m30, clip.m31, clip.m32, clip.m33));
        Rlgl.SetUniform(mainTiling, &tiling, (int)ShaderUniformDataType.Vec4, 1);
    }

    private static uint Compile(string defines, string text)
    {
        // Mistakes are told by the lines of the shader's own file.
        var body = text.Contains("main", StringComparison.Ordinal) ? "#line 1\n" + text : FragmentMain;
        var vertex = Compile(Version + VertexStage, OpenGl.VertexStage);
        var fragment = Compile(Version + defines + FragmentHead + body, OpenGl.FragmentStage);
        // One failed stage is enough for 0, which the constructor takes as the sign to fall back.
        return vertex == 0 || fragment == 0 ? 0 : Rlgl.LoadShaderProgram(vertex, fragment);
    }

    private static uint Compile(string text, int stage)
    {
        fixed (byte* code = Encoding.UTF8.GetBytes(text + "\0"))
            return Rlgl.CompileShader((sbyte*)code, stage);
    }
}
