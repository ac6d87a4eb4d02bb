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

    /// <summary>Lets time pass and shows where the clip is then; one that has come to its end stops.</summary>
    internal void Advance(float seconds, WrapMode fallback)
    {
        Time += seconds * Speed;
        var mode = WrapMode != WrapMode.Default ? WrapMode : Clip.WrapMode != WrapMode.Default ? Clip.WrapMode : fallback;
        var isAtEnd = Speed < 0 ? Time <= 0 : Time >= Length;
        if (mode is WrapMode.Loop or WrapMode.PingPong || !isAtEnd)
        {
            Show(mode);
            return;
        }
        Time = Speed < 0 ? 0 : Length;
        Show(mode);
        if (mode == WrapMode.ClampForever)
            return;
        IsPlaying = false;
        Time = 0;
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
