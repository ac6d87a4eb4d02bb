namespace Vexa.Tweens;

/// <summary>Tweens of where an object stands.</summary>
public static class TransformTweens
{
    public static Tween TweenScale(this Transform transform, Vector3 end, float seconds) =>
        Animate.To(() => transform.LocalScale, value => transform.LocalScale = value, end, seconds, transform);

    /// <summary>Moves in the world.</summary>
    public static Tween TweenMove(this Transform transform, Vector3 end, float seconds) =>
        Animate.To(() => transform.Position, value => transform.Position = value, end, seconds, transform);

    public static Tween TweenLocalMove(this Transform transform, Vector3 end, float seconds) =>
        Animate.To(() => transform.LocalPosition, value => transform.LocalPosition = value, end, seconds, transform);

    public static Tween TweenAnchoredPosition(this RectTransform transform, Vector2 end, float seconds) =>
        Animate.To(() => transform.AnchoredPosition, value => transform.AnchoredPosition = value, end, seconds, transform);

    /// <summary>Turns by Euler angles; 360 is a whole turn.</summary>
    public static Tween TweenRotate(this Transform transform, Vector3 end, float seconds) =>
        Animate.To(() => transform.LocalEulerAngles, value => transform.LocalEulerAngles = value, end, seconds, transform);

    public static Tween TweenPunchScale(this Transform transform, Vector3 punch, float seconds, int swings = 10, float elasticity = 1) =>
        new PunchTween(() => transform.LocalScale, value => transform.LocalScale = value, punch, seconds, swings, elasticity, transform);
}
