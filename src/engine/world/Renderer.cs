namespace Vexa;

/// <summary>Something in the world that cameras see.</summary>
public abstract class Renderer : Behaviour
{
    [Setting] private List<Material?> materials = [];
    [Setting] private int sortingOrder;
    private readonly HashSet<Material> own = new(ReferenceEqualityComparer.Instance);

    /// <summary>Counts changes of what can be seen, so that cameras collect the world anew only then.</summary>
    internal static int Changes { get; private set; }

    internal static void Changed() => Changes++;

    /// <summary>Those with a greater number are drawn over the others; among equals the farther ones come first.</summary>
    public int SortingOrder
    {
        get => sortingOrder;
        set
        {
            sortingOrder = value;
            Changed();
        }
    }

    /// <summary>This renderer's own material: a copy made when it is first asked for, which no other one shares.</summary>
    public Material? Material
    {
        get => materials.Count > 0 ? Own(0) : null;
        set => SharedMaterial = value;
    }

    /// <summary>All materials, each of them this renderer's own.</summary>
    public Material?[] Materials
    {
        get => [.. Enumerable.Range(0, materials.Count).Select(Own)];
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
            Changed();
        }
    }

    public Material?[] SharedMaterials
    {
        get => [.. materials];
        set
        {
            materials = [.. value];
            Changed();
        }
    }

    /// <summary>Whether it hides what lies behind it, and so is drawn first.</summary>
    internal virtual bool IsSolid => SharedMaterial?.Shader is { WritesDepth: true };

    private Material? Own(int index)
    {
        if (materials[index] is { IsDestroyed: false } shared && !own.Contains(shared))
        {
            var copy = new Material(shared);
            materials[index] = copy;
            own.Add(copy);
            Changed();
        }
        return materials[index] ? materials[index] : null;
    }

    public override void OnEnable()
    {
        Picture.Add(this);
        Changed();
    }

    public override void OnDisable()
    {
        Picture.Remove(this);
        Changed();
    }

    /// <summary>Adds the triangles, placed in the world, for a camera that looks in a direction.</summary>
    internal abstract void Draw(DrawList list, Vector3 forward);
}
