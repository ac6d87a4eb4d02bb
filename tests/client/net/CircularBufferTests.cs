/*
 * Checks the byte queue CircularBuffer, which keeps its content in chunks. One test pushes a
 * million random bytes through it in random portions by every kind of read and write used here.
 * The others pin down how an emptied chunk is reused and that a refused call leaves the content
 * alone.
 */
using XCommon;
using Xunit;

namespace Tests;

public class CircularBufferTests
{
    [Fact]
    public void Bytes_come_out_as_they_went_in_whatever_the_portions()
    {
        // The fixed seed makes the portions the same in each run, so a failure can be repeated.
        var random = new Random(1);
        var sent = new byte[1_000_000];
        random.NextBytes(sent);
        var received = new MemoryStream();
        var buffer = new CircularBuffer();
        var portion = new byte[80_000];
        // written counts the bytes put in, and held those that should be inside at the moment.
        // Once everything is written, n becomes 0 and the rounds just drain the buffer.
        for (int written = 0, held = 0; received.Length < sent.Length;)
        {
            var n = Math.Min(random.Next(portion.Length), sent.Length - written);
            if (random.Next(2) == 0)
                buffer.Write(sent, written, n);
            else
                buffer.Write(new MemoryStream(sent, written, n));
            written += n;
            held += n;
            Assert.Equal(held, buffer.Length);

            // Reading into an array may ask for more than is held; the return value says how much
            // came.
            n = buffer.Read(portion, 0, random.Next(portion.Length));
            received.Write(portion, 0, n);
            held -= n;
            // Reading into a stream throws when asked for too much, so n stays below held. That
            // also leaves at least one byte for ReadByte, unless the buffer was already empty.
            n = random.Next(held);
            buffer.Read(received, n);
            held -= n;
            if (held == 0)
                continue;
            received.WriteByte((byte)buffer.ReadByte());
            held--;
        }
        Assert.Equal(sent, received.ToArray());
    }

    [Fact]
    public void An_exactly_emptied_chunk_is_used_again_and_zeroed()
    {
        var buffer = new CircularBuffer();
        var chunk = buffer.First;
        var full = Enumerable.Repeat((byte)7, buffer.ChunkSize).ToArray();
        // Exactly one chunk is filled, the edge at which a second one could be opened too early.
        // Reading it all must take the chunk out of the queue.
        buffer.Write(full, 0, full.Length);
        Assert.Single(buffer.BufferQueue);
        Assert.Equal(full.Length, buffer.Read(full, 0, full.Length));
        Assert.Equal((0, 0), (buffer.Length, buffer.BufferQueue.Count));

        buffer.Write([1], 0, 1);
        // The same array serves again, and its second byte is 0 although it held 7 before.
        Assert.Same(chunk, buffer.First);
        Assert.Equal((1, 0), (chunk[0], chunk[1]));
        Assert.Equal(1, buffer.Length);
    }

    [Fact]
    public void A_refused_call_changes_nothing()
    {
        var buffer = new CircularBuffer();
        // The messages carry the numbers: 3 held against 4 wanted, then an array of length 2 with
        // offset 1 and count 2, which would end at 3. The length of 3 at the end shows that
        // neither failed read consumed anything.
        Assert.Equal("Length < 1", Assert.ThrowsAny<Exception>(() => buffer.ReadByte()).Message);
        buffer.Write([1, 2, 3], 0, 3);
        Assert.Equal("bufferList length < count, 3 4",
            Assert.ThrowsAny<Exception>(() => buffer.Read(new MemoryStream(), 4)).Message);
        Assert.Equal("bufferList length < coutn, buffer length: 2 1 2",
            Assert.ThrowsAny<Exception>(() => _ = buffer.Read(new byte[2], 1, 2)).Message);
        Assert.Equal(3, buffer.Length);
    }
}
