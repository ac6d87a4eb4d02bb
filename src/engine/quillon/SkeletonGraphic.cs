using Vexa.UI;

namespace Vexa.Quillon;

/// <summary>
/// A skeleton on a canvas that plays what its <see cref="State"/> is told. Its origin stands at the rectangle's pivot; the
/// rectangle itself is only what the pointer hits.
/// </summary>
public sealed class SkeletonGraphic : Graphic
{
    [Setting] private SkeletonData? data;

    /// <summary>What it begins with, on track 0.</summary>
    [Setting] private string animation = "";
    [Setting] private bool loop = true;
    [Setting] private float scaleX = 1;
    private SkeletonState? state;

    public float Speed = 1;

    /// <summary>Goes by real time, also while the game's stands still.</summary>
    public bool Unscaled;

    /// <summary>With other data it begins anew.</summary>
    public SkeletonData? Data
    {
        get => data ? data : null;
        set
        {
            if (!Set(ref data, value, Change.Look) || state is null)
                return;
            state.Use(value);
            Begin();
        }
    }

    /// <summary>-1 lets it look the other way, without mirroring the objects below it.</summary>
    public float ScaleX { get => scaleX; set => Set(ref scaleX, value, Change.Look); }

    public SkeletonState State
    {
        get
        {
            if (state is null)
            {
                state = new(this, data);
                Begin();
            }
            return state;
        }
    }

    private void Begin()
    {
        if (data && animation.Length > 0)
            State.Play(0, animation, loop);
    }

    public override void LateUpdate()
    {
        if (State.Advance((Unscaled ? Time.UnscaledDeltaTime : Time.DeltaTime) * Speed))
            SetVerticesDirty();
    }

    protected override void FillMesh(MeshBuilder mesh)
    {
        if (State.Posed() is not { } skeleton)
            return;
        var mirror = Matrix4x4.Identity with { m00 = scaleX };
        Span<DrawVertex> corners = stackalloc DrawVertex[4];
        foreach (var slot in skeleton.Data.Slots)
        {
            if (skeleton.WriteQuad(slot, corners, mirror, Color) is not { } texture)
                continue;
            mesh.Use(texture);
            foreach (ref readonly var corner in corners)
                mesh.AddVertex(corner);
            mesh.AddQuadTriangles(mesh.VertexCount - 4);
        }
    }
}
