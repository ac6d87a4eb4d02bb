namespace Vexa;

/// <summary>Where an object is in one of its clips.</summary>
public sealed class AnimationState
{
    private readonly SceneObject target;
    private ClipPose? pose;

    internal AnimationState(AnimationClip clip, string name, SceneObject target) => (Clip, Name, this.target) = (clip, name, target);

    public AnimationClip Clip { get; }
    public string Name { get; }
    public float Length => Clip.Length;

    /// <summary>Below 0 it goes backwards.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Seconds from the clip's beginning; beyond its length in a clip that goes on.</summary>
    public float Time { get; set; }

    /// <summary>0 is the clip's beginning, 1 its end.</summary>
    public float NormalizedTime
    {
        get => Length > 0 ? Time / Length : 0;
        set => Time = value * Length;
    }

    /// <summary>Default leaves it to the clip, and then to whoever plays it.</summary>
    public WrapMode WrapMode { get; set; }

    internal bool IsPlaying { get; set; }

    /// <summary>Lets time pass, shows where the clip is then and calls the events on the way; one that has come to its end stops.</summary>
    internal void Advance(float seconds, WrapMode fallback)
    {
        var (from, to) = (Time, Time + seconds * Speed);
        var mode = WrapMode != WrapMode.Default ? WrapMode : Clip.WrapMode != WrapMode.Default ? Clip.WrapMode : fallback;
        var isAtEnd = mode is not (WrapMode.Loop or WrapMode.PingPong) && (Speed < 0 ? to <= 0 : to >= Length);
        Time = !isAtEnd ? to : Speed < 0 ? 0 : Length;
        Show(mode);
        if (isAtEnd && mode != WrapMode.ClampForever)
            (IsPlaying, Time) = (false, 0);
        // Last, so that whoever is called may play the clip anew.
        if (Clip.Events.Length > 0)
            CallEvents(from, to, mode);
    }

    private void CallEvents(float from, float to, WrapMode mode)
    {
        if (Length <= 0 || mode is not (WrapMode.Loop or WrapMode.PingPong))
        {
            CallEventsOfRound(from, to, startsAtTurn: false);
            return;
        }
        var (first, last, step) = ((int)MathF.Floor(from / Length), (int)MathF.Floor(to / Length), to < from ? -1 : 1);
        for (var round = first; round != last + step; round += step)
        {
            var (start, end) = (from - round * Length, to - round * Length);
            var hasTurned = mode == WrapMode.PingPong && round != 0 && (start <= 0 || start >= Length);
            if (mode == WrapMode.PingPong && round % 2 != 0)
                (start, end) = (Length - start, Length - end);
            CallEventsOfRound(start, end, hasTurned);
        }
    }

    /// <summary>An event is due when the clip leaves its time behind, or arrives with it at an end; at a turn it has been already.</summary>
    private void CallEventsOfRound(float from, float to, bool startsAtTurn)
    {
        (from, to) = (Math.Clamp(from, 0, Length), Math.Clamp(to, 0, Length));
        if (from == to)
            return;
        var events = Clip.Events;
        for (var i = 0; i < events.Length && target; i++)
        {
            var next = events[from < to ? i : events.Length - 1 - i];
            var isDue = next.Time == from ? !startsAtTurn
                : next.Time == to ? to == 0 || to == Length
                : next.Time > from == next.Time < to;
            if (isDue)
                next.Call(target);
        }
    }

    internal void Show(WrapMode mode = WrapMode.Default)
    {
        var time = Time;
        if (Length > 0 && mode is WrapMode.Loop or WrapMode.PingPong)
        {
            var round = MathF.Floor(time / Length);
            time -= round * Length;
            if (mode == WrapMode.PingPong && round % 2 != 0)
                time = Length - time;
        }
        pose ??= new(Clip, target);
        pose.Show(time);
    }
}
