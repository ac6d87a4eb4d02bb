using System.Text;

namespace LuaBinding;

/// <summary>
/// The C# texts of Lua strings read lately. Lua keeps one copy of each short string, so its address finds
/// the place; the bytes decide, since an address may be used again.
/// </summary>
internal sealed class TextCache
{
    private const int Size = 1024;
    private const int LongestKept = 128;

    private readonly (byte[]? Bytes, string Text)[] places = new (byte[]?, string)[Size];

    public string Read(ReadOnlySpan<byte> bytes, nint address)
    {
        if (bytes.Length > LongestKept)
            return Encoding.UTF8.GetString(bytes);
        ref var place = ref places[(address >> 4) & (Size - 1)];
        if (place.Bytes == null || !bytes.SequenceEqual(place.Bytes))
            place = (bytes.ToArray(), Encoding.UTF8.GetString(bytes));
        return place.Text;
    }
}
