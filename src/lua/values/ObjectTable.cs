namespace LuaBinding;

/// <summary>The C# objects that Lua holds, by the number that their Lua value carries.</summary>
internal sealed class ObjectTable
{
    private readonly Dictionary<object, int> numbers = new(ReferenceEqualityComparer.Instance);
    private object?[] objects = new object?[64];
    private int used;
    private readonly Stack<int> free = [];

    public int Count => numbers.Count;

    public object? this[int number] => (uint)number < (uint)objects.Length ? objects[number] : null;

    public bool TryGetNumber(object value, out int number) => numbers.TryGetValue(value, out number);

    public int Add(object value)
    {
        if (!free.TryPop(out var number))
        {
            number = used++;
            if (number == objects.Length)
                Array.Resize(ref objects, number * 2);
        }
        objects[number] = value;
        numbers[value] = number;
        return number;
    }

    public void Remove(int number)
    {
        if (this[number] is not { } value)
            return;
        objects[number] = null;
        free.Push(number);
        // The object may have a newer Lua value already, made after this one became unreachable.
        if (numbers.TryGetValue(value, out var current) && current == number)
            numbers.Remove(value);
    }
}
