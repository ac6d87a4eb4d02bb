/*
 * Draws a skeleton as one textured quad for each visible slot. The play state is made at first
 * use; derived classes start animations in Begin and pass time through Advance, which marks the
 * renderer only when the picture has changed. Draw asks the state for the current pose, which is
 * worked out only then.
 */
namespace Vexa.Quillon;

/// <summary>Shows a skeleton in the world, with its origin at the object's position; by itself, at rest.</summary>
public class SkeletonRenderer : Renderer
{
    [Setting] private SkeletonData? data;
    [Setting] private Color color = Color.White;
    private SkeletonState? state;

    /// <summary>With other data it begins anew.</summary>
    public SkeletonData? Data
    {
        get => data ? data : null;
        set
        {
            if (!Set(ref data, value) || state is null)
                return;
            state.Use(value);
            Begin();
        }
    }

    public Color Color { get => color; set => Set(ref color, value); }

    private protected SkeletonState Tracks
    {
        get
        {
            if (state is null)
            {
                // Stored before Begin runs, since an override may use Tracks itself and would
                // otherwise come back here without end.
                state = new(this, data);
                Begin();
            }
            return state;
        }
    }

    /// <summary>All tracks are free.</summary>
    private protected virtual void Begin()
    {
    }

    private protected void Advance(float seconds)
    {
        if (Tracks.Advance(seconds))
            Mark();
    }

    internal override void Draw(DrawList list, Vector3 forward)
    {
        if (Tracks.Posed() is not { } skeleton)
            return;
        // Shrinks pixels to units before the object's own transform: at 100 pixels per unit, 50
        // becomes 0.5.
        var toWorld = Transform.LocalToWorld * Matrix4x4.Placement(default, Quaternion.Identity, Vector3.One / skeleton.Data.PixelsPerUnit);
        var material = SharedMaterial;
        foreach (var slot in skeleton.Data.Slots)
        {
            if (skeleton.WriteQuad(slot, list.ReserveQuads(1), toWorld, color) is { } texture)
                list.Commit(4, 6, texture, material);
        }
    }
}
