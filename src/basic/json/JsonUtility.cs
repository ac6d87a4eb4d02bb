/*
 * Serves the typed reads of Json in two steps: Check finds the value in a map or sequence, and an
 * ObjectTo method converts it. The numeric conversions switch on the boxed type, because unboxing
 * needs the exact type and a boxed long can't be cast straight to int. A missing entry and an
 * unsuitable value raise different messages; null suits no conversion except ObjectToString with a
 * format.
 */
namespace Brenn.Basic;

/// <summary>Looks values of a <see cref="Basic.Json"/> up and converts them to the kind asked for, or fails.</summary>
public static class JsonUtility
{
    /// <summary>
    /// An entry that holds null is found and answered as null; only a missing key raises the error.
    /// </summary>
    public static object? Check(Dictionary<string, object?> map, string key) => map.TryGetValue(key, out var value)
        ? value
        : throw new JsonException($"[JsonUtility (Parse)Check] key {key} not exist ");

    public static object? Check(Seq<object?> seq, int index) => seq.TryGet(index, out var value)
        ? value
        : throw new JsonException($"[JsonUtility (Parse)Check] index {index} is out of range ");

    /// <summary>Null when the value is no node.</summary>
    public static Json? Json(Dictionary<string, object?> map, string key) => Check(map, key) as Json;
    public static bool Bool(Dictionary<string, object?> map, string key) => ObjectToBool(Check(map, key));
    public static int Int(Dictionary<string, object?> map, string key) => ObjectToInt(Check(map, key));
    public static uint Uint(Dictionary<string, object?> map, string key) => ObjectToUint(Check(map, key));
    public static long Long(Dictionary<string, object?> map, string key) => ObjectToLong(Check(map, key));
    public static float Float(Dictionary<string, object?> map, string key) => ObjectToFloat(Check(map, key));
    public static double Double(Dictionary<string, object?> map, string key) => ObjectToDouble(Check(map, key));
    public static string String(Dictionary<string, object?> map, string key, string? format = null) =>
        ObjectToString(Check(map, key), format);

    /// <summary>Null when the value is no node.</summary>
    public static Json? Json(Seq<object?> seq, int index) => Check(seq, index) as Json;
    public static bool Bool(Seq<object?> seq, int index) => ObjectToBool(Check(seq, index));
    public static int Int(Seq<object?> seq, int index) => ObjectToInt(Check(seq, index));
    public static uint Uint(Seq<object?> seq, int index) => ObjectToUint(Check(seq, index));
    public static long Long(Seq<object?> seq, int index) => ObjectToLong(Check(seq, index));
    public static float Float(Seq<object?> seq, int index) => ObjectToFloat(Check(seq, index));
    public static double Double(Seq<object?> seq, int index) => ObjectToDouble(Check(seq, index));
    public static string String(Seq<object?> seq, int index, string? format = null) =>
        ObjectToString(Check(seq, index), format);

    // Only the kinds that the reader makes convert into each other. Whole numbers wrap; reals are cut
    // towards zero and stop at the ends of the range.

    public static bool ObjectToBool(object? value) => value is bool truth ? truth : throw Mismatch("Bool", value);

    /// <summary>
    /// A long of 4294967301 keeps its low 32 bits and gives 5; 2.9 gives 2 and -2.9 gives -2.
    /// Unsigned and decimal values are refused, though a node can hold them.
    /// </summary>
    public static int ObjectToInt(object? value) => value switch
    {
        int number => number,
        long number => (int)number,
        float number => (int)number,
        double number => (int)number,
        _ => throw Mismatch("Int", value),
    };

    /// <summary>A negative number gives the bits of the signed one.</summary>
    public static uint ObjectToUint(object? value) => value switch
    {
        int number => (uint)number,
        uint number => number,
        long number => (uint)number,
        float number => RealToUint(number),
        double number => RealToUint(number),
        _ => throw Mismatch("Int", value),
    };

    /// <summary>
    /// Negative values pass through int to keep their bits: -1.0 gives -1 and then 4294967295,
    /// where a direct cast would stop at 0. The others go straight to uint, as int would cut
    /// 3000000000 to 2147483647.
    /// </summary>
    private static uint RealToUint(double value) => value < 0 ? (uint)(int)value : (uint)value;

    /// <summary>
    /// An int widens without loss; a real of 9.99 gives 9.
    /// </summary>
    public static long ObjectToLong(object? value) => value switch
    {
        long number => number,
        int number => number,
        float number => (long)number,
        double number => (long)number,
        _ => throw Mismatch("Long", value),
    };

    /// <summary>
    /// May round: a float holds 24 significant bits, so 16777217 gives 16777216.
    /// </summary>
    public static float ObjectToFloat(object? value) => value switch
    {
        float number => number,
        double number => (float)number,
        int number => number,
        long number => number,
        _ => throw Mismatch("Float", value),
    };

    /// <summary>
    /// Exact for int and float; a long beyond 2^53 may round, as 9007199254740993 does to
    /// 9007199254740992.
    /// </summary>
    public static double ObjectToDouble(object? value) => value switch
    {
        double number => number,
        float number => number,
        int number => number,
        long number => number,
        _ => throw Mismatch("Double", value),
    };

    /// <summary>The plain text of the value, or the format with the value put in for {0}.</summary>
    public static string ObjectToString(object? value, string? format = null)
    {
        // A null is put in as empty text here, so it fails only without a format. The current
        // culture applies, so a real may get a decimal comma.
        if (format.Exist())
            return string.Format(format, value);
        return value == null ? throw new JsonException("[JsonUtility (Parse)String] no value") : TextForm.Of(value);
    }

    /// <summary>
    /// Builds the exception and leaves the throw to the caller, which lets it stand in the last arm
    /// of a switch expression. For null the type in parentheses stays empty.
    /// </summary>
    private static JsonException Mismatch(string kind, object? value) => new(
        $"[JsonUtility (Parse){kind}] type of mapitem is dismatch  ,{TextForm.Of(value)} ({value?.GetType().FullName})");
}
