/*
 * Wraps the platform's math functions for float callers and adds helpers for angles, clamping and
 * stepwise movement. The trigonometric functions take and give degrees, converting through
 * AngleDegToRad and AngleRadToDeg; only the members with Rad in their names deal in radians.
 * Nothing here keeps state, so calls can come in any order. GVector2 and GVector3 build their
 * lengths and division checks on it.
 */
using System.Numerics;

namespace Brenn.Basic;

/// <summary>Float math with angles in degrees. Functions are worked out in double precision.</summary>
public static class GMath
{
    /// <summary>What is smaller counts as zero.</summary>
    public const float EPS = 1e-5f;

    public const float E = MathF.E;
    public const float Log10E = 0.434294492f;
    public const float Log2E = 1.44269502f;
    public const float Pi = MathF.PI;
    public const float PiDev2 = Pi / 2;
    public const float PiDev4 = Pi / 4;
    public const float PiMul2 = Pi * 2;
    public const float PiMul4 = Pi * 4;

    // ---- Angles

    public static float AngleDegToRad(float degree) => degree * Pi / 180;

    public static float AngleRadToDeg(float radian) => radian * 180 / Pi;

    /// <summary>The same direction between -π and π.</summary>
    public static float AngleRadWrap(float radian) => Wrap(radian, PiMul2);

    /// <summary>The same direction between -180 and 180 degrees.</summary>
    public static float AngleDegWrap(float radian) => Wrap(radian, 360);

    /// <inheritdoc cref="AngleDegWrap"/>
    public static float GetFixedAngle(float angle) => AngleDegWrap(angle);

    /// <summary>
    /// The remainder keeps the sign of the angle and is shorter than one turn, so a single
    /// correction is enough: 350 becomes -10 and -190 becomes 170. Exactly half a turn keeps its
    /// sign, so 180 and -180 both occur.
    /// </summary>
    private static float Wrap(float angle, float turn)
    {
        var rest = angle % turn;
        return rest > turn / 2 ? rest - turn : rest < -turn / 2 ? rest + turn : rest;
    }

    /// <summary>One step towards an angle, the shorter way round.</summary>
    public static float GetNearAngle(float start, float end, float speed)
    {
        // Moves one angle by a turn so that plain subtraction gives the shorter way. From 350 to
        // 10 the start becomes -10, and a step of 5 answers -5. One shift is all there is, so the
        // two angles should lie within a turn of each other.
        if (end - start > 180)
            end -= 360;
        else if (start - end > 180)
            start -= 360;
        // The end may have been shifted above: from 1 to 359 with a step of 5 the answer is -1,
        // the same direction.
        if (Abs(start - end) < speed)
            return end;
        return GetFixedAngle(end < start ? start - speed : start + speed);
    }

    /// <summary>The direction of (x, y), from 0 up to 360 degrees.</summary>
    public static float Atan(float x, float y)
    {
        // The axes are settled first, which also keeps the division below away from zero. A vector
        // with both parts below EPS gets 0.
        if (Abs(x) < EPS)
            return Abs(y) < EPS ? 0 : y > 0 ? 90 : 270;
        if (Abs(y) < EPS)
            return x > 0 ? 0 : 180;
        // The angle to the x axis within one quadrant, which the signs then put in place: (-1, 1)
        // gives 180 - 45 = 135.
        var angle = ATan(Abs(y) / Abs(x));
        return (x > 0, y > 0) switch
        {
            (true, true) => angle,
            (true, false) => 360 - angle,
            (false, true) => 180 - angle,
            (false, false) => 180 + angle,
        };
    }

    /// <summary>
    /// System is spelled out because within Brenn.Basic a bare Math means the namespace
    /// Brenn.Basic.Math.
    /// </summary>
    public static float ATan(float v) => AngleRadToDeg((float)System.Math.Atan(v));
    /// <summary>
    /// Outside -1 to 1 the result is NaN, as it is for ASin, so clamp a cosine that rounding may
    /// have pushed past 1.
    /// </summary>
    public static float Acos(float v) => AngleRadToDeg((float)System.Math.Acos(v));
    public static float ASin(float v) => AngleRadToDeg((float)System.Math.Asin(v));
    public static float Tan(float degree) => (float)System.Math.Tan(AngleDegToRad(degree));
    public static float Sin(float degree) => (float)System.Math.Sin(AngleDegToRad(degree));
    public static float Cos(float degree) => (float)System.Math.Cos(AngleDegToRad(degree));

    // ---- Numbers

    public static float Abs(float v) => System.Math.Abs(v);
    /// <summary>
    /// Rounds downwards, where a plain cast would cut towards zero: -1.5 gives -2.
    /// </summary>
    public static int Floor(float v) => (int)System.Math.Floor(v);
    public static float Pow2(float v) => v * v;
    public static float Sqrt(float v) => (float)System.Math.Sqrt(v);
    public static float Pow(float v, float pow) => (float)System.Math.Pow(v, pow);

    public static float Max(float v1, float v2) => System.Math.Max(v1, v2);
    public static int Max(int v1, int v2) => System.Math.Max(v1, v2);
    public static float Min(float v1, float v2) => System.Math.Min(v1, v2);
    public static int Min(int v1, int v2) => System.Math.Min(v1, v2);

    /// <summary>
    /// A lower bound, not a rounding: -3 gives 0, but 0.7 stays 0.7. CeilToOne is the upper bound
    /// in the same way.
    /// </summary>
    public static float FloorToZero(float val) => Max(0, val);
    public static float CeilToOne(float val) => Min(1, val);

    /// <summary>
    /// The lower bound is tested first and wins if the bounds are swapped; unlike
    /// System.Math.Clamp, this doesn't throw. NaN fails both comparisons and comes back as it is.
    /// </summary>
    public static T Clamp<T>(T v, T minValue, T maxValue) where T : INumber<T> =>
        v < minValue ? minValue : v > maxValue ? maxValue : v;

    public static T Clamp01<T>(T v) where T : INumber<T> => Clamp(v, T.Zero, T.One);

    public static float Distance(float v1, float v2) => Abs(v1 - v2);

    /// <summary>Goes on beyond both ends.</summary>
    public static float Lerp(float v1, float v2, float lerp) => (v2 - v1) * lerp + v1;

    /// <summary>One step towards a value, not past it.</summary>
    public static float Tend(float start, float end, float speed)
    {
        // Answers the end itself, so a caller may test for arrival by equality. From 0 to 10 by 3
        // the steps are 3, 6, 9 and 10.
        if (Abs(end - start) <= Abs(speed))
            return end;
        return start < end ? Min(start + speed, end) : Max(start - speed, end);
    }

    /// <summary>The lowest bit that is set.</summary>
    public static int LowBit(int v) => v & -v;
}
