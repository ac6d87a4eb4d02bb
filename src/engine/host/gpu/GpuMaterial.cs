namespace Vexa;

/// <summary>A material's values, laid out as its shader takes them.</summary>
internal sealed class GpuMaterial
{
    private readonly List<(int Location, int Components, Vector4 Value)> values = [];
    private readonly List<(int Location, Texture? Texture)> samplers = [];
    private Vector4 mainTiling;

    public int Version { get; private set; }
    public GpuShader? Shader { get; private set; }
    public Texture? MainTexture { get; private set; }

    /// <summary>The textures beside the main one, for the units from 1 on.</summary>
    public IReadOnlyList<(int Location, Texture? Texture)> Samplers => samplers;

    public void Read(Material material, GpuShader shader)
    {
        (Version, Shader, MainTexture) = (material.Version, shader, material.MainTexture);
        mainTiling = material.GetTiling(Material.MainTextureName);
        values.Clear();
        samplers.Clear();
        foreach (var (name, property) in material.Shader?.Properties ?? [])
        {
            var location = shader.Find(name);
            if (location < 0 || name == Material.MainTextureName)
                continue;
            if (property.Components == 0)
                samplers.Add((location, material.GetTexture(name)));
            else if (name.EndsWith(Material.TilingEnding, StringComparison.Ordinal))
                values.Add((location, property.Components, material.GetTiling(name[..^Material.TilingEnding.Length])));
            else
                values.Add((location, property.Components, material.GetVector(name)));
        }
    }

    public void Use(in Matrix4x4 toClip)
    {
        Shader!.Use(toClip, mainTiling);
        foreach (var (location, components, value) in values)
            Shader.SetValue(location, components, value);
        for (var i = 0; i < samplers.Count; i++)
            Shader.SetSampler(samplers[i].Location, unit: i + 1);
    }
}
