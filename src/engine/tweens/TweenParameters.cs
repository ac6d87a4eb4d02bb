namespace Vexa.Tweens;

public enum LoopType
{
    /// <summary>Each round begins at the start again.</summary>
    Restart = 0,

    /// <summary>Every other round goes back.</summary>
    Yoyo = 1,

    /// <summary>Each round begins where the last one ended. A sequence can't, and restarts.</summary>
    Incremental = 2,
}

/// <summary>When in a frame a tween moves.</summary>
public enum TweenPhase
{
    /// <summary>Between the components' updates and their late ones.</summary>
    Normal = 0,

    /// <summary>After the late updates.</summary>
    Late = 1,

    /// <summary>In steps of a fiftieth of a second, whatever the frame rate.</summary>
    Fixed = 2,

    /// <summary>Only through <see cref="Animate.Advance"/>.</summary>
    Manual = 3,
}

/// <summary>The parts of a vector that a tween writes; the others are left to whoever else moves them.</summary>
[Flags]
public enum TweenAxes
{
    X = 1,
    Y = 2,
    Z = 4,
    All = X | Y | Z,
}

/// <summary>How a tween runs. Each has its own; <see cref="TweenSettings.SetAs"/> gives several the same.</summary>
public sealed class TweenParameters
{
    /// <summary>What <see cref="Animate"/> finds it by; several may share one.</summary>
    public string? Id;

    public Ease Ease;

    /// <summary>In place of <see cref="Ease"/>: the share of the way at a share of the time.</summary>
    public Func<float, float>? OwnEase;

    /// <summary>Seconds that it waits before it goes forward from the start, each time.</summary>
    public float Delay;

    /// <summary>How many rounds; -1 goes on for ever.</summary>
    public int Loops { get; set => field = value == 0 ? 1 : value; } = 1;

    public LoopType LoopType;
    public float TimeScale = 1;

    /// <summary>Goes by real time, also while the game's stands still.</summary>
    public bool Unscaled;

    public TweenPhase Phase;
    public TweenAxes Axes = TweenAxes.All;

    /// <summary>Whether the tween is gone once complete; one that stays can be played again.</summary>
    public bool AutoKill = true;

    internal TweenParameters Copy() => (TweenParameters)MemberwiseClone();
}
