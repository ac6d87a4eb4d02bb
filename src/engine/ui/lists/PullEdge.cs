namespace Vexa.UI;

public enum PullState
{
    Idle,

    /// <summary>Pulled beyond the end, but not far enough yet.</summary>
    Pulling,

    /// <summary>Letting go will load.</summary>
    Ready,

    /// <summary>Held open until <see cref="PullEdge.Finish"/>.</summary>
    Loading,
}

/// <summary>An end of a long list that asks for entries when it is pulled and let go. It does so only while someone listens.</summary>
[Setting]
public sealed class PullEdge
{
    public bool Enabled = true;

    /// <summary>How far it has to be pulled, and how far it stays open while it loads.</summary>
    public float Distance = 100;

    /// <summary>Shown in the gap; a child of the viewport.</summary>
    public RectTransform? Indicator;

    /// <summary>The time to load; the listener calls <see cref="Finish"/> when that is over, also when it failed.</summary>
    public event Action? Pulled;

    public event Action<PullState>? StateChanged;

    [field: Transient]
    public PullState State
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            Guard.Run(this, value, static (edge, state) => edge.StateChanged?.Invoke(state), nameof(StateChanged));
        }
    }

    internal float HeldOpen => State == PullState.Loading ? Distance : 0;

    public void Finish()
    {
        if (State == PullState.Loading)
            State = PullState.Idle;
    }

    internal void Follow(double pull)
    {
        if (State != PullState.Loading)
            State = !Enabled || Pulled is null || pull <= 0 ? PullState.Idle : pull < Distance ? PullState.Pulling : PullState.Ready;
    }

    internal void Release()
    {
        if (State != PullState.Ready)
            return;
        State = PullState.Loading;
        if (!Guard.Run(this, static edge => edge.Pulled?.Invoke(), nameof(Pulled)))
            Finish();
    }
}
