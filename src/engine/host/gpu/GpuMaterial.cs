/*
 * Caches a material's values together with the uniform locations of one program, so that drawing
 * needs no lookups by name. Read fills the lists and has to run before the first Use and again
 * whenever the material's version or shader changes; the caller checks for that. Use makes the
 * program current and sends the values, letting a property block override them.
 */
namespace Vexa;

/// <summary>A material's values, laid out as its shader takes them.</summary>
internal sealed class GpuMaterial
{
    private readonly List<(string Name, int Location, int Components, Vector4 Value)> values = [];
    /// <summary>
    /// The place in the list decides the unit: entry i is read from unit i + 1, and whoever binds
    /// the textures must count the same way.
    /// </summary>
    private readonly List<(string Name, int Location, Texture? Texture)> samplers = [];
    private Vector4 mainTiling;

    public int Version { get; private set; }
    public GpuShader? Shader { get; private set; }
    public Texture? MainTexture { get; private set; }

    /// <summary>The textures beside the main one, for the units from 1 on.</summary>
    public IReadOnlyList<(string Name, int Location, Texture? Texture)> Samplers => samplers;

    public void Read(Material material, GpuShader shader)
    {
        (Version, Shader, MainTexture) = (material.Version, shader, material.MainTexture);
        mainTiling = material.GetTiling(Material.MainTextureName);
        values.Clear();
        samplers.Clear();
        if (material.Shader is null)
            return;
        foreach (var (name, property) in material.Shader.Properties)
        {
            var location = shader.Find(name);
            // Uniforms that the program does not use are dropped. The main texture is kept apart,
            // on unit 0.
            if (location < 0 || name == Material.MainTextureName)
                continue;
            // No components means a texture.
            if (property.Components == 0)
                samplers.Add((name, location, material.GetTexture(name)));
            else if (name.EndsWith(Material.TilingEnding, StringComparison.Ordinal))
                values.Add((name, location, property.Components, material.GetTiling(name[..^Material.TilingEnding.Length])));
            else
                values.Add((name, location, property.Components, material.GetVector(name)));
        }
    }

    public void Use(in Matrix4x4 toClip, MaterialPropertyBlock? properties)
    {
        // Goes first, as the values below are sent to the program in use.
        Shader!.Use(toClip, properties?.VectorOr(Material.MainTextureName + Material.TilingEnding, mainTiling) ?? mainTiling);
        foreach (var (name, location, components, value) in values)
            Shader.SetValue(location, components, properties?.VectorOr(name, value) ?? value);
        for (var i = 0; i < samplers.Count; i++)
            Shader.SetSampler(samplers[i].Location, unit: i + 1);
    }
}
