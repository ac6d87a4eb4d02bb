namespace Vexa.Tweens;

/// <summary>Tweens of where an object stands. <see cref="TweenSettings.SetAxes"/> keeps one to some of the axes.</summary>
public static class TransformTweens
{
    public static Tweener TweenScale(this Transform transform, Vector3 end, float seconds) =>
        Animate.To(() => transform.LocalScale, value => transform.LocalScale = value, end, seconds, transform);

    /// <summary>Moves in the world.</summary>
    public static Tweener TweenMove(this Transform transform, Vector3 end, float seconds) =>
        Animate.To(() => transform.Position, value => transform.Position = value, end, seconds, transform);

    public static Tweener TweenLocalMove(this Transform transform, Vector3 end, float seconds) =>
        Animate.To(() => transform.LocalPosition, value => transform.LocalPosition = value, end, seconds, transform);

    /// <summary>Moves through points of the world; with its own place as the last one, it goes round.</summary>
    public static Tweener TweenPath(
        this Transform transform, Vector3[] points, float seconds, PathShape shape = PathShape.Straight, PathFacing facing = PathFacing.None) =>
        new PathTween(transform, local: false, points, seconds, shape, facing);

    public static Tweener TweenLocalPath(
        this Transform transform, Vector3[] points, float seconds, PathShape shape = PathShape.Straight, PathFacing facing = PathFacing.None) =>
        new PathTween(transform, local: true, points, seconds, shape, facing);

    /// <summary>Turns by Euler angles, seen from the parent.</summary>
    public static Tweener TweenRotate(this Transform transform, Vector3 end, float seconds, TurnMode mode = TurnMode.Whole) =>
        new TurnTween(transform, end, seconds, mode);

    public static Tweener TweenPunchScale(this Transform transform, Vector3 punch, float seconds, int swings = 10, float elasticity = 1) =>
        new PunchTween(() => transform.LocalScale, value => transform.LocalScale = value, punch, seconds, swings, elasticity, transform);

    /// <summary>Shakes to and fro along an offset.</summary>
    public static Tweener TweenPunchMove(this Transform transform, Vector3 punch, float seconds, int swings = 10, float elasticity = 1) =>
        new PunchTween(() => transform.LocalPosition, value => transform.LocalPosition = value, punch, seconds, swings, elasticity, transform);
}
