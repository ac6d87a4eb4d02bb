namespace Vexa.Tweens;

public enum TweenKind
{
    Tweener = 0,
    Sequence = 1,

    /// <summary>A call that waits in a sequence.</summary>
    Callback = 2,
}

/// <summary>Whatever can have a place in a <see cref="Sequence"/>.</summary>
public abstract class SequenceStep
{
    private protected SequenceStep(TweenKind kind) => Kind = kind;

    public TweenKind Kind { get; }

    /// <summary>Seconds from the beginning of its sequence.</summary>
    public double At { get; internal set; }

    /// <summary>Goes to where the sequence is, counted from <see cref="At"/>; below 0 its turn has not come.</summary>
    internal abstract void Follow(double seconds, bool calls);

    /// <summary>How many steps of a kind this one is and holds.</summary>
    internal virtual int Count(TweenKind kind) => kind == Kind ? 1 : 0;
}
