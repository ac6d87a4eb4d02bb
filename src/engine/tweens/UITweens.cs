/*
 * Pairs a getter and a setter for one property of a canvas component and hands them to Animate.To
 * or, for text, to a TextTween. The component is passed as the target too, so the tween ends
 * instead of writing to it once it is destroyed, and Matches finds the tween by it. Nothing is
 * stored here; settings such as ease and loops are chained onto the tweener that comes back.
 */
using Vexa.UI;

namespace Vexa.Tweens;

/// <summary>Tweens of what is on a canvas.</summary>
public static class UITweens
{
    public static Tweener TweenAnchoredPosition(this RectTransform rect, Vector2 end, float seconds) =>
        Animate.To(() => rect.AnchoredPosition, value => rect.AnchoredPosition = value, end, seconds, rect);

    public static Tweener TweenSize(this RectTransform rect, Vector2 end, float seconds) =>
        Animate.To(() => rect.SizeDelta, value => rect.SizeDelta = value, end, seconds, rect);

    public static Tweener TweenFade(this CanvasGroup group, float end, float seconds) =>
        Animate.To(() => group.Alpha, value => group.Alpha = value, end, seconds, group);

    /// <summary>
    /// Each write takes the graphic's color as it is then and replaces the alpha alone, so red,
    /// green and blue can change by other means during the fade.
    /// </summary>
    public static Tweener TweenFade(this Graphic graphic, float end, float seconds) =>
        Animate.To(() => graphic.Color.a, value => graphic.Color = graphic.Color with { a = value }, end, seconds, graphic);

    /// <summary>
    /// Writes the whole color, alpha included; when a TweenFade runs on the same graphic, the one
    /// that moves later in a frame decides the alpha.
    /// </summary>
    public static Tweener TweenColor(this Graphic graphic, Color end, float seconds) =>
        Animate.To(() => graphic.Color, value => graphic.Color = value, end, seconds, graphic);

    public static Tweener TweenFill(this Image image, float end, float seconds) =>
        Animate.To(() => image.FillAmount, value => image.FillAmount = value, end, seconds, image);

    public static Tweener TweenText(this Text text, string end, float seconds, bool richText = true, ScrambleMode scramble = ScrambleMode.None) =>
        new TextTween(() => text.Content, value => text.Content = value, end, seconds, scramble, text, richText);

    public static Tweener TweenValue(this Slider slider, float end, float seconds) =>
        Animate.To(() => slider.Value, value => slider.Value = value, end, seconds, slider);

    /// <summary>Scrolls to a normalized position.</summary>
    public static Tweener TweenScroll(this ScrollRect scroll, Vector2 end, float seconds) =>
        Animate.To(() => scroll.NormalizedPosition, value => scroll.NormalizedPosition = value, end, seconds, scroll);

    /// <summary>The size that it asks its layout group for.</summary>
    public static Tweener TweenPreferredSize(this LayoutElement element, Vector2 end, float seconds) => Animate.To(
        () => new Vector3(element.PreferredWidth, element.PreferredHeight),
        value => (element.PreferredWidth, element.PreferredHeight) = (value.x, value.y), end, seconds, element);
}
