using Brenn.Basic;
using Vexa;

namespace Brenn.Vexa5;

/// <summary>
/// Vectors, colours and offsets to and from short texts such as "1,,5": a zero is left out, and so are the commas
/// behind the last number. A field that is no number reads as 0.
/// </summary>
public static class ExternBasicType
{
    // ---- To text. Halves are rounded to the even neighbour.

    public static string V3TryConvertToString(this Vector3 v, int roundDigital)
    {
        var k = MathF.Pow(10, roundDigital);
        return Join(Field(Round(v.x)), Field(Round(v.y)), Field(Round(v.z)));

        float Round(float component) => MathF.Round(component * k) / k;
    }

    /// <summary>Writes whole numbers with <paramref name="round"/>; z is left out when it rounds to 0, x and y only when they are 0.</summary>
    public static string V3TryConvertToString(this Vector3 v, bool round) =>
        Join(Field(v.x, v.x, round), Field(v.y, v.y, round), Field(v.z, MathF.Round(v.z), round));

    public static string TryConvertToString(this Vector2 v, int roundDigital) =>
        new Vector3(v.x, v.y).V3TryConvertToString(roundDigital);

    /// <summary>Writes whole numbers with <paramref name="round"/>; y is left out when it rounds to 0, x only when it is 0.</summary>
    public static string TryConvertToString(this Vector2 v, bool round) =>
        Join(Field(v.x, v.x, round), Field(v.y, MathF.Round(v.y), round));

    public static string TryConvertToString(this RectOffset v) =>
        Join(Field(v.Left), Field(v.Right), Field(v.Top), Field(v.Bottom));

    /// <summary>All four channels from 0 to 255; <paramref name="round"/> has no effect.</summary>
    public static string ColorTryConvertToString(this Color c, bool round = false) =>
        $"{Channel(c.r)},{Channel(c.g)},{Channel(c.b)},{Channel(c.a)}";

    // ---- From text

    /// <summary><paramref name="round"/> has no effect.</summary>
    public static Vector3 TryConvertToVector3(string? strV, bool round = false)
    {
        var fields = Fields(strV);
        return new(Number(fields, 0), Number(fields, 1), Number(fields, 2));
    }

    /// <summary>Takes "#RRGGBB" and "R,G,B,A" from 0 to 255; missing colours are 0. <paramref name="round"/> has no effect.</summary>
    public static Color TryConvertToColor(string? strV, bool round = false)
    {
        if (!strV.Exist())
            return Color.Black;
        if (strV[0] == '#')
            return ExternColor.hexToColor(strV);

        var fields = Fields(strV);
        return new(Integer(fields, 0) / 255f, Integer(fields, 1) / 255f, Integer(fields, 2) / 255f,
            fields.Count > 3 ? Integer(fields, 3) / 255f : 1);
    }

    public static RectOffset TryConvertToRectOffset(string? strV)
    {
        var fields = Fields(strV);
        return new(Integer(fields, 0), Integer(fields, 1), Integer(fields, 2), Integer(fields, 3));
    }

    /// <summary>A point of the unit square by its name: l, c or r, then t, c or b. The centre for any other text.</summary>
    public static Vector2 TryConvertToAnchor(string? tag) => tag switch
    {
        "lt" => new(0, 1),
        "lc" or "0" => new(0, 0.5f),
        "lb" => new(0, 0),
        "ct" => new(0.5f, 1),
        "cb" => new(0.5f, 0),
        "rt" => new(1, 1),
        "rc" or "1" => new(1, 0.5f),
        "rb" => new(1, 0),
        _ => new(0.5f, 0.5f),
    };

    // ---- Vectors

    public static Vector2 GetXVector(this Vector2 v) => new(v.x, 0);
    public static Vector2 GetYVector(this Vector2 v) => new(0, v.y);
    public static Vector2 Abs(this Vector2 v) => new(MathF.Abs(v.x), MathF.Abs(v.y));

    /// <summary>The vector after a quarter turn counter-clockwise.</summary>
    public static Vector2 GetNormalVector2(this Vector2 vec) => new(-vec.y, vec.x);

    public static Vector2 Mul(this Vector2 vec1, Vector2 vec2) => new(vec1.x * vec2.x, vec1.y * vec2.y);
    public static Vector2 Div(this Vector2 vec1, Vector2 vec2) => new(vec1.x / vec2.x, vec1.y / vec2.y);

    private static string Join(params ReadOnlySpan<string?> fields) => string.Join(',', fields).TrimEnd(',');

    private static string Field(int value) => value == 0 ? "" : $"{value}";

    private static string Field(float value) => value == 0 ? "" : TextForm.Of(value);

    private static string Field(float value, float zeroWhen, bool round) =>
        zeroWhen == 0 ? "" : TextForm.Of(round ? MathF.Round(value) + 0f : value);

    private static int Channel(float value) => (int)MathF.Round(value * 255);

    private static Seq<string> Fields(string? text) => text.Exist() ? text.Split(',') : [];

    private static float Number(Seq<string> fields, int index) => fields.GetIfExist(index, null).TryConvertToFloat(0);

    private static int Integer(Seq<string> fields, int index) => fields.GetIfExist(index, null).TryConvertToInt(0);
}
