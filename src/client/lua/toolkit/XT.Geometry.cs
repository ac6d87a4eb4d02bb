using Brenn.Basic.Math;
using Vexa;

namespace XKit;

// Points and directions in the world. Angles are degrees; seen from above, x points right and z ahead.
public partial class XT
{
    /// <summary>The point at a distance from a towards b.</summary>
    public static Vector3 GetForwardDis(Vector3 a, Vector3 b, float dis) => a + (b - a).Normalized * dis;

    public static Vector3 GetForwardDis(Transform a, Transform b, float dis) => GetForwardDis(Existing(a).Position, Existing(b).Position, dis);

    public static float GetDisOfTwoTrans(Transform? a, Transform? b)
    {
        if (a && b)
            return Vector3.Distance(a.Position, b.Position);
        LogMgr.LogError("GetDisOfTwoTrans err");
        return 0;
    }

    /// <summary>How far an object would turn to face a point: positive to the right, and no further than allowed.</summary>
    public static float GetRotYByTransForward(Transform trans, Vector3 realPos, float maxRot)
    {
        var forward = Existing(trans).Forward;
        var direction = realPos - trans.Position;
        var angle = Angle(forward, direction);
        return Clamp(Vector3.Cross(forward, direction).y < 0 ? -angle : angle, -maxRot, maxRot);
    }

    /// <summary>Where the line through two points meets the ground; below the second one unless the line falls.</summary>
    public static Vector3 GetPosOnPlaneXZ(Vector3 a, Vector3 b) => (double)(a.y - b.y) < 0.001
        ? new(b.x, 0, b.z)
        : new((a.y * b.x - a.x * b.y) / (a.y - b.y), 0, (a.y * b.z - a.z * b.y) / (a.y - b.y));

    /// <summary>As <see cref="GetPosOnPlaneXZ"/>, at a height.</summary>
    public static Vector3 GetPosOnPlane(Vector3 a, Vector3 b, float height)
    {
        var below = new Vector3(b.x, height, b.z);
        if ((double)(a.y - b.y) < 0.001)
            return below;
        var start = new Vector3(a.x, height, a.z);
        return start + (below - start) * ((a.y - height) / (a.y - height - (b.y - height)));
    }

    /// <summary>The turn on the ground from one direction to another, against the clock; 360 for the same direction.</summary>
    public static float GetAngleWithVector3(Vector3 _from, Vector3 _to)
    {
        var angle = Angle(new(_from.x, _from.z), new(_to.x, _to.z));
        return _from.x * _to.z - _from.z * _to.x > 0 ? angle : 360 - angle;
    }

    private static float Angle(Vector3 a, Vector3 b)
    {
        var length = Math.Sqrt((double)a.SqrMagnitude * b.SqrMagnitude);
        return length < 1e-15 ? 0 : (float)(Math.Acos(Math.Clamp(Vector3.Dot(a, b) / length, -1, 1)) * 180 / Math.PI);
    }

    /// <summary>The angles that look along a direction.</summary>
    public static GVector3 Forward2Euler(GVector3 forward)
    {
        double x = forward.x, y = forward.y, z = forward.z;
        return new((float)(360 - Math.Atan2(y, Math.Sqrt(z * z + x * x)) * 180 / Math.PI), (float)(Math.Atan2(x, z) * 180 / Math.PI), 0);
    }

    public static GVector3 Euler2Forward(GVector3 euler)
    {
        var (pitch, yaw) = (euler.x / 180 * Math.PI, euler.y / 180 * Math.PI);
        return new((float)(Math.Cos(pitch) * Math.Sin(yaw)), (float)-Math.Sin(pitch), (float)(Math.Cos(pitch) * Math.Cos(yaw)));
    }

    /// <summary>One step of a turn the shorter way. On the way over 0 or 360 the angle may leave that range.</summary>
    public static float RotateToAngle(float fromAngle, float toAngle, float speed, float dt)
    {
        var step = speed * dt;
        if (fromAngle < toAngle)
        {
            if (toAngle - fromAngle < 180)
                return Math.Min(fromAngle + step, toAngle);
            return fromAngle - step + 360 < toAngle ? toAngle : fromAngle - step;
        }
        if (fromAngle - toAngle < 180)
            return Math.Max(fromAngle - step, toAngle);
        return fromAngle + step - 360 > toAngle ? toAngle : fromAngle + step;
    }
}
