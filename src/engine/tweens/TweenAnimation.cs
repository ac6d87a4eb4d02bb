using Vexa.UI;

namespace Vexa.Tweens;

/// <summary>One value of a template's object on its way to another.</summary>
public sealed class TweenAnimation : TweenPlayer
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

    public Kind Value;

    /// <summary>Where it goes; scale and fade use the first number alone when the others are 0.</summary>
    public Vector3 EndValue;

    public Color EndColor = Color.White;
    public TurnMode TurnMode;

    private protected override Tweener? Make()
    {
        var rect = Transform as RectTransform;
        var tween = Value switch
        {
            Kind.Move => rect?.TweenAnchoredPosition(EndValue, Duration) ?? Transform.TweenLocalMove(EndValue, Duration),
            Kind.Turn => Transform.TweenRotate(EndValue, Duration, TurnMode),
            Kind.Scale => Transform.TweenScale(EndValue.y == 0 && EndValue.z == 0 ? Vector3.One * EndValue.x : EndValue, Duration),
            Kind.Size => rect?.TweenSize(EndValue, Duration),
            Kind.Fade => GetComponent<CanvasGroup>()?.TweenFade(EndValue.x, Duration) ?? GetComponent<Graphic>()?.TweenFade(EndValue.x, Duration),
            Kind.Color => GetComponent<Graphic>()?.TweenColor(EndColor, Duration),
            _ => null,
        };
        if (tween is null)
            Animate.Warn($"\"{Name}\" has nothing for its tween of kind {Value}.");
        return tween;
    }
}
