namespace Vexa.Tweens;

/// <summary>
/// A value on its way to another. It starts from the value at its creation; in a sequence, from the value that it finds
/// when its turn comes.
/// </summary>
public abstract class Tweener : Tween
{
    private protected Tweener(EngineObject? target, float duration)
        : base(TweenKind.Tweener, target, duration)
    {
    }

    /// <summary>The end value is an offset from the start value.</summary>
    public bool IsRelative
    {
        get;
        internal set
        {
            field = value;
            ShowWhereFrom();
        }
    }

    /// <summary>It goes from the end value to the start value.</summary>
    public bool IsFrom
    {
        get;
        internal set
        {
            field = value;
            ShowWhereFrom();
        }
    }

    /// <summary>Takes the value that is there now for the start.</summary>
    private protected abstract void ReadStart();

    /// <summary>Sets the value at a share of the way; an ease may go beyond 0 and 1.</summary>
    private protected abstract void Apply(float share);

    private protected sealed override void Show(double share, bool calls)
    {
        var way = Eased(share) + (Parameters.LoopType == LoopType.Incremental ? Round : 0);
        Apply(IsFrom ? 1 - way : way);
    }

    private protected sealed override void TakeTurn()
    {
        if (!IsFrom)
            ReadStart();
    }

    private void ShowWhereFrom()
    {
        if (IsFrom && Lives())
            Apply(1);
    }
}

/// <summary>A tweener of a value that is read and written through two functions.</summary>
public abstract class Tweener<T>(Func<T> getter, Action<T> setter, T end, float seconds, EngineObject? target) : Tweener(target, seconds)
{
    public T Start { get; set; } = getter();

    /// <summary>May be changed on the way.</summary>
    public T End { get; set; } = end;

    private protected T Value
    {
        get => getter();
        set => setter(value);
    }

    private protected override void ReadStart() => Start = Value;
}
