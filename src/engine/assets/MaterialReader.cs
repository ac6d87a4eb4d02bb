/*
 * Builds a material by applying the lines of its text, one after another, to a new one without a
 * shader. The name decides first whether a line sets the shader, keywords, tiling or a texture;
 * what is left is a colour if its value begins with # and a vector otherwise. A shader or texture
 * that findAsset doesn't find fails the whole read.
 */
namespace Vexa;

/// <summary>
/// Reads a material from its text:
/// <code>
/// shader: shaders/wave.shader
/// keywords: CoverEnable
/// _MainTex: art/water.png
/// _MainTex_Tiling: 2, 2, 0, 0    scale, then offset
/// _Color: #ff8800
/// _Speed: 0.5
/// </code>
/// </summary>
internal static class MaterialReader
{
    public static Material Read(string path, byte[] bytes, Type wanted, AssetFinder findAsset)
    {
        var material = new Material((Shader?)null);
        foreach (var (name, value) in new TextAsset(bytes).Settings)
        {
            // Textures other than the main one are recognised by the shader's properties, where
            // they have 0 components. The shader's line must therefore come before theirs, or
            // their paths are read as vectors.
            if (name == "shader")
                material.Shader = (Shader)Find(typeof(Shader), value);
            else if (name == "keywords")
                value.Split([',', ' '], StringSplitOptions.RemoveEmptyEntries).ToList().ForEach(material.EnableKeyword);
            else if (name.EndsWith(Material.TilingEnding, StringComparison.Ordinal))
                material.SetTiling(name[..^Material.TilingEnding.Length], ValueText.Read<Vector4>(value));
            else if (name == Material.MainTextureName || material.Shader?.Properties.GetValueOrDefault(name) is { Components: 0 })
                material.SetTexture(name, (Texture)Find(typeof(Texture), value));
            else if (value.StartsWith('#'))
                material.SetColor(name, ValueText.Read<Color>(value));
            else
                material.SetVector(name, ValueText.Read<Vector4>(value));
        }
        return material;

        EngineObject Find(Type type, string asset) =>
            findAsset(asset, type) ?? throw new FormatException($"{path}: there is no {type.Name} \"{asset}\"");
    }
}
