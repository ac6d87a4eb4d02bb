/*
 * Walks the frame headers without decoding, adding up their samples, then opens a decoder once to
 * learn rate, channels and length. Tags in front are skipped, and what follows the frames must
 * look like a trailer. Each reader gets a decoder of its own over the same array, which is not
 * copied and so must stay unchanged.
 */
using System.Buffers.Binary;
using NLayer;

namespace Vexa;

/// <summary>An MP3 file. The decoder is handed its frames alone: it would reserve whatever size a tag claims.</summary>
internal sealed class Mp3File : SoundFile
{
    private const int TagHeaderLength = 10;

    private readonly byte[] bytes;
    private readonly int start;
    private readonly int end;

    public Mp3File(byte[] bytes)
    {
        this.bytes = bytes;
        end = start = FirstFrame(bytes);
        var samples = 0L;
        for (; FrameAt(end) is { } frame && frame.Length <= bytes.Length - end; end += frame.Length)
            samples += frame.Samples;
        Require(samples > 0, "it is neither WAV, Ogg nor MP3");
        // The walk stops at a last frame that is cut short, which is let pass, or at bytes that
        // begin no frame, which must then be a trailer.
        Require(FrameAt(end) is not null || IsTrailer(bytes.AsSpan(end)), "a frame is broken");
        using var file = Decoder();
        Describe(file.SampleRate, file.Channels, file.Length / sizeof(float) / file.Channels);
        Require(FrameCount <= samples, "it is shorter than it says");
    }

    public override SampleReader Open() => Decoder().ReadSamples;

    private MpegFile Decoder() => new(new MemoryStream(bytes, start, end - start, writable: false));

    private static int FirstFrame(ReadOnlySpan<byte> file)
    {
        var rest = file;
        while (rest.Length >= TagHeaderLength && rest.StartsWith("ID3"u8))
        {
            var hasFooter = (rest[5] & 0x10) != 0;
            // The size holds seven bits a byte and leaves out header and footer: 0, 0, 2, 1 is
            // 257, so 267 bytes are skipped without a footer.
            var length = TagHeaderLength * (hasFooter ? 2 : 1) + (rest[6] << 21 | rest[7] << 14 | rest[8] << 7 | rest[9]);
            Require(length <= rest.Length, "it is shorter than it says");
            rest = rest[length..].TrimStart((byte)0);
        }
        return file.Length - rest.Length;
    }

    private static bool IsTrailer(ReadOnlySpan<byte> rest) => rest.TrimStart((byte)0) is var tag
        && (tag.Length < 4 || tag.StartsWith("TAG"u8) || tag.StartsWith("APETAGEX"u8) || tag.StartsWith("LYRICS"u8) || tag.StartsWith("ID3"u8));

    /// <summary>Its bytes and samples; null where no frame of layer III begins.</summary>
    private (int Length, int Samples)? FrameAt(int at)
    {
        if (!BinaryPrimitives.TryReadInt32BigEndian(bytes.AsSpan(at), out var header))
            return null;
        var (version, layer, bitRate, sampleRate, padding) = (header >> 19 & 3, header >> 17 & 3, header >> 12 & 15, header >> 10 & 3, header >> 9 & 1);
        // The shift keeps the sign, so eleven set sync bits give -1. The codes turned away have no
        // entry in the tables below.
        if (header >> 21 != -1 || version == 1 || layer != 1 || bitRate is 0 or 15 || sampleRate == 3)
            return null;
        ReadOnlySpan<int> kilobits = version == 3
            ? [32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320]
            : [8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160];
        ReadOnlySpan<int> rates = [44100, 48000, 32000];
        var (samples, slower) = version switch { 3 => (1152, 1), 2 => (576, 2), _ => (576, 4) };
        // 125 is 1000 bits over 8: at 128 kbit/s and 44100 Hz, 1152 * 125 * 128 / 44100 gives 417
        // bytes, or 418 with padding.
        return (samples * 125 * kilobits[bitRate - 1] / (rates[sampleRate] / slower) + padding, samples);
    }
}
