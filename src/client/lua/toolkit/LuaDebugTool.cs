/*
 * Turns an object into a table of named entries, one level deep, so that a debugger can list it
 * and then open an entry by its key. SearchDataInfo chooses the source by type: dictionary pairs,
 * list items or public instance members. Collect then gives each pair its display line. Nothing is
 * kept between lookups, so each one reads the object afresh and, for plain objects, runs its
 * property getters again.
 */
using System.Collections;
using System.Reflection;

/// <summary>How a debugger shows an object.</summary>
public enum LuaIdeDebugInsTypeEnum
{
    KeyValue = 0,
    List = 1,
    None = 2,
}

/// <summary>One line of a debugger's view.</summary>
public class LuaValueInfo
{
    public string? name;
    public string? valueType;
    public string? valueStr;
    /// <summary>
    /// True for null as well, since there is nothing in it to open.
    /// </summary>
    public bool isValue;
}

/// <summary>A value with the line that shows it.</summary>
public class SearchValueInfo
{
    public object? value;
    public string? key;
    public LuaValueInfo? luaValueInfo;
}

/// <summary>Lets a debugger that runs in the scripts look into the client's objects.</summary>
public static class LuaDebugTool
{
    private const BindingFlags Shown = BindingFlags.Public | BindingFlags.Instance;

    /// <summary>Whether a value of the type is shown as it is, with nothing to open.</summary>
    public static bool checkIsValue(Type valueType) => valueType.IsPrimitive || valueType.IsEnum || valueType == typeof(string);

    /// <summary>
    /// Builds the whole view to pick one entry; null means either that the key is absent or that
    /// its value is null.
    /// </summary>
    public static object? getValue(object obj, string key) => SearchDataInfo(obj).GetValueOrDefault(key)?.value;

    public static List<LuaValueInfo> convertLuaValueInfos(Dictionary<string, SearchValueInfo> values) => [.. values.Values.Select(static found => found.luaValueInfo!)];

    public static List<LuaValueInfo> getUserDataInfo(object obj) => convertLuaValueInfos(SearchDataInfo(obj));

    /// <summary>
    /// Tests the non-generic interfaces, so arrays count as lists, while a type with only the
    /// generic ones is shown by its members.
    /// </summary>
    public static LuaIdeDebugInsTypeEnum getInsType(Type type) =>
        typeof(IDictionary).IsAssignableFrom(type) ? LuaIdeDebugInsTypeEnum.KeyValue
        : typeof(IList).IsAssignableFrom(type) ? LuaIdeDebugInsTypeEnum.List
        : LuaIdeDebugInsTypeEnum.None;

    /// <summary>The entries of a collection, or the public fields and properties of anything else.</summary>
    public static Dictionary<string, SearchValueInfo> SearchDataInfo(object obj) => getInsType(obj.GetType()) switch
    {
        LuaIdeDebugInsTypeEnum.KeyValue => getDictionaryValues(obj),
        LuaIdeDebugInsTypeEnum.List => getListValues(obj),
        _ => Collect(Members(obj)),
    };

    /// <summary>
    /// Keys are positions from 0 as text: the third item is found under "2".
    /// </summary>
    public static Dictionary<string, SearchValueInfo> getListValues(object obj) =>
        Collect(((IList)obj).Cast<object?>().Select(static (item, index) => (index.ToString(), item)));

    public static Dictionary<string, SearchValueInfo> getDictionaryValues(object obj) =>
        Collect(((IDictionary)obj).Keys.Cast<object>().Select(key => (key.ToString()!, ((IDictionary)obj)[key])));

    private static IEnumerable<(string, object?)> Members(object obj)
    {
        foreach (var field in obj.GetType().GetFields(Shown))
            yield return (field.Name, field.GetValue(obj));
        foreach (var property in obj.GetType().GetProperties(Shown))
        {
            // An indexer can't be read without arguments, so it is left out.
            if (property.GetMethod is { IsPublic: true } && property.GetIndexParameters().Length == 0)
                yield return (property.Name, Read(property, obj));
        }
    }

    private static object? Read(PropertyInfo property, object obj)
    {
        try
        {
            return property.GetValue(obj);
        }
        catch (TargetInvocationException e)
        {
            // A getter that throws shows its message as a string value, and the other members
            // still appear.
            return e.InnerException!.Message;
        }
    }

    private static Dictionary<string, SearchValueInfo> Collect(IEnumerable<(string Key, object? Value)> values)
    {
        var found = new Dictionary<string, SearchValueInfo>();
        foreach (var (key, value) in values)
        {
            var type = value?.GetType() ?? typeof(object);
            var line = new LuaValueInfo { name = key, valueType = type.Name, valueStr = value?.ToString() ?? "nil", isValue = value is null || checkIsValue(type) };
            // Assigning instead of adding lets a repeated key replace the earlier entry:
            // dictionary keys 1 and "1" both become "1", and the later one stays.
            found[key] = new SearchValueInfo { value = value, key = key, luaValueInfo = line };
        }
        return found;
    }
}
