using System.Reflection;
using Brenn.Basic;

namespace XKit;

/// <summary>A pool of plain objects. It makes them itself when their type has a public constructor without arguments.</summary>
public class GeneralPoolWithT<T> where T : class
{
    private static readonly ConstructorInfo? constructor = typeof(T).IsAbstract ? null : typeof(T).GetConstructor(Type.EmptyTypes);

    public Seq<T> pool = [];

    public T? GetItem() => pool.PopLastOrDefault() ?? Create();

    /// <summary>Fills the pool up to a number of objects.</summary>
    public void DoCache(int initialCount)
    {
        while (pool.Count < initialCount && Create() is { } item)
            pool.Add(item);
    }

    public void Recycle(T item) => pool.Add(item);

    public void Clear() => pool.Clear();

    private static T? Create() => (T?)constructor?.Invoke(null);
}
