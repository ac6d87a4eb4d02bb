using System.Buffers;

namespace Vexa.Quillon;

/// <summary>One playing of an animation on a track. One that does not loop stays in its last pose until another is played there.</summary>
public sealed class TrackEntry
{
    private readonly SkeletonState state;
    private double time;
    private float mixed;

    internal TrackEntry(SkeletonState state, int track, SkeletonClip? animation, bool loop) =>
        (this.state, Track, Animation, Loop) = (state, track, animation, loop);

    /// <summary>
    /// It has reached its end: once, or in each round when it loops; never after another has taken its track. A handler may
    /// play the next animation.
    /// </summary>
    public event Action<TrackEntry>? Completed;

    public int Track { get; }

    /// <summary>Null for the empty animation.</summary>
    public SkeletonClip? Animation { get; }

    public bool Loop { get; }
    public float Speed { get; set; } = 1;

    /// <summary>Seconds in which it takes over from what was before.</summary>
    public float Mix { get; set; }

    /// <summary>Seconds from its beginning; beyond its length when it loops.</summary>
    public float Time
    {
        get => (float)time;
        set => MoveTo(value);
    }

    /// <summary>It does not loop, and has reached its end.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>What it takes over from, while it does.</summary>
    internal TrackEntry? Previous { get; set; }

    /// <summary>The empty animation is over when it has taken over.</summary>
    private float Length => Animation?.Length ?? Mix;

    private void MoveTo(double to)
    {
        to = Loop ? to : Math.Clamp(to, 0, Math.Max(Length, 0));
        if (to == time)
            return;
        (time, IsComplete) = (to, IsComplete && to >= Length);
        state.NoteChange();
    }

    /// <summary>True when it reaches an end.</summary>
    internal bool Advance(float seconds)
    {
        if (mixed < Mix || Previous is not null)
        {
            mixed += MathF.Abs(seconds);
            if (mixed >= Mix)
                Previous = null;
            Previous?.Advance(seconds);
            state.NoteChange();
        }
        var before = time;
        MoveTo(time + seconds * Speed);
        if (Loop)
            return Length > 0 && Math.Floor(time / Length) > Math.Floor(before / Length);
        return !IsComplete && (IsComplete = time >= Length);
    }

    internal void Complete() => Completed?.Invoke(this);

    /// <summary>Lays the animation over what the tracks below have made of a pose.</summary>
    internal void Apply(SkeletonData data, Span<float> pose)
    {
        var shown = (float)(Loop && Length > 0 ? time - Math.Floor(time / Length) * Length : time);
        if (mixed >= Mix)
        {
            Animation?.Apply(pose, shown);
            return;
        }
        var own = ArrayPool<float>.Shared.Rent(pose.Length);
        pose.CopyTo(own);
        Animation?.Apply(own, shown);
        Previous?.Apply(data, pose);
        data.Blend(pose, own, mixed / Mix);
        ArrayPool<float>.Shared.Return(own);
    }
}
