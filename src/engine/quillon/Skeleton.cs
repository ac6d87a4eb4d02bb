using System.Numerics;

namespace Vexa.Quillon;

/// <summary>One figure's pose, and the quads that show it.</summary>
internal sealed class Skeleton(SkeletonData data)
{
    private readonly float[] pose = new float[data.Rest.Length];

    /// <summary>How each bone stands, seen from the figure's origin.</summary>
    private readonly Matrix3x2[] places = new Matrix3x2[data.Bones.Length];

    public SkeletonData Data => data;

    public void Pose(List<TrackEntry> tracks)
    {
        data.Rest.CopyTo(pose, 0);
        foreach (var entry in tracks)
            entry.Apply(data, pose);
        for (var i = 0; i < places.Length; i++)
        {
            var bone = data.Bones[i];
            places[i] = bone.Parent < 0 ? bone.Place(pose) : bone.Place(pose) * places[bone.Parent];
        }
    }

    /// <summary>Writes a slot's four corners, going round, and gives its picture; null when it shows nothing.</summary>
    public Texture? WriteQuad(Slot slot, Span<DrawVertex> corners, in Matrix4x4 toTarget, Color tint)
    {
        Color32 color = slot.ColorIn(pose) * tint;
        if (color.a == 0 || slot.PictureIn(pose) is not { } picture)
            return null;
        var place = picture.Place * places[slot.Bone];
        var origin = toTarget.MultiplyPoint(new(place.M31, place.M32));
        var right = toTarget.MultiplyVector(new(place.M11, place.M12));
        var up = toTarget.MultiplyVector(new(place.M21, place.M22));
        corners[0] = new() { Position = origin, Texture = new(0, 0), Color = color };
        corners[1] = new() { Position = origin + up, Texture = new(0, 1), Color = color };
        corners[2] = new() { Position = origin + up + right, Texture = new(1, 1), Color = color };
        corners[3] = new() { Position = origin + right, Texture = new(1, 0), Color = color };
        return picture.Texture;
    }
}
