using System.Reflection;

namespace Orlith;

/// <summary>
/// Base of the constant classes: the codes that messages and tables carry as plain numbers or texts, looked up
/// by name, value or position. Positions and arrays follow the order of declaration.
/// </summary>
public abstract class CommonEnum<T> where T : CommonEnum<T>
{
    public static KeyValuePair<string, object>[] Enums() =>
        Array.ConvertAll(Constants(), constant => KeyValuePair.Create(constant.Name, ValueOf(constant)));

    public static string[] EnumNames() => Array.ConvertAll(Constants(), constant => constant.Name);

    public static string EnumName(object value, string fallback) =>
        Array.Find(Constants(), constant => value.Equals(ValueOf(constant)))?.Name ?? fallback;

    public static int IndexOfName(string name) => Array.FindIndex(Constants(), constant => constant.Name == name);

    public static V[] EnumValues<V>() => Array.ConvertAll(Constants(), constant => (V)ValueOf(constant));

    public static V EnumValue<V>(string name, V fallback) =>
        Array.Find(Constants(), constant => constant.Name == name) is { } constant ? (V)ValueOf(constant) : fallback;

    public static int IndexOfValue(object value) =>
        Array.FindIndex(Constants(), constant => value.Equals(ValueOf(constant)));

    public static string?[] EnumNotes() => Array.ConvertAll(Constants(), NoteOf);

    /// <summary>The note of the first constant of that value that has one, or an empty text.</summary>
    public static string EnumNote(object value) =>
        Constants().Where(constant => value.Equals(ValueOf(constant))).Select(NoteOf).FirstOrDefault(note => note != null) ?? "";

    private static FieldInfo[] Constants() => typeof(T).GetFields(BindingFlags.Public | BindingFlags.Static);

    private static object ValueOf(FieldInfo constant) => constant.GetValue(null)!;

    private static string? NoteOf(FieldInfo constant) => constant.GetCustomAttribute<CommonEnumNoteAttribute>()?.Note;
}

/// <summary>A short explanation of one constant, for lists that people read.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class CommonEnumNoteAttribute(string note) : Attribute
{
    public string Note { get; } = note;
}
