namespace Vexa.Tweens;

/// <summary>
/// Something that takes time: a <see cref="Tweener"/> or a <see cref="Sequence"/>. It moves for the first time in the next
/// update, and is killed when it has completed unless told otherwise. A tween whose target is destroyed ends without a word.
/// </summary>
public abstract class Tween : SequenceStep, IWait
{
    private protected const double BeforeStart = -1;

    /// <summary>A longer jump leaves out the rounds before these.</summary>
    private const int MostRoundsAtOnce = 100;

    /// <summary>Seconds along all rounds.</summary>
    private double position;
    private double followed = BeforeStart;
    private float waited;
    private bool hasStarted;
    private bool hasHadTurn;
    private bool isCompleting;

    private protected Tween(TweenKind kind, EngineObject? target, float duration)
        : base(kind)
    {
        (Target, Duration) = (target, duration > 0 ? duration : 0);
        IsPlaying = Animate.Add(this);
    }

    /// <summary>Seconds of one round.</summary>
    public float Duration { get; private protected set; }

    /// <summary>Seconds along all rounds, without the delay.</summary>
    public float Elapsed => (float)position;

    /// <summary>The round that it is in, from 0.</summary>
    public long Round { get; private set; }

    public string? Id => Parameters.Id;
    public EngineObject? Target { get; internal set; }
    public bool IsPlaying { get; private set; }
    public bool IsBackwards { get; private set; }

    /// <summary>It has come to the end that it was going to; backwards, that is its start.</summary>
    public bool IsComplete { get; private set; }

    public bool IsKilled { get; private set; }
    bool IWait.IsDone => IsComplete || IsKilled;

    internal TweenParameters Parameters { get; set; } = new();
    internal Action? Started, Updated, Looped, Completed, Killed;

    /// <summary>The sequence that moves it.</summary>
    internal Sequence? Owner { get; private set; }

    internal double Length => Parameters.Loops < 0 ? double.PositiveInfinity : (double)Duration * Parameters.Loops;

    /// <summary>Changes with every move, so that one can tell that a callback has taken the tween elsewhere meanwhile.</summary>
    private protected int Moves { get; private set; }

    /// <summary>Goes on in its direction, unless it is complete.</summary>
    public Tween Play()
    {
        if (Obeys())
            IsPlaying = !IsComplete;
        return this;
    }

    public Tween Pause()
    {
        IsPlaying = false;
        return this;
    }

    /// <summary>Jumps to a time along all rounds, without any callback; from 0 the delay is waited for again.</summary>
    public void Goto(float seconds)
    {
        if (!Obeys())
            return;
        (waited, IsComplete) = (seconds > 0 ? Parameters.Delay : 0, false);
        MoveTo(seconds > 0 ? seconds : BeforeStart, calls: false);
    }

    /// <summary>Jumps to the end at once, with the callbacks on the way. An endless one ends with the round that it is in.</summary>
    public void Complete()
    {
        if (isCompleting || IsComplete && !IsBackwards || !Obeys())
            return;
        (waited, IsBackwards, isCompleting) = (Parameters.Delay, false, true);
        bool arrived;
        try
        {
            arrived = MoveTo(Parameters.Loops < 0 ? (Round + 1.0) * Duration : Length, calls: true);
        }
        finally
        {
            isCompleting = false;
        }
        if (arrived)
            End();
    }

    public void Kill(bool complete = false)
    {
        if (complete && isCompleting)
            return;
        if (complete)
            Complete();
        Drop(calls: true);
    }

    internal void Head(bool backwards)
    {
        if (Obeys())
            (IsBackwards, IsComplete) = (backwards, false);
    }

    internal virtual void Drop(bool calls)
    {
        if (IsKilled)
            return;
        (IsKilled, IsPlaying) = (true, false);
        Moves++;
        if (calls)
            Killed?.Invoke();
    }

    /// <summary>Whether it is of an id, a target, or any component of a scene object.</summary>
    internal virtual bool Matches(object targetOrId) => targetOrId is EngineObject
        ? ReferenceEquals(Target, targetOrId) || ReferenceEquals((Target as Component)?.Owner, targetOrId)
        : Id is not null && Id == targetOrId.ToString();

    /// <summary>False once it is killed, which it is when it finds its target destroyed.</summary>
    internal bool Lives()
    {
        if (!IsKilled && IsOrphan)
        {
            if (Animate.Logging == TweenLogging.Verbose)
                EngineLog.Log($"A tween{(Id is null ? "" : $" \"{Id}\"")} ends, since what it moves is destroyed.");
            Drop(calls: false);
        }
        return !IsKilled;
    }

    private protected virtual bool IsOrphan => Target is { IsDestroyed: true };

    private bool Obeys()
    {
        if (Owner is not null)
            Animate.Warn("A tween in a sequence goes with the sequence; control that.");
        return Owner is null && Lives();
    }

    internal void Update(float seconds)
    {
        if (!IsPlaying || !Lives())
            return;
        seconds *= Parameters.TimeScale;
        if (waited < Parameters.Delay && !IsBackwards)
        {
            waited += seconds;
            if (waited < Parameters.Delay)
                return;
            seconds = waited - Parameters.Delay;
        }
        var to = position + (IsBackwards ? -seconds : seconds);
        if (IsBackwards && to <= 0)
            (to, waited) = (BeforeStart, 0);
        if (MoveTo(to, calls: true) && (IsBackwards ? to <= 0 : to >= Length))
            End();
    }

    private void End()
    {
        (IsComplete, IsPlaying) = (true, false);
        Completed?.Invoke();
        // The callback may have started it again.
        if (Parameters.AutoKill && IsComplete)
            Kill();
    }

    internal void Enter(Sequence sequence) => (Owner, IsPlaying) = (sequence, false);

    internal override void Follow(double seconds, bool calls)
    {
        var to = seconds < 0 ? BeforeStart : Math.Min(seconds, Length);
        if (to == followed || !Lives())
            return;
        if (!hasHadTurn)
            TakeTurn();
        (followed, hasHadTurn, IsComplete) = (to, true, to >= Length);
        if (MoveTo(to, calls) && IsComplete && calls)
            Completed?.Invoke();
    }

    /// <summary>False when a callback has killed the tween, destroyed its target or sent it elsewhere.</summary>
    private bool MoveTo(double to, bool calls)
    {
        var move = ++Moves;
        var starts = !hasStarted && to >= 0;
        hasStarted = to >= 0;
        if (starts && !Call(Started))
            return false;

        position = Math.Clamp(to, 0, Length);
        var rounds = Duration > 0 ? position / Duration : to < 0 ? 0 : Math.Max(Parameters.Loops, 1);
        var last = Math.Max((long)Math.Ceiling(rounds) - 1, 0);
        Round = Math.Clamp(Round, last - MostRoundsAtOnce, last + MostRoundsAtOnce);
        while (Round != last)
        {
            var step = Math.Sign(last - Round);
            LeaveRound(Directed(step > 0 ? 1 : 0), calls);
            if (move != Moves)
                return false;
            Round += step;
            if (!Call(Looped))
                return false;
        }
        Show(Directed(rounds - last), calls);
        return move == Moves && Call(Updated);

        bool Call(Action? callback)
        {
            if (calls)
                callback?.Invoke();
            return move == Moves && Target is not { IsDestroyed: true };
        }
    }

    private double Directed(double share) => Parameters.LoopType == LoopType.Yoyo && Round % 2 == 1 ? 1 - share : share;

    /// <summary>The share of the way at a share of the time; an ease may go beyond 0 and 1.</summary>
    private protected float Eased(double share) => Parameters.OwnEase?.Invoke((float)share) ?? EaseCurves.Apply(Parameters.Ease, (float)share);

    /// <summary>Shows a share of the present round's time.</summary>
    private protected abstract void Show(double share, bool calls);

    /// <summary>The present round is left at its beginning (0) or its end (1).</summary>
    private protected virtual void LeaveRound(double share, bool calls)
    {
    }

    /// <summary>Its sequence has come to it for the first time.</summary>
    private protected virtual void TakeTurn()
    {
    }
}
