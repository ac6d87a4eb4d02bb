namespace Brenn.Basic;

/// <summary>
/// The plain text of a value. Numbers keep at most 7 (float) and 15 (double) significant digits,
/// the form that stored texts and scripts expect, not the longer one that .NET gives by default.
/// </summary>
public static class TextForm
{
    public static string Of(float value) => value.ToString("G7");

    public static string Of(double value) => value.ToString("G15");

    /// <summary>The empty text for null.</summary>
    public static string Of(object? value) => value switch
    {
        float f => Of(f),
        double d => Of(d),
        _ => value?.ToString() ?? "",
    };
}
