namespace Vexa.Tweens;

/// <summary>What the angles of a turn mean.</summary>
public enum TurnMode
{
    /// <summary>Each angle goes from its value between 0 and 360 to the number given; 720 is two whole turns.</summary>
    Whole = 0,

    /// <summary>To the angles given, by half a turn at most.</summary>
    Shortest = 1,

    /// <summary>By the angles given, about the world's axes.</summary>
    AboutWorldAxes = 2,

    /// <summary>By the angles given, about the axes that the object had at the start.</summary>
    AboutOwnAxes = 3,
}

internal sealed class TurnTween(Transform transform, Vector3 angles, float seconds, TurnMode mode)
    : Vector3Tween(() => transform.LocalEulerAngles, value => transform.LocalEulerAngles = value, angles, seconds, transform)
{
    private readonly Transform place = transform;

    private protected override Vector3 ValueAt(float share)
    {
        if (mode != TurnMode.Shortest || IsRelative)
            return base.ValueAt(share);
        var way = End - Start;
        return Start + new Vector3(MathF.IEEERemainder(way.x, 360), MathF.IEEERemainder(way.y, 360), MathF.IEEERemainder(way.z, 360)) * share;
    }

    private protected override void Apply(float share)
    {
        if (mode == TurnMode.AboutOwnAxes)
        {
            place.LocalRotation = Quaternion.Euler(Start) * Quaternion.Euler(End * share);
        }
        else if (mode == TurnMode.AboutWorldAxes)
        {
            var parent = place.Parent?.Rotation ?? Quaternion.Identity;
            place.Rotation = Quaternion.Euler(End * share) * parent * Quaternion.Euler(Start);
        }
        else
        {
            base.Apply(share);
        }
    }
}
