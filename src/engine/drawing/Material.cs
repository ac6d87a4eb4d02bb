namespace Vexa;

/// <summary>A shader with the values it is drawn with.</summary>
public sealed class Material : EngineObject
{
    private readonly Dictionary<string, Vector4> vectors = [];
    private readonly Dictionary<string, Texture?> textures = [];
    private readonly Dictionary<string, Vector4> tilings = [];
    private readonly HashSet<string> keywords = [];

    public Material(Shader? shader) => Shader = shader;

    /// <summary>For meshes that have no other: white, and hiding what lies behind.</summary>
    internal static Material Solid { get; } = new(new Shader("#pragma depth write")) { Name = "solid" };

    /// <summary>A copy with values of its own.</summary>
    public Material(Material original)
        : this(original.Shader)
    {
        Name = original.Name;
        foreach (var (name, value) in original.vectors)
            vectors[name] = value;
        foreach (var (name, value) in original.textures)
            textures[name] = value;
        foreach (var (name, value) in original.tilings)
            tilings[name] = value;
        keywords.UnionWith(original.keywords);
        Keywords = original.Keywords;
    }

    public Shader? Shader
    {
        get;
        set
        {
            field = value;
            // Whether it is solid decides its place in the order.
            if (Version++ > 0)
                Marks.Everything();
        }
    }

    public const string MainTextureName = "_MainTex";

    /// <summary>Behind a texture's name: how it is tiled.</summary>
    internal const string TilingEnding = "_Tiling";

    public Texture? MainTexture
    {
        get => GetTexture(MainTextureName);
        set => SetTexture(MainTextureName, value);
    }

    public Vector2 MainTextureScale
    {
        get => GetTextureScale(MainTextureName);
        set => SetTextureScale(MainTextureName, value);
    }

    public Vector2 MainTextureOffset
    {
        get => GetTextureOffset(MainTextureName);
        set => SetTextureOffset(MainTextureName, value);
    }

    /// <summary>Counts changes, so that the host sends values again only when they are new.</summary>
    internal int Version { get; private set; }

    /// <summary>Those that are enabled, in order and with spaces between.</summary>
    internal string Keywords { get; private set; } = "";

    public bool HasProperty(string name) => vectors.ContainsKey(name) || textures.ContainsKey(name) || Shader?.Properties.ContainsKey(name) == true;

    public float GetFloat(string name) => GetVector(name).x;
    public void SetFloat(string name, float value) => SetVector(name, new(value, 0, 0, 0));

    /// <summary>The value that was set, else the one that the shader begins with.</summary>
    public Vector4 GetVector(string name) =>
        vectors.TryGetValue(name, out var value) ? value : Shader?.Properties.GetValueOrDefault(name).Default ?? default;

    public void SetVector(string name, Vector4 value)
    {
        if (vectors.TryGetValue(name, out var old) && old == value)
            return;
        vectors[name] = value;
        Version++;
    }

    public Color GetColor(string name) => GetVector(name) is var v ? new(v.x, v.y, v.z, v.w) : default;
    public void SetColor(string name, Color value) => SetVector(name, new(value.r, value.g, value.b, value.a));

    public Texture? GetTexture(string name) => textures.GetValueOrDefault(name);

    public void SetTexture(string name, Texture? value)
    {
        // Graphics without a picture show this one.
        if (name == MainTextureName && !ReferenceEquals(MainTexture, value))
            Marks.Everything();
        textures[name] = value;
        Version++;
    }

    public Vector2 GetTextureScale(string name) => GetTiling(name) is var t ? new(t.x, t.y) : default;
    public Vector2 GetTextureOffset(string name) => GetTiling(name) is var t ? new(t.z, t.w) : default;

    public void SetTextureScale(string name, Vector2 scale) => SetTiling(name, GetTiling(name) with { x = scale.x, y = scale.y });
    public void SetTextureOffset(string name, Vector2 offset) => SetTiling(name, GetTiling(name) with { z = offset.x, w = offset.y });

    /// <summary>Scale, then offset.</summary>
    internal Vector4 GetTiling(string texture) => tilings.GetValueOrDefault(texture, new(1, 1, 0, 0));

    internal void SetTiling(string texture, Vector4 tiling)
    {
        tilings[texture] = tiling;
        Version++;
    }

    public bool IsKeywordEnabled(string keyword) => keywords.Contains(keyword);

    public void EnableKeyword(string keyword)
    {
        if (keywords.Add(keyword))
            KeywordsChanged();
    }

    public void DisableKeyword(string keyword)
    {
        if (keywords.Remove(keyword))
            KeywordsChanged();
    }

    private void KeywordsChanged()
    {
        Keywords = string.Join(' ', keywords.Order(StringComparer.Ordinal));
        Version++;
    }

    protected override EngineObject Clone(Transform? parent) => new Material(this);

    protected override void OnDestroyed() => Marks.Everything();
}
