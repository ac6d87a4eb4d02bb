using Vexa.UI;

namespace Vexa.Tweens;

/// <summary>A tween that an author sets up on a template: which value of the object goes where, and how.</summary>
public sealed class TweenAnimation : ScriptComponent
{
    public enum Kind
    {
        /// <summary>A rectangle's place from its anchor, anything else's from its parent.</summary>
        Move,
        Turn,
        Scale,
        Size,

        /// <summary>Opacity of the canvas group, else of the picture.</summary>
        Fade,
        Color,
    }

    public string Id = "";
    public Kind Value;

    /// <summary>Where it goes; scale and fade use the first number alone when the others are 0.</summary>
    public Vector3 EndValue;

    public Color EndColor = Color.White;

    /// <summary>Comes from the end value to where the template has it.</summary>
    public bool From;

    /// <summary>The end value is an offset.</summary>
    public bool Relative;

    public float Duration = 1;
    public float Delay;
    public Ease Ease = Ease.OutQuad;

    /// <summary>-1 goes on for ever.</summary>
    public int Loops = 1;

    public LoopType LoopType;
    public bool AutoPlay = true;
    public bool AutoKill = true;

    /// <summary>Null until the component has started.</summary>
    public Tween? Tween { get; private set; }

    public override void Start() => Prepare();

    public override void OnDestroy() => Tween?.Kill();

    /// <summary>Makes the tween, standing at its start unless it plays by itself; once.</summary>
    public void Prepare()
    {
        if (Tween is not null)
            return;
        Tween = Make()?.SetDelay(Delay).SetEase(Ease).SetLoops(Loops, LoopType).SetAutoKill(AutoKill);
        if (!AutoPlay)
            Tween?.Pause();
    }

    private Tween? Make()
    {
        var place = Transform;
        var rect = place as RectTransform;
        switch (Value)
        {
            case Kind.Move when rect is not null:
                return To(() => rect.AnchoredPosition, value => rect.AnchoredPosition = value, EndValue);
            case Kind.Move:
                return To(() => place.LocalPosition, value => place.LocalPosition = value, EndValue);
            case Kind.Turn:
                return To(() => place.LocalEulerAngles, value => place.LocalEulerAngles = value, EndValue);
            case Kind.Scale:
                return To(() => place.LocalScale, value => place.LocalScale = value, EndValue.y == 0 && EndValue.z == 0 ? Vector3.One * EndValue.x : EndValue);
            case Kind.Size when rect is not null:
                return To(() => rect.SizeDelta, value => rect.SizeDelta = value, EndValue);
            case Kind.Fade when GetComponent<CanvasGroup>() is { } group:
                return To(() => group.Alpha, value => group.Alpha = value, EndValue.x);
            case Kind.Fade when GetComponent<Graphic>() is { } graphic:
                return To(() => graphic.Color.a, value => graphic.Color = graphic.Color with { a = value }, EndValue.x);
            case Kind.Color when GetComponent<Graphic>() is { } graphic:
                return To(() => graphic.Color, value => graphic.Color = value, EndColor);
            default:
                EngineLog.Warning($"\"{Name}\" has nothing for its tween of kind {Value}.");
                return null;
        }
    }

    private Tween To(Func<Vector3> getter, Action<Vector3> setter, Vector3 end)
    {
        var (here, there) = (getter(), Relative ? getter() + end : end);
        if (From)
            setter(there);
        return Animate.To(getter, setter, From ? here : there, Duration, this);
    }

    private Tween To(Func<float> getter, Action<float> setter, float end)
    {
        var (here, there) = (getter(), Relative ? getter() + end : end);
        if (From)
            setter(there);
        return Animate.To(getter, setter, From ? here : there, Duration, this);
    }

    private Tween To(Func<Color> getter, Action<Color> setter, Color end)
    {
        var (here, there) = (getter(), Relative ? getter() + end : end);
        if (From)
            setter(there);
        return Animate.To(getter, setter, From ? here : there, Duration, this);
    }
}
