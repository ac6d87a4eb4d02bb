namespace Vexa.Tweens;

/// <summary>
/// Tweens and calls on one line of time, played and steered as one tween. Calls are made when it passes them going forward.
/// A step whose target is destroyed drops out; an endless sequence ends with the last of its tweens.
/// </summary>
public sealed class Sequence : Tween
{
    private sealed class CallbackStep(Action callback) : SequenceStep(TweenKind.Callback)
    {
        private bool isPassed;

        internal override void Follow(double seconds, bool calls)
        {
            var passes = !isPassed && seconds >= 0;
            isPassed = seconds >= 0;
            if (passes && calls)
                callback();
        }
    }

    private readonly List<SequenceStep> steps = [];
    private readonly List<Tween> tweens = [];
    private double end;
    private double lastAppended;
    private double shown = BeforeStart;

    internal Sequence(EngineObject? target)
        : base(TweenKind.Sequence, target, 0)
    {
    }

    /// <summary>In the order of their times.</summary>
    public SequenceStep[] Steps => [.. steps];

    /// <summary>Adds a tween behind all that is there.</summary>
    public Sequence Append(Tween? tween) => Insert(lastAppended = end, tween);

    /// <summary>Adds a tween that begins with the one appended last.</summary>
    public Sequence Join(Tween? tween) => Insert(lastAppended, tween);

    public Sequence Insert(double seconds, Tween? tween)
    {
        if (tween is not { IsKilled: false, Owner: null } || IsWithin(tween))
        {
            Animate.Warn("A sequence can't take a tween that is missing, killed or in a sequence already, nor itself.");
            return this;
        }
        if (tween.Parameters.Loops < 0)
        {
            Animate.Warn("An endless tween has one round in a sequence; let the sequence loop.");
            tween.Parameters.Loops = 1;
        }
        tween.Enter(this);
        tweens.Add(tween);
        return Add(tween, seconds + tween.Parameters.Delay, tween.Length);
    }

    public Sequence AppendInterval(float seconds)
    {
        Reach((lastAppended = end) + seconds);
        return this;
    }

    public Sequence AppendCallback(Action? callback) => InsertCallback(lastAppended = end, callback);

    public Sequence InsertCallback(double seconds, Action? callback) => callback is null ? this : Add(new CallbackStep(callback), seconds, 0);

    private Sequence Add(SequenceStep step, double seconds, double length)
    {
        step.At = Math.Max(seconds, 0);
        steps.Insert(steps.FindLastIndex(other => other.At <= step.At) + 1, step);
        Reach(step.At + length);
        return this;
    }

    private void Reach(double seconds) => Duration = (float)(end = Math.Max(end, seconds));

    private bool IsWithin(Tween tween) => tween == this || Owner is not null && Owner.IsWithin(tween);

    private protected override void Show(double share, bool calls)
    {
        if (Parameters.Ease != Ease.Unset || Parameters.OwnEase is not null)
            share = Eased(share);
        ShowTime(share, calls);
    }

    private protected override void LeaveRound(double share, bool calls)
    {
        var move = Moves;
        ShowTime(share, calls);
        if (move == Moves && Parameters.LoopType != LoopType.Yoyo)
            ShowTime(1 - share, calls: false);
    }

    private void ShowTime(double share, bool calls)
    {
        var time = share <= 0 ? BeforeStart : share >= 1 ? double.PositiveInfinity : share * Duration;
        var (move, goesBack) = (Moves, time < shown);
        shown = time;
        // Of several tweens of one value, the one that the time has come to last must write last.
        for (var i = 0; i < steps.Count && move == Moves; i++)
        {
            var step = steps[goesBack ? steps.Count - 1 - i : i];
            step.Follow(time - step.At, calls && !goesBack);
        }
    }

    private protected override bool IsOrphan =>
        base.IsOrphan || Parameters.Loops < 0 && tweens.Count > 0 && tweens.TrueForAll(static tween => !tween.Lives());

    internal override void Drop(bool calls)
    {
        if (IsKilled)
            return;
        base.Drop(calls);
        for (var i = 0; i < tweens.Count; i++)
            tweens[i].Drop(calls);
    }

    internal override bool Matches(object targetOrId) => base.Matches(targetOrId) || tweens.Exists(tween => tween.Matches(targetOrId));

    internal override int Count(TweenKind kind) => base.Count(kind) + steps.Sum(step => step is Tween { IsKilled: true } ? 0 : step.Count(kind));
}
