/*
 * Carries structs in one of two ways, chosen by Value.Create. StructValue<T> writes a Header and
 * the raw bytes into Lua userdata; BoxedValue<T> serves structs with references, which must stay
 * visible to the garbage collector, and passes a box through the environment. Read returns a copy
 * in both, while Self returns a reference to the stored value, so that a member can change it.
 * StructValue<T> also reads other structs that have an implicit conversion to T.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>
/// Vectors, colours and other structs without references: the bytes themselves lie in Lua's memory, so making,
/// reading and changing one costs the C# side no object.
/// </summary>
internal sealed unsafe class StructValue<T> : Value<T> where T : unmanaged
{
    private delegate T Conversion(byte* data);

    private static readonly int id = TypeId.Of(typeof(T));
    /// <summary>
    /// By the source's type number. A null entry records that no conversion exists, which spares a
    /// second search.
    /// </summary>
    private readonly Dictionary<int, Conversion?> conversions = [];

    public override void Push(LuaEnv env, nint state, T value)
    {
        // The header's two ints take 8 bytes, so a struct of three floats needs 20.
        var header = (Header*)lua_newuserdatauv(state, (nuint)(sizeof(Header) + sizeof(T)), 0);
        header->Mark = Header.Struct;
        header->Id = id;
        // One header further on lies the value. That place may not suit T's alignment, hence the
        // unaligned write here and the unaligned reads.
        Unsafe.WriteUnaligned(header + 1, value);
        env.SetMetatable(state, id);
    }

    public override T Read(LuaEnv env, nint state, int index)
    {
        var header = Header.At(state, index);
        // The mark comes first because in a value marked Object the Id is a place in ObjectTable,
        // not a type number.
        if (header != null && header->Mark == Header.Struct)
        {
            if (header->Id == id)
                return Unsafe.ReadUnaligned<T>(header + 1);
            if (ConversionFrom(header->Id) is { } convert)
                return convert((byte*)(header + 1));
        }
        throw Mismatch(state, index, typeof(T).Name);
    }

    public override int Cost(LuaEnv env, nint state, int index)
    {
        var header = Header.At(state, index);
        if (header == null || header->Mark != Header.Struct)
            return Impossible;
        return header->Id == id ? 0 : ConversionFrom(header->Id) != null ? 20 : Impossible;
    }

    /// <summary>The value in place, for its own members.</summary>
    public static ref T Self(LuaEnv env, nint state)
    {
        // Index 1 holds the value whose member is called. Conversions are left out, as a change
        // would land in a temporary. The reference points into Lua's memory, so the userdata must
        // stay alive while it is used.
        var header = Header.At(state, 1);
        if (header == null || header->Mark != Header.Struct || header->Id != id)
            throw LuaEnv.NoSelf(typeof(T));
        return ref Unsafe.AsRef<T>(header + 1);
    }

    /// <summary>C#'s implicit conversions, such as that of a 3D vector to a 2D one.</summary>
    private Conversion? ConversionFrom(int other)
    {
        lock (conversions)
        {
            if (conversions.TryGetValue(other, out var known))
                return known;
            var source = TypeId.TypeOf(other);
            // C# lets either of the two types declare the operator, so both are searched.
            var method = new[] { typeof(T), source }
                .SelectMany(static type => type.GetMethods(BindingFlags.Public | BindingFlags.Static))
                .FirstOrDefault(method => method.Name == "op_Implicit" && method.ReturnType == typeof(T)
                    && method.GetParameters()[0].ParameterType == source);
            // The source type is known only at run time, so Convert is closed over it by
            // reflection, once for each source.
            return conversions[other] = method == null ? null : (Conversion)typeof(StructValue<T>)
                .GetMethod(nameof(Convert), BindingFlags.NonPublic | BindingFlags.Static)!.MakeGenericMethod(source).Invoke(null, [method])!;
        }
    }

    private static Conversion Convert<TSource>(MethodInfo method)
    {
        var convert = method.CreateDelegate<Func<TSource, T>>();
        return data => convert(Unsafe.ReadUnaligned<TSource>(data));
    }
}

/// <summary>Structs that hold references: each crossing makes a boxed copy.</summary>
internal sealed class BoxedValue<T> : Value<T> where T : struct
{
    public override void Push(LuaEnv env, nint state, T value) => env.PushObject(state, value);

    public override T Read(LuaEnv env, nint state, int index) =>
        env.ObjectAt(state, index) is T value ? value : throw Mismatch(state, index, typeof(T).Name);

    public override int Cost(LuaEnv env, nint state, int index) => env.ObjectAt(state, index) is T ? 0 : Impossible;

    public static ref T Self(LuaEnv env, nint state)
    {
        if (env.ObjectAt(state, 1) is not T)
            throw LuaEnv.NoSelf(typeof(T));
        // Unbox refers to the inside of the box; a cast would copy, and changes would be lost.
        return ref Unsafe.Unbox<T>(env.ObjectAt(state, 1)!);
    }
}
