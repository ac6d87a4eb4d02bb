namespace Vexa.Tweens;

/// <summary>Base of the tweens that an author sets up on a template: how one runs, whatever it moves.</summary>
public abstract class TweenPlayer : ScriptComponent
{
    public string Id = "";

    /// <summary>Comes from the end value to where the template has it.</summary>
    public bool From;

    /// <summary>The end value is an offset.</summary>
    public bool Relative;

    public float Duration = 1;
    public float Delay;
    public Ease Ease = Ease.OutQuad;

    /// <summary>In place of the ease.</summary>
    public AnimationCurve? Curve;

    /// <summary>-1 goes on for ever.</summary>
    public int Loops = 1;

    public LoopType LoopType;
    public TweenAxes Axes = TweenAxes.All;
    public TweenPhase Phase;
    public bool Unscaled;
    public bool AutoPlay = true;
    public bool AutoKill = true;

    /// <summary>Null until the component has started.</summary>
    public Tween? Tween { get; private set; }

    public override void Start() => Prepare();

    public override void OnDestroy() => Tween?.Kill();

    /// <summary>Makes the tween, standing at its start unless it plays by itself; once.</summary>
    public void Prepare()
    {
        if (Tween is not null || Make() is not { } tween)
            return;
        Tween = tween.SetTarget(this).SetId(Id.Length > 0 ? Id : null).SetRelative(Relative).SetDelay(Delay).SetEase(Ease)
            .SetLoops(Loops, LoopType).SetAxes(Axes).SetPhase(Phase).SetUnscaled(Unscaled).SetAutoKill(AutoKill);
        if (Curve is not null)
            tween.SetEase(Eases.Curve(Curve));
        if (From)
            tween.From();
        if (AutoPlay)
            tween.Play();
        else
            tween.Pause();
    }

    /// <summary>Null when the object has nothing to move.</summary>
    private protected abstract Tweener? Make();
}
