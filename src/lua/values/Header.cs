using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>What every object value of ours begins with in Lua's memory; it tells them from the values of other libraries.</summary>
internal unsafe struct Header
{
    public const int Object = 0x4C7B_90E1, Struct = 0x1D35_A6F3;

    public int Mark;

    /// <summary>An object's place in <see cref="ObjectTable"/>, or a struct's <see cref="TypeId"/>.</summary>
    public int Id;

    /// <summary>The object value's beginning, none for any other type; its mark is still to be checked.</summary>
    public static Header* At(nint state, int index) => (Header*)lua_touserdata(state, index);
}

/// <summary>Small numbers for C# types, the same in every environment.</summary>
internal static class TypeId
{
    private static readonly Dictionary<Type, int> ids = [];
    private static readonly List<Type> types = [];

    public static int Of(Type type)
    {
        lock (types)
        {
            if (!ids.TryGetValue(type, out var id))
            {
                ids[type] = id = types.Count;
                types.Add(type);
            }
            return id;
        }
    }

    public static Type TypeOf(int id)
    {
        lock (types)
            return types[id];
    }
}
