/*
 * Draws every number from one generator, seeded once from the clock, so the sequence differs
 * between runs.
 */
using System.Buffers.Binary;

namespace XCommon;

/// <summary>The second shared generator; upper bounds are exclusive but for <see cref="RandomRange"/>.</summary>
public static class RandomHelper
{
    public static System.Random RandomObject { get; } = new((int)DateTime.Now.Ticks);

    public static int Random(int lower, int upper) => RandomObject.Next(lower, upper);
    public static int Random(int upper) => RandomObject.Next(upper);
    public static int Random() => RandomObject.Next();
    /// <summary>
    /// The added 1 makes the upper bound reachable: 1 and 6 ask for 1 up to 7, exclusive. The upper
    /// bound must stay below int.MaxValue.
    /// </summary>
    public static int RandomRange(int lower, int upper) => Random(lower, upper + 1);
    public static double RandomDouble(int lower, int upper) => RandomObject.NextDouble() * (upper - lower) + lower;

    public static long RandInt64() => (long)RandUInt64();

    public static ulong RandUInt64()
    {
        // Eight random bytes cover the whole 64-bit range, while Next yields no negative number
        // and at most 31 bits.
        Span<byte> bytes = stackalloc byte[sizeof(ulong)];
        RandomObject.NextBytes(bytes);
        return BinaryPrimitives.ReadUInt64LittleEndian(bytes);
    }
}
