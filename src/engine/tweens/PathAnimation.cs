namespace Vexa.Tweens;

/// <summary>A template's object on its way through points, which are seen from its parent.</summary>
public sealed class PathAnimation : TweenPlayer
{
    public List<Vector3> Points = [];
    public PathShape Shape;
    public PathFacing Facing;

    private protected override Tweener Make() => Transform.TweenLocalPath([.. Points], Duration, Shape, Facing);
}
