namespace LuaBinding;

/// <summary>The names of one C# type as one environment uses them: those of its objects, or those of the type itself.</summary>
internal sealed class Scope(TypeMembers members, bool isStatic)
{
    public readonly NameTable Readers = new(), Writers = new();

    public TypeMembers Members => members;

    public bool IsStatic => isStatic;
}

/// <summary>
/// Members by the address of their name's Lua string. Lua keeps one copy of each short string, so the address is
/// enough while the string is held.
/// </summary>
internal sealed class NameTable
{
    /// <param name="Name">The address.</param>
    /// <param name="Call">Reads or writes the member.</param>
    /// <param name="Function">The reference of a method's Lua function.</param>
    internal readonly record struct Entry(nint Name, Invoker? Call, int Function);

    private Entry[] entries = new Entry[16];
    private int count;

    public ref readonly Entry Find(nint name)
    {
        var all = entries;
        var place = Place(name, all.Length);
        while (all[place].Name != name && all[place].Name != 0)
            place = (place + 1) & (all.Length - 1);
        return ref all[place];
    }

    public void Add(Entry entry)
    {
        if (++count * 2 > entries.Length)
        {
            var old = entries;
            entries = new Entry[old.Length * 2];
            foreach (var kept in old)
            {
                if (kept.Name != 0)
                    Put(kept);
            }
        }
        Put(entry);
    }

    private void Put(Entry entry)
    {
        var place = Place(entry.Name, entries.Length);
        while (entries[place].Name != 0)
            place = (place + 1) & (entries.Length - 1);
        entries[place] = entry;
    }

    private static int Place(nint name, int size) => (int)((name >> 4) ^ (name >> 12)) & (size - 1);
}
