namespace Vexa;

/// <summary>
/// Values that one renderer is drawn with in place of its materials' own, which stay shared and unchanged. The vector
/// "NAME_Tiling" is the scale and offset of the texture NAME.
/// </summary>
public sealed class MaterialPropertyBlock
{
    private readonly Dictionary<string, Vector4> vectors = [];
    private readonly Dictionary<string, Texture?> textures = [];

    public bool IsEmpty => vectors.Count == 0 && textures.Count == 0;

    // What was not set reads as zero, or as null.
    public float GetFloat(string name) => GetVector(name).x;
    public void SetFloat(string name, float value) => SetVector(name, new(value, 0, 0, 0));

    public Vector4 GetVector(string name) => VectorOr(name, default);
    public void SetVector(string name, Vector4 value) => vectors[name] = value;

    public Color GetColor(string name) => GetVector(name) is var v ? new(v.x, v.y, v.z, v.w) : default;
    public void SetColor(string name, Color value) => SetVector(name, new(value.r, value.g, value.b, value.a));

    public Texture? GetTexture(string name) => textures.GetValueOrDefault(name);
    public void SetTexture(string name, Texture? value) => textures[name] = value;

    public void Clear()
    {
        vectors.Clear();
        textures.Clear();
    }

    internal Vector4 VectorOr(string name, Vector4 otherwise) => vectors.GetValueOrDefault(name, otherwise);

    internal void CopyFrom(MaterialPropertyBlock? other)
    {
        Clear();
        if (other is null)
            return;
        foreach (var (name, value) in other.vectors)
            vectors[name] = value;
        foreach (var (name, value) in other.textures)
            textures[name] = value;
    }
}
