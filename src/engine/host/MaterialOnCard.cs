/*
 * Keeps a snapshot of a material's values, with the uniform locations of one shader already looked
 * up. Read takes the snapshot and has to come before the first Use, which needs the shader and
 * sends the values on. Painter compares Version and Shader to decide when to read again, and binds
 * Textures itself.
 */
using Raylib_cs;

namespace Vexa;

/// <summary>A material's values, laid out as its shader takes them.</summary>
internal sealed unsafe class MaterialOnCard
{
    private readonly List<(int Location, ShaderUniformDataType Type, Vector4 Value)> values = [];
    private Vector4 mainTiling;

    public int Version { get; private set; }
    public ShaderOnCard? Shader { get; private set; }

    /// <summary>The main texture, then the others in the order of their slots.</summary>
    public Texture?[] Textures { get; private set; } = [null];

    public void Read(Material material, ShaderOnCard shader)
    {
        (Version, Shader) = (material.Version, shader);
        mainTiling = material.GetTiling(Material.MainTextureName);
        values.Clear();
        var textures = new List<Texture?> { material.MainTexture };
        foreach (var (name, property) in material.Shader?.Properties ?? [])
        {
            // A negative location means the shader has no such uniform. The main texture is
            // already in slot 0.
            var location = shader.Find(name);
            if (location < 0 || name == Material.MainTextureName)
                continue;
            if (property.Components > 0)
            {
                var value = name.EndsWith(Material.TilingEnding, StringComparison.Ordinal)
                    ? material.GetTiling(name[..^Material.TilingEnding.Length])
                    : material.GetVector(name);
                // The float types follow one another, so three components give Float + 2, a vector
                // of three.
                values.Add((location, ShaderUniformDataType.Float + property.Components - 1, value));
            }
            else
            {
                // The slot number is stored as raw bits in the vector's first float, since the
                // card reads those four bytes as an integer. Count is taken before the texture is
                // added, so the first one here gets slot 1.
                values.Add((location, ShaderUniformDataType.Int, new(BitConverter.Int32BitsToSingle(textures.Count), 0, 0, 0)));
                textures.Add(material.GetTexture(name));
            }
        }
        Textures = [.. textures];
    }

    public void Use(in Matrix4x4 toClip)
    {
        Shader!.Use(toClip, mainTiling);
        foreach (var (location, type, value) in values)
            Rlgl.SetUniform(location, &value, (int)type, 1);
    }
}
