/*
 * Compiles and links one program from the fixed vertex stage and the shader's fragment text, with
 * code for a given number of alpha masks wrapped around it. The constructor tries the shader's
 * text, falls back to the built-in main if linking fails, and stores the uniform locations. Use
 * makes the program current and sets matrix, tiling, depth writing and blending; SetValue,
 * SetSampler and SetMask then write to whichever program is current, so they must follow it.
 */
using Silk.NET.OpenGL;

namespace Vexa;

/// <summary>A shader compiled with one set of keywords, and for a number of masks around what it draws.</summary>
internal sealed unsafe class GpuShader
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

    /// <summary>
    /// The blank last line gives a line break, so that a directive placed after it starts its own
    /// line.
    /// </summary>
    private const string FragmentHead = """
        in vec3 place;
        in vec2 uv;
        in vec4 tint;
        out vec4 result;
        uniform sampler2D _MainTex;

        """;

    /// <summary>
    /// Takes the place of a text that nowhere contains "main", such as the empty one of the
    /// fallback.
    /// </summary>
    private const string FragmentMain = "void main() { result = texture(_MainTex, uv) * tint; }";

    /// <summary>
    /// Each # becomes the mask's number. The two dot products turn the place into 0..1 across and
    /// up the mask; outside that range the fade is 0. With a softness of 0.25, a point at 0.125
    /// from the left is half faded across: 0.125 / 0.25 = 0.5, and smoothstep leaves 0.5 as it is.
    /// The lower bound of 1e-6 avoids dividing by zero and gives a hard edge.
    /// </summary>
    private const string MaskHead = """
        uniform sampler2D mask#Texture;
        uniform vec3 mask#Across, mask#Up;
        uniform vec2 mask#Softness;
        uniform vec4 mask#Part;

        float mask#()
        {
            vec2 at = vec2(dot(mask#Across, vec3(place.xy, 1)), dot(mask#Up, vec3(place.xy, 1)));
            vec2 edge = smoothstep(0, 1, min(at, 1 - at) / max(mask#Softness, 1e-6));
            return edge.x * edge.y * texture(mask#Texture, mask#Part.xy + at * mask#Part.zw).a;
        }

        """;

    private readonly GL gl;
    private readonly uint program;
    private readonly int toClip;
    private readonly int mainTiling;
    /// <summary>
    /// Index 0 is the innermost mask, in the order in which SetMask is called.
    /// </summary>
    private readonly (int Texture, int Across, int Up, int Softness, int Part)[] masks;

    public GpuShader(GL gl, Shader? shader, string keywords, int maskCount)
    {
        (this.gl, Source) = (gl, shader);
        // "A B" gives "#define A 1" and "#define B 1", one to a line.
        var defines = string.Concat(keywords.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(k => $"#define {k} 1\n"));
        program = Link(defines, shader?.Text ?? "", maskCount, out var mistakes);
        if (program == 0)
        {
            EngineLog.Error($"The shader \"{shader?.Name}\" does not compile; the engine's own is used.\n{mistakes}");
            // Keeps the mask count, so masks still cut what the engine's own shader draws. Source
            // stays the broken shader, which saves compiling it again at every draw.
            program = Link("", "", maskCount, out _);
        }
        toClip = Find("toClip");
        mainTiling = Find("mainTiling");
        masks = [.. Enumerable.Range(0, maskCount).Select(i =>
            (Find($"mask{i}Texture"), Find($"mask{i}Across"), Find($"mask{i}Up"), Find($"mask{i}Softness"), Find($"mask{i}Part")))];
    }

    /// <summary>Null for the engine's own.</summary>
    public Shader? Source { get; }

    /// <summary>Where a uniform lies, or -1 when nothing in the program uses it.</summary>
    public int Find(string uniform) => gl.GetUniformLocation(program, uniform);

    public void Delete() => gl.DeleteProgram(program);

    public void Use(in Matrix4x4 clip, Vector4 tiling)
    {
        gl.UseProgram(program);
        // Reads sixteen floats in a row from m00 on. They lie row by row while OpenGL expects
        // columns, hence the transpose.
        fixed (float* rows = &clip.m00)
            gl.UniformMatrix4(toClip, 1, transpose: true, rows);
        SetValue(mainTiling, 4, tiling);
        gl.DepthMask(Source?.WritesDepth ?? false);
        switch (Source?.Blending ?? Blending.Alpha)
        {
            case Blending.Alpha:
                // Alpha has its own factors so that coverage adds up: 0.5 over 0.5 gives 0.5 + 0.5
                // * 0.5 = 0.75, where SrcAlpha would give 0.5.
                gl.BlendFuncSeparate(GLEnum.SrcAlpha, GLEnum.OneMinusSrcAlpha, GLEnum.One, GLEnum.OneMinusSrcAlpha);
                break;
            case Blending.Add:
                // Adds light to the colour and leaves the target's alpha untouched.
                gl.BlendFuncSeparate(GLEnum.SrcAlpha, GLEnum.One, GLEnum.Zero, GLEnum.One);
                break;
            default:
                // Replaces what is there, alpha included.
                gl.BlendFunc(GLEnum.One, GLEnum.Zero);
                break;
        }
    }

    public void SetValue(int location, int components, Vector4 value)
    {
        switch (components)
        {
            case 1:
                gl.Uniform1(location, value.x);
                break;
            case 2:
                gl.Uniform2(location, value.x, value.y);
                break;
            case 3:
                gl.Uniform3(location, value.x, value.y, value.z);
                break;
            default:
                gl.Uniform4(location, value.x, value.y, value.z, value.w);
                break;
        }
    }

    /// <summary>
    /// A sampler uniform takes the number of a texture unit, not the texture's name.
    /// </summary>
    public void SetSampler(int location, int unit) => gl.Uniform1(location, unit);

    public void SetMask(int index, AlphaMask mask, int unit)
    {
        var (at, (across, up), part) = (masks[index], mask.Axes, mask.Part);
        SetSampler(at.Texture, unit);
        gl.Uniform3(at.Across, across.x, across.y, across.z);
        gl.Uniform3(at.Up, up.x, up.y, up.z);
        gl.Uniform2(at.Softness, mask.Softness.x, mask.Softness.y);
        // The shader reads the first two as the corner of the part and the last two as its size.
        gl.Uniform4(at.Part, part.x, part.y, part.width, part.height);
    }

    /// <summary>The shader's own main runs first under another name; then the masks fade what it made.</summary>
    private static string Masked(string body, int maskCount)
    {
        var numbers = Enumerable.Range(0, maskCount).Select(i => $"{i}").ToArray();
        return $$"""
            {{string.Concat(numbers.Select(i => MaskHead.Replace("#", i)))}}
            #define main unmasked
            {{body}}
            #undef main
            void main() { unmasked(); result.a *= {{string.Join(" * ", numbers.Select(i => $"mask{i}()"))}}; }
            """;
    }

    /// <summary>0 when the text has mistakes.</summary>
    private uint Link(string defines, string text, int maskCount, out string mistakes)
    {
        // Mistakes are told by the lines of the shader's own file.
        var body = text.Contains("main", StringComparison.Ordinal) ? "#line 1\n" + text : FragmentMain;
        var linked = gl.CreateProgram();
        // The version line has to come first and the defines before the code that tests them. The
        // vertex stage gets no keywords.
        mistakes = Attach(linked, ShaderType.VertexShader, Version + VertexStage)
            + Attach(linked, ShaderType.FragmentShader, Version + defines + FragmentHead + (maskCount > 0 ? Masked(body, maskCount) : body));
        gl.LinkProgram(linked);
        // A stage that did not compile makes linking fail too, so this one check covers both.
        if (gl.GetProgram(linked, ProgramPropertyARB.LinkStatus) != 0)
            return linked;
        mistakes = (mistakes + gl.GetProgramInfoLog(linked)).Trim();
        gl.DeleteProgram(linked);
        return 0;
    }

    /// <summary>Compiles a stage for a program and returns what the compiler had to say.</summary>
    private string Attach(uint linked, ShaderType type, string text)
    {
        var stage = gl.CreateShader(type);
        gl.ShaderSource(stage, text);
        gl.CompileShader(stage);
        gl.AttachShader(linked, stage);
        var remarks = gl.GetShaderInfoLog(stage);
        // It lives on as long as the program does, and no longer.
        gl.DeleteShader(stage);
        return remarks;
    }
}
