/*
 * Checks the headers of an Ogg Vorbis file once, then decodes it as often as asked. The
 * constructor takes the first three packets from the stream, describes the sound from the first
 * and walks the code books in the third. Open starts a decoder of its own for each reader and
 * feeds it through PacketQueue, which hands packets out one by one and only forward. Packet lends
 * the bit reading of NVorbis to a plain byte array, both for the check and for the decoder.
 */
using System.Buffers.Binary;
using System.Numerics;
using NVorbis;
using NVorbis.Contracts;

namespace Vexa;

/// <summary>
/// An Ogg Vorbis file. The decoder believes every number that it reads: it reserves what comments and code books claim, and
/// circles for ever on a wrong end position. So it is handed bare packets, without the comments, after a look at the books.
/// </summary>
internal sealed class VorbisFile : SoundFile
{
    /// <summary>Encoders stay below a fifth of this.</summary>
    private const int MostBookValues = 1 << 20;

    /// <summary>A packet of the longest block, all silent, takes two bytes.</summary>
    private const int MostFramesPerByte = 2048;

    /// <summary>
    /// A whole comment header with nothing in it: type 3, the name, a maker's name of length 0, a
    /// count of 0 comments, and the closing bit.
    /// </summary>
    private static readonly byte[] noComments = [3, .. "vorbis"u8, 0, 0, 0, 0, 0, 0, 0, 0, 1];

    private readonly OggStream stream;

    public VorbisFile(byte[] bytes)
    {
        stream = new(bytes);
        var headers = stream.Packets().Take(3).ToArray();
        Require(headers is [{ Length: >= 30 }, _, _] && headers[0].AsSpan().StartsWith("\u0001vorbis"u8) && headers[2].AsSpan().StartsWith("\u0005vorbis"u8),
            "it holds no Vorbis sound");
        Describe(BinaryPrimitives.ReadInt32LittleEndian(headers[0].AsSpan(12)), headers[0][11], stream.EndPosition);
        // A file of 1000 bytes may claim 2,048,000 frames at most.
        Require(FrameCount <= (long)bytes.Length * MostFramesPerByte, "it is shorter than it says");
        // One byte holds both sizes as powers of two, the short one in the low half: 0xB8 means
        // 256 and 2048.
        var (shortBlock, longBlock) = (headers[0][28] & 15, headers[0][28] >> 4);
        Require(shortBlock >= 6 && shortBlock <= longBlock && longBlock <= 13, "its block sizes can't be right");
        CheckCodeBooks(new(headers[2]));
    }

    public override SampleReader Open()
    {
        // The decoder expects three headers, so the comment packet, at index 1, is replaced and
        // not left out.
        var decoder = new StreamDecoder(new PacketQueue(stream.Packets().Select(static (packet, i) => new Packet(i == 1 ? noComments : packet))));
        return samples => decoder.Read(samples, 0, samples.Length);
    }

    /// <summary>
    /// Walks the books bit by bit as the decoder would, keeping nothing but the sum of their sizes.
    /// Each step must take exactly the bits of its field, or all that follows is misread.
    /// </summary>
    private static void CheckCodeBooks(Packet setup)
    {
        setup.SkipBits(7 * 8);
        var values = 0L;
        for (var books = Read(8) + 1; books > 0; books--)
        {
            Require(Read(24) == 0x564342, "a code book is broken");
            var (dimensions, entries) = (Read(16), Read(24));
            // Summed over all books as a long; a book of 0 dimensions still counts its entries.
            // The limit also keeps the int product for the lookup below from overflowing.
            values += (long)entries * Math.Max(dimensions, 1);
            Require(values <= MostBookValues, "its code books are too large");
            SkipCodeLengths(entries);
            if (Read(4) is > 0 and var lookup)
            {
                // The least value and the step come first, a flag after the width.
                setup.SkipBits(64);
                var width = Read(4) + 1;
                // Kind 1 stores the values of one axis only, the whole part of the root: 125
                // entries in 3 dimensions give 5. The tiny addition is there because the computed
                // root can land just under 5.
                var count = lookup == 1 ? (int)(Math.Pow(entries, 1.0 / Math.Max(dimensions, 1)) + 1e-9) : entries * dimensions;
                Require(1 + count * width <= setup.BitsRemaining, "a code book is cut short");
                for (var left = 1 + count * width; left > 0; left -= 24)
                    Read(Math.Min(left, 24));
            }
        }

        void SkipCodeLengths(int entries)
        {
            if (Read(1) == 1)
            {
                // Ordered: runs of entries, each a bit longer than the one before.
                for (var (length, entry) = (Read(5) + 1, 0); entry < entries; length++)
                {
                    // Runs may be empty, so this limit is what ends a loop that makes no headway.
                    Require(length <= 32, "a code book is broken");
                    // The run's length takes just the bits that the number of entries left needs:
                    // with 5 left, Log2 gives 2, so 3 bits.
                    entry += Read(BitOperations.Log2((uint)(entries - entry)) + 1);
                }
                return;
            }
            var sparse = Read(1) == 1;
            for (var entry = 0; entry < entries; entry++)
            {
                if (!sparse || Read(1) == 1)
                    Read(5);
            }
        }

        int Read(int bits)
        {
            // Throws at the end of the packet, so no loop here runs on without data.
            Require(bits <= setup.BitsRemaining, "a code book is cut short");
            return (int)((IPacket)setup).ReadBits(bits);
        }
    }

    private sealed class Packet(byte[] bytes) : DataPacket
    {
        private int next;

        protected override int TotalBits => bytes.Length * 8;

        protected override int ReadNextByte() => next < bytes.Length ? bytes[next++] : -1;

        public override void Reset()
        {
            next = 0;
            base.Reset();
        }
    }

    private sealed class PacketQueue(IEnumerable<Packet> packets) : NVorbis.Contracts.IPacketProvider
    {
        private readonly IEnumerator<Packet> rest = packets.GetEnumerator();
        private Packet? peeked;

        public bool CanSeek => false;
        public int StreamSerial => 0;

        /// <summary>
        /// Keeps the packet until GetNextPacket takes it, so repeated peeks give the same one; null
        /// means the end.
        /// </summary>
        public IPacket? PeekNextPacket() => peeked ??= rest.MoveNext() ? rest.Current : null;

        public IPacket? GetNextPacket()
        {
            var packet = PeekNextPacket();
            peeked = null;
            return packet;
        }

        public long SeekTo(long granulePos, int preRoll, GetPacketGranuleCount getPacketGranuleCount) => throw new NotSupportedException();
        public long GetGranuleCount() => throw new NotSupportedException();
    }
}
