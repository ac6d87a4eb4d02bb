namespace Vexa;

/// <summary>
/// A component that can be switched off and takes part in its object's life. Steps come in this order: <see cref="Awake"/>
/// once, <see cref="OnEnable"/> at each activation, <see cref="Start"/> once before the first <see cref="Update"/>,
/// <see cref="OnDisable"/>, <see cref="OnDestroy"/>. On an active object the first two run inside the call that adds the
/// component. A step that fails is logged and ends alone.
/// </summary>
public abstract class Behaviour : Component
{
    [Setting] private bool enabled = true;
    private bool awoken;
    private bool running;
    private bool ending;
    private StepList steps;

    /// <summary>The component's own switch.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            MustExist();
            enabled = value;
            Sync();
        }
    }

    /// <summary>No per-frame step comes before <see cref="Start"/> has run.</summary>
    internal bool AwaitsStart { get; set; }

    public bool IsActiveAndEnabled => running && !IsDestroyed;

    public virtual void Awake()
    {
    }

    public virtual void OnEnable()
    {
    }

    public virtual void Start()
    {
    }

    public virtual void Update()
    {
    }

    /// <summary>Runs after every component's <see cref="Update"/>, the routines and the tweens of the frame.</summary>
    public virtual void LateUpdate()
    {
    }

    public virtual void OnDisable()
    {
    }

    public virtual void OnDestroy()
    {
    }

    /// <summary>Brings the steps that have run in line with the object's state.</summary>
    internal void Sync()
    {
        if (ending || Owner is null)
            return;
        if (Owner.ActiveInHierarchy && !awoken)
        {
            awoken = true;
            steps = StepList.Of(GetType());
            Guard.Run(this, static c => c.Awake(), nameof(Awake));
            if (IsDestroyed)
                return;
        }
        var shouldRun = awoken && enabled && Owner.ActiveInHierarchy;
        if (shouldRun == running)
            return;
        running = shouldRun;
        MarkOwner(Change.Order | Change.Layout);
        if (shouldRun)
        {
            FrameSteps.Add(this, ref steps);
            Guard.Run(this, static c => c.OnEnable(), nameof(OnEnable));
        }
        else
        {
            FrameSteps.Remove(this, steps);
            Guard.Run(this, static c => c.OnDisable(), nameof(OnDisable));
        }
    }

    /// <summary>The last steps of a component whose object is going; the component still exists in them.</summary>
    internal void End()
    {
        if (running)
        {
            running = false;
            MarkOwner(Change.Order | Change.Layout);
            FrameSteps.Remove(this, steps);
            Guard.Run(this, static c => c.OnDisable(), nameof(OnDisable));
        }
        if (awoken)
            Guard.Run(this, static c => c.OnDestroy(), nameof(OnDestroy));
        if (this is ScriptComponent script)
            Routines.StopAllOf(script);
    }

    internal override void DestroyNow()
    {
        if (IsDestroyed || ending)
            return;
        ending = true;
        End();
        base.DestroyNow();
    }
}
