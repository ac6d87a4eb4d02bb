/*
 * Cuts the file into pages when constructed, checks them, and keeps those with the first page's
 * serial number until one is flagged as the last. Packets then joins their segments on demand. The
 * pages are slices of the given array, so it must not change while packets are still read.
 */
using static System.Buffers.Binary.BinaryPrimitives;

namespace Vexa;

/// <summary>The first stream of an Ogg file: pages, all of them whole and in order, that carry packets.</summary>
internal sealed class OggStream
{
    private const int HeaderLength = 27;
    private const int LastPage = 4;

    private readonly List<ReadOnlyMemory<byte>> pages = [];

    public OggStream(byte[] bytes)
    {
        var (serial, number) = (0, 0);
        for (var rest = bytes.AsMemory(); !rest.IsEmpty;)
        {
            var whole = rest[..PageLength(rest.Span)];
            var page = whole.Span;
            rest = rest[page.Length..];
            SoundFile.Require(OggChecksum.Of(page) == ReadUInt32LittleEndian(page[OggChecksum.Place..]), "a page has a wrong checksum");
            // Counting starts from whatever number the first page bears, not from 0.
            if (pages.Count == 0)
                (serial, number) = (ReadInt32LittleEndian(page[14..]), ReadInt32LittleEndian(page[18..]));
            // Another stream's page must pass the checksum too, but it doesn't move the count.
            if (ReadInt32LittleEndian(page[14..]) != serial)
                continue;
            SoundFile.Require(ReadInt32LittleEndian(page[18..]) == number++, "a page is missing");
            pages.Add(whole);
            EndPosition = Math.Max(EndPosition, ReadInt64LittleEndian(page[6..]));
            if ((page[5] & LastPage) != 0)
                break;
        }
    }

    /// <summary>How far the stream goes; of a sound, in samples.</summary>
    public long EndPosition { get; }

    /// <summary>
    /// The list outlives each page, so a packet may run on into the next one. One still open after
    /// the last page is not returned.
    /// </summary>
    public IEnumerable<byte[]> Packets()
    {
        var packet = new List<byte>();
        foreach (var page in pages)
        {
            var segments = page.Span[HeaderLength - 1];
            for (int i = 0, at = HeaderLength + segments; i < segments; i++)
            {
                var length = page.Span[HeaderLength + i];
                packet.AddRange(page.Span.Slice(at, length));
                at += length;
                // A length of 255 means the packet goes on: 600 bytes are stored as 255, 255, 90,
                // and 510 as 255, 255, 0.
                if (length == byte.MaxValue)
                    continue;
                yield return [.. packet];
                packet.Clear();
            }
        }
    }

    internal static int PageLength(ReadOnlySpan<byte> rest)
    {
        SoundFile.Require(rest.Length >= HeaderLength && rest.StartsWith("OggS"u8), "a page is broken");
        var length = HeaderLength + rest[HeaderLength - 1];
        // The limit keeps the slice inside a file that ends within the length table; the check
        // below then rejects it.
        foreach (var segment in rest[HeaderLength..Math.Min(length, rest.Length)])
            length += segment;
        SoundFile.Require(length <= rest.Length, "it is cut short");
        return length;
    }
}
