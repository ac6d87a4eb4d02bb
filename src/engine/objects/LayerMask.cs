/*
 * Holds one bit per layer, bit n for layer n, and converts to and from int so that masks combine
 * with integer operators.
 */
namespace Vexa;

/// <summary>A choice among the 32 layers. As text: "UI, Default", "all" or "all but UI".</summary>
public readonly struct LayerMask(int bits)
{
    public int Bits { get; } = bits;

    public static LayerMask All => new(-1);

    public bool Contains(int layer) => (Bits & 1 << layer) != 0;

    public static implicit operator LayerMask(int bits) => new(bits);
    public static implicit operator int(LayerMask mask) => mask.Bits;

    public static LayerMask Parse(string text)
    {
        if (text == "all")
            return All;
        // The rest is parsed as a mask and inverted: UI is layer 5, so "all but UI" gives ~32,
        // which is -33.
        if (text.StartsWith("all but ", StringComparison.Ordinal))
            return ~Parse(text[8..]).Bits;
        // Text without names leaves 0, which contains no layer.
        var bits = 0;
        foreach (var name in text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            bits |= 1 << (Layers.NumberOf(name) is >= 0 and var layer ? layer : throw new FormatException($"there is no layer \"{name}\""));
        return bits;
    }
}
