namespace Vexa.Tweens;

public enum LoopType
{
    /// <summary>Each round begins at the start again.</summary>
    Restart = 0,

    /// <summary>Every other round goes back.</summary>
    Yoyo = 1,

    /// <summary>Each round begins where the last one ended.</summary>
    Incremental = 2,
}

/// <summary>
/// A value on its way to another. It starts from the value at its creation, moves for the first time in the next update,
/// and is killed when it has completed unless told otherwise. A tween whose target is destroyed ends without a word.
/// </summary>
public abstract class Tween : IWait
{
    private readonly EngineObject? target;
    private readonly float duration;
    private Ease ease;
    private float delay;
    private float waited;
    private int loops = 1;
    private LoopType loopType;
    private float timeScale = 1;
    private bool autoKill = true;
    private Action? onUpdate;
    private Action? onComplete;
    private Action? onKill;

    /// <summary>Seconds along all rounds, from 0 to duration * loops.</summary>
    private double position;
    private bool backwards;

    protected Tween(EngineObject? target, float duration)
    {
        this.target = target;
        this.duration = Math.Max(duration, 0);
        Animate.Add(this);
    }

    public float Duration => duration;
    public bool IsPlaying { get; private set; } = true;
    public bool IsComplete { get; private set; }
    public bool IsKilled { get; private set; }
    bool IWait.IsDone => IsComplete || IsKilled;

    public Tween SetEase(Ease value)
    {
        ease = value;
        return this;
    }

    /// <summary>Waits before it goes forward from the start, each time.</summary>
    public Tween SetDelay(float seconds)
    {
        delay = seconds;
        return this;
    }

    /// <summary>How many rounds; -1 goes on for ever.</summary>
    public Tween SetLoops(int count, LoopType type = LoopType.Restart)
    {
        (loops, loopType) = (count == 0 ? 1 : count, type);
        return this;
    }

    public Tween SetTimeScale(float scale)
    {
        timeScale = scale;
        return this;
    }

    /// <summary>Whether the tween is gone once complete; one that stays can be played again.</summary>
    public Tween SetAutoKill(bool value)
    {
        autoKill = value;
        return this;
    }

    /// <summary>Takes the end value as an offset from the start value.</summary>
    public Tween SetRelative(bool relative = true)
    {
        MakeRelative(relative);
        return this;
    }

    public Tween OnUpdate(Action callback)
    {
        onUpdate += callback;
        return this;
    }

    public Tween OnComplete(Action callback)
    {
        onComplete += callback;
        return this;
    }

    /// <summary>Runs when the tween ends for good, completed or not.</summary>
    public Tween OnKill(Action callback)
    {
        onKill += callback;
        return this;
    }

    public Tween Play()
    {
        IsPlaying = !IsKilled;
        return this;
    }

    public Tween Pause()
    {
        IsPlaying = false;
        return this;
    }

    /// <summary>Goes from the start again.</summary>
    public void Restart()
    {
        Rewind();
        Play();
    }

    public void Rewind()
    {
        (position, waited, backwards, IsComplete, IsPlaying) = (0, 0, false, false, false);
        if (!IsKilled && !EndsWithTarget())
            Show();
    }

    public void PlayForward()
    {
        (backwards, IsComplete) = (false, false);
        Play();
    }

    public void PlayBackwards()
    {
        (backwards, IsComplete) = (true, false);
        Play();
    }

    /// <summary>Jumps to the end at once.</summary>
    public void Complete()
    {
        if (IsKilled || IsComplete || EndsWithTarget())
            return;
        (position, waited, backwards) = (Length, delay, false);
        Show();
        End();
    }

    public void Kill(bool complete = false)
    {
        if (IsKilled)
            return;
        if (complete)
            Complete();
        if (IsKilled)
            return;
        (IsKilled, IsPlaying) = (true, false);
        onKill?.Invoke();
    }

    private float Length => loops < 0 ? float.PositiveInfinity : duration * loops;

    /// <summary>True when the target has been destroyed; the tween is gone then too.</summary>
    private bool EndsWithTarget()
    {
        if (target is null || target)
            return false;
        (IsKilled, IsPlaying) = (true, false);
        return true;
    }

    internal void Update(float seconds)
    {
        if (EndsWithTarget() || !IsPlaying)
            return;
        seconds *= timeScale;
        if (waited < delay && !backwards)
        {
            waited += seconds;
            if (waited < delay)
                return;
            seconds = waited - delay;
        }
        position = Math.Clamp(position + (backwards ? -seconds : seconds), 0, Length);
        Show();
        onUpdate?.Invoke();
        if (!IsKilled && (backwards ? position <= 0 : position >= Length))
            End();
    }

    private void End()
    {
        (IsComplete, IsPlaying) = (true, false);
        onComplete?.Invoke();
        // The callback may have started it again.
        if (autoKill && IsComplete)
            Kill();
    }

    private void Show()
    {
        var round = duration > 0 ? (int)(position / duration) : 0;
        var share = duration > 0 ? (float)(position / duration - round) : 1;
        if (loops > 0 && round >= loops)
            (round, share) = (loops - 1, 1);
        if (loopType == LoopType.Yoyo && round % 2 == 1)
            share = 1 - share;
        Apply(EaseCurves.Apply(ease, share) + (loopType == LoopType.Incremental ? round : 0));
    }

    /// <summary>Sets the value at a share of the way; an ease may go beyond 0 and 1.</summary>
    protected abstract void Apply(float share);

    protected abstract void MakeRelative(bool relative);
}
