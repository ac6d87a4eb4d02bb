namespace Vexa;

/// <summary>A GLSL program; empty texts stand for the engine's own stages.</summary>
public sealed class Shader(string vertexText, string fragmentText) : EngineObject
{
    public string VertexText { get; } = vertexText;
    public string FragmentText { get; } = fragmentText;
}
