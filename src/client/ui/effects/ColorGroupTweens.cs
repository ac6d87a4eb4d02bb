using Vexa;
using Vexa.Tweens;

/// <summary>Tweens of a colour group.</summary>
public static class ColorGroupTweens
{
    /// <summary>Takes the group's colour to another one; its switches stay as they are.</summary>
    public static Tween TweenColor(this ColorGroup group, Color end, float seconds) =>
        Animate.To(() => group.color, value => group.color = value, end, seconds, group);
}
