namespace Vexa;

/// <summary>Something in the world that cameras see. Below a canvas it is drawn as part of that one instead.</summary>
public abstract class Renderer : Behaviour
{
    [Setting] private List<Material?> materials = [];
    [Setting] private int sortingOrder;
    private readonly HashSet<Material> own = new(ReferenceEqualityComparer.Instance);
    private MaterialPropertyBlock? properties;
    private bool failing;

    /// <summary>In the world, those with a greater number are drawn over the others; among equals the farther ones come first.</summary>
    public int SortingOrder { get => sortingOrder; set => Set(ref sortingOrder, value); }

    /// <summary>This renderer's own material: a copy made when it is first asked for, which no other one shares.</summary>
    public Material? Material
    {
        get => GetMaterial(0);
        set => SharedMaterial = value;
    }

    /// <summary>All materials, each of them this renderer's own.</summary>
    public Material?[] Materials
    {
        get => [.. Enumerable.Range(0, materials.Count).Select(GetMaterial)];
        set => SharedMaterials = value;
    }

    /// <summary>The material as it is, with everybody who uses it.</summary>
    public Material? SharedMaterial
    {
        get => materials.Count > 0 ? materials[0] : null;
        set
        {
            if (materials.Count == 0)
                materials.Add(null);
            materials[0] = value;
            Mark();
        }
    }

    public Material?[] SharedMaterials
    {
        get => [.. materials];
        set
        {
            materials = [.. value];
            Mark();
        }
    }

    public int MaterialCount => materials.Count;

    /// <summary>Whether it hides what lies behind it, and so is drawn first.</summary>
    internal virtual bool IsSolid => SharedMaterial?.Shader is { WritesDepth: true };

    /// <summary>One of <see cref="Materials"/>; null where there is none.</summary>
    public Material? GetMaterial(int index)
    {
        if (index < 0 || index >= materials.Count)
            return null;
        if (materials[index] is { IsDestroyed: false } shared && !own.Contains(shared))
        {
            var copy = new Material(shared);
            materials[index] = copy;
            own.Add(copy);
            Mark();
        }
        return materials[index] ? materials[index] : null;
    }

    /// <summary>Takes a copy of the values, so one block can serve many renderers. Null or an empty one takes them away.</summary>
    public void SetPropertyBlock(MaterialPropertyBlock? block)
    {
        (properties ??= new()).CopyFrom(block);
        Mark(Change.Look);
    }

    /// <summary>Fills a block with the values that were last set.</summary>
    public void GetPropertyBlock(MaterialPropertyBlock block) => block.CopyFrom(properties);

    /// <summary>Whether it stands in the world's list.</summary>
    internal bool IsListed { get; set; }

    public override void OnEnable() => WorldBatcher.Add(this);
    public override void OnDisable() => WorldBatcher.NoteLeaving();

    /// <summary>Adds the triangles, placed in the world, for a camera that looks in a direction.</summary>
    internal abstract void Draw(DrawList list, Vector3 forward);

    /// <summary>One that can't be drawn says so once, and the others still are.</summary>
    internal void DrawSafely(DrawList list, Vector3 forward)
    {
        list.Properties = properties is { IsEmpty: false } ? properties : null;
        try
        {
            Draw(list, forward);
            failing = false;
        }
        catch (Exception e)
        {
            if (SetField(ref failing, true))
                EngineLog.Exception(e, $"{GetType().Name}.{nameof(Draw)} on \"{Name}\"");
        }
        list.Properties = null;
    }

    /// <summary>Draws each sub-mesh with its material; further materials draw the last one again.</summary>
    /// <param name="points">The mesh's vertices, or others in their place.</param>
    private protected void DrawMesh(DrawList list, Mesh mesh, ReadOnlySpan<Vector3> points, in Matrix4x4 toWorld)
    {
        for (var m = 0; m < Math.Max(materials.Count, mesh.SubMeshCount); m++)
        {
            var triangles = mesh.TrianglesOf(Math.Min(m, mesh.SubMeshCount - 1));
            if (triangles.ContainsAnyExceptInRange(0, points.Length - 1))
                throw new InvalidOperationException($"A triangle of the mesh \"{mesh.Name}\" lacks a vertex.");
            list.Reserve(points.Length, triangles.Length, out var corners, out var indices);
            for (var i = 0; i < corners.Length; i++)
            {
                corners[i] = new()
                {
                    Position = toWorld.MultiplyPoint(points[i]),
                    Texture = i < mesh.TextureCoordinates.Length ? mesh.TextureCoordinates[i] : default,
                    Color = i < mesh.Colors.Length ? mesh.Colors[i] : Color.White,
                };
            }
            triangles.CopyTo(indices);
            list.Commit(corners.Length, indices.Length, null, m < materials.Count && materials[m] ? materials[m] : Material.Solid);
        }
    }
}
