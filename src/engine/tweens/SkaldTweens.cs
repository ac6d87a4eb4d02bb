using Vexa.UI;

namespace Vexa.Tweens;

/// <summary>Tweens of rich texts, beyond the colour, fade and text of <see cref="UITweens"/>.</summary>
public static class SkaldTweens
{
    /// <summary>Hides the text and lets it appear character by character, evenly, each where it will stay.</summary>
    public static Tween TweenTyping(this SkaldText text, float seconds)
    {
        var count = text.CharacterCount;
        text.MaxVisibleCharacters = 0;
        // In the end there is no limit left that would cut a later, longer text.
        return Animate.To(static () => 0, share => text.MaxVisibleCharacters = share >= 1 ? int.MaxValue : (int)(count * share), 1, seconds, text)
            .SetEase(Ease.Linear);
    }

    public static Tweener TweenFontSize(this SkaldText text, float end, float seconds) =>
        Animate.To(() => text.FontSize, value => text.FontSize = value, end, seconds, text);
}
