/*
 * Finds the format and the samples in a WAV file and turns the samples into floats as they are
 * read. The constructor checks the format first, since the size of a sample and of a frame must be
 * known before the data can be counted. Open gives readers that share the data, while each keeps
 * its own place in it.
 */
using static System.Buffers.Binary.BinaryPrimitives;

namespace Vexa;

/// <summary>A WAV file with whole numbers of 8 to 32 bits, or with floats.</summary>
internal sealed class WaveFile : SoundFile
{
    private const int Integers = 1;
    private const int Floats = 3;
    private const int Extensible = 0xfffe;

    /// <summary>
    /// A view into the array given to the constructor, not a copy, so that array must stay
    /// unchanged.
    /// </summary>
    private readonly ReadOnlyMemory<byte> data;
    private readonly int encoding;
    private readonly int bytesPerSample;

    public WaveFile(byte[] bytes)
    {
        Require(bytes.Length >= 12 && bytes.AsSpan(8).StartsWith("WAVE"u8), "it is no WAV file");
        var format = Chunk(bytes, "fmt "u8).Span;
        Require(format.Length >= 16, "its format is cut short");
        encoding = ReadUInt16LittleEndian(format);
        // The extensible format keeps its real encoding further back, at byte 24.
        if (encoding == Extensible && format.Length >= 26)
            encoding = ReadUInt16LittleEndian(format[24..]);
        var (channels, bits) = (ReadUInt16LittleEndian(format[2..]), ReadUInt16LittleEndian(format[14..]));
        Require((encoding, bits) is (Integers, 8 or 16 or 24 or 32) or (Floats, 32 or 64), $"encoding {encoding} with {bits} bits is not known");
        bytesPerSample = bits / 8;
        var bytesPerFrame = ReadUInt16LittleEndian(format[12..]);
        // Also rules out a frame of 0 bytes, by which the length is divided below. Stereo with 16
        // bits must give 4.
        Require(channels > 0 && bytesPerFrame == channels * bytesPerSample, "its format contradicts itself");
        data = Chunk(bytes, "data"u8);
        Describe(ReadInt32LittleEndian(format[4..]), channels, data.Length / bytesPerFrame);
    }

    public override SampleReader Open()
    {
        var rest = data;
        return samples =>
        {
            var bytes = rest.Span;
            var count = Math.Min(samples.Length, bytes.Length / bytesPerSample);
            for (var i = 0; i < count; i++)
                samples[i] = Sample(bytes[(i * bytesPerSample)..]);
            // Once less than a sample is left, the count is 0 and stays so.
            rest = rest[(count * bytesPerSample)..];
            return count;
        };
    }

    /// <summary>
    /// Whole numbers are scaled to run from -1 to just below 1. Those of 8 bits have no sign and
    /// rest at 128; those of 24 bits are moved to the top of an int, so that their sign lands in
    /// its sign bit.
    /// </summary>
    private float Sample(ReadOnlySpan<byte> bytes) => (encoding, bytesPerSample) switch
    {
        (Floats, 4) => ReadSingleLittleEndian(bytes),
        (Floats, _) => (float)ReadDoubleLittleEndian(bytes),
        (_, 1) => (bytes[0] - 128) / 128f,
        (_, 2) => ReadInt16LittleEndian(bytes) / 32768f,
        (_, 3) => (bytes[0] << 8 | bytes[1] << 16 | bytes[2] << 24) / 2147483648f,
        _ => ReadInt32LittleEndian(bytes) / 2147483648f,
    };

    private static ReadOnlyMemory<byte> Chunk(byte[] bytes, ReadOnlySpan<byte> name)
    {
        for (var at = 12; at + 8 <= bytes.Length;)
        {
            var size = ReadUInt32LittleEndian(bytes.AsSpan(at + 4));
            var left = (uint)(bytes.Length - at - 8);
            // Who records into a pipe can't go back to fill in the size.
            if (size == uint.MaxValue)
                size = left;
            Require(size <= left, "it is shorter than it says");
            if (bytes.AsSpan(at).StartsWith(name))
                return bytes.AsMemory(at + 8, (int)size);
            // Chunks start at even places: a size of 5 moves on by 14, with 8 for the header and 1
            // for padding. The size was checked against what is left, so it fits an int.
            at += 8 + (int)(size + size % 2);
        }
        throw new InvalidDataException("its format or its samples are missing");
    }
}
