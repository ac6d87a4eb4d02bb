namespace Vexa.Quillon;

/// <summary>
/// Bones, the pictures on them and their animations, shared by all who show this figure. Its file, "*.skeleton", counts in
/// pixels and degrees, with y up:
/// <code>
/// from: skeletons/elf.skeleton    as the first line: starts as a copy of another one; what follows changes it
/// mix: 0.15                    seconds from one animation into the next
/// pixelsPerUnit: 100           pixels to a unit of the world; on a canvas a pixel is a unit
///
/// bone body                    how it stands at rest, seen from the bone that it is indented under
///   at: 0, 60
///   bone arm
///     at: 40, 90
///     turn: -20
///     scale: 1, 1
///
/// slot arm                     slots are drawn in their order, the first behind
///   picture: art/elf/arm.png
///   pivot: 0.5, 1              the picture's point that stands at the bone; also at, turn, scale and color
/// slot eyes
///   bone: body                 that of its own name, when nothing is said
///   picture open: art/elf/eyes.png      one of several; the first is shown at rest
///   picture shut: art/elf/eyes_shut.png
///   shows: none                or another one at rest
///
/// animation idle               a line for each value, with a curve as clips write it
///   length: 2                  the time of the last key, when nothing is said
///   arm turn: 0:0, 1:15, 2:0
///   eyes picture: 1.8:shut, 1.9:open
/// </code>
/// A bone's <c>at.x</c>, <c>at.y</c> and <c>turn</c> are added to how it stands at rest, and its <c>scale</c> (also
/// <c>scale.x</c>, <c>scale.y</c>) multiplies that. A slot has <c>color.r</c> ... <c>color.b</c>, <c>alpha</c> and <c>picture</c>.
/// </summary>
public sealed class SkeletonData : EngineObject
{
    internal SkeletonData()
    {
    }

    /// <summary>Seconds from one animation into the next.</summary>
    public float Mix { get; internal set; } = 0.15f;

    public float PixelsPerUnit { get; internal set; } = 100;

    public SkeletonClip[] Animations => [.. Clips.Values];

    /// <summary>What it was read from, for those that start from it.</summary>
    internal List<TreeFile.Node> Lines { get; set; } = [];

    /// <summary>Each behind its parent.</summary>
    internal Bone[] Bones { get; set; } = [];

    internal Slot[] Slots { get; set; } = [];

    /// <summary>A pose is one row of numbers, in which each bone and slot has its run; this is the pose at rest.</summary>
    internal float[] Rest { get; set; } = [];

    internal Dictionary<string, SkeletonClip> Clips { get; } = [];

    public SkeletonClip? FindAnimation(string? name) => name is null ? null : Clips.GetValueOrDefault(name);

    /// <summary>Takes a pose a share of the way to another.</summary>
    internal void Blend(Span<float> pose, ReadOnlySpan<float> other, float share)
    {
        foreach (var bone in Bones)
            bone.Blend(pose, other, share);
        foreach (var slot in Slots)
            slot.Blend(pose, other, share);
    }
}
