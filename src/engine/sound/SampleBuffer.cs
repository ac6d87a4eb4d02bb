namespace Vexa;

/// <summary>
/// The samples of a sound, left and right in turn, decoded by a thread of their own. A short sound is kept whole and shared
/// by all who play it. A long one passes through a ring, a few seconds ahead of its one reader, and from its end goes on with
/// its beginning, so that a loop has no gap.
/// </summary>
internal sealed class SampleBuffer
{
    /// <summary>About five seconds in 2 MB; a power of two.</summary>
    private const int RingFrames = 1 << 18;

    private const int BlockFrames = 1024;

    private readonly float[] samples;
    private readonly ManualResetEventSlim hasRoom = new(false, spinCount: 0);
    private long decoded;
    private long consumed;
    private volatile bool closed;
    private volatile string? fault;

    public SampleBuffer(SoundFile file)
    {
        File = file;
        samples = new float[2 * Math.Min(file.FrameCount, RingFrames)];
        new Thread(Decode) { IsBackground = true, Name = "Sound decoder" }.UnsafeStart();
    }

    public SoundFile File { get; }
    public bool IsWhole => File.FrameCount <= RingFrames;

    /// <summary>Why the decoder gave up, or null.</summary>
    public string? Fault => fault;

    /// <summary>The frames before this one are ready. Frames are counted on through all rounds of a loop.</summary>
    public long ReadyUntil => Volatile.Read(ref decoded) is var count && IsWhole && count == File.FrameCount ? long.MaxValue : count;

    public (float Left, float Right) this[long frame]
    {
        get
        {
            var at = 2 * (IsWhole ? frame % File.FrameCount : frame & (RingFrames - 1));
            return (samples[at], samples[at + 1]);
        }
    }

    /// <summary>The frames before this one may be written over.</summary>
    public void Consume(long frame)
    {
        Volatile.Write(ref consumed, frame);
        if (!IsWhole && Volatile.Read(ref decoded) - frame < RingFrames / 2)
            hasRoom.Set();
    }

    /// <summary>A reader has ended; so does the thread, unless others will want the samples.</summary>
    public void Release()
    {
        closed = !IsWhole;
        hasRoom.Set();
    }

    private void Decode()
    {
        try
        {
            var block = new float[BlockFrames * File.Channels];
            do
                DecodeRound(File.Open(), block);
            while (!IsWhole && !closed);
        }
        catch (Exception e)
        {
            // Decoders fail in any way at all.
            fault = e.Message;
        }
    }

    private void DecodeRound(SampleReader read, float[] block)
    {
        for (var left = File.FrameCount; left > 0 && WaitForRoom();)
        {
            var frames = read(block) / File.Channels;
            if (frames == 0)
            {
                // Encoders count a little padding in.
                SoundFile.Require(left < File.SamplesPerSecond / 4, "it is shorter than it says");
                Array.Clear(block);
                frames = BlockFrames;
            }
            frames = (int)Math.Min(frames, left);
            Write(block, frames);
            left -= frames;
        }
    }

    private bool WaitForRoom()
    {
        while (true)
        {
            hasRoom.Reset();
            if (closed || IsWhole || decoded + BlockFrames - Volatile.Read(ref consumed) <= RingFrames)
                return !closed;
            hasRoom.Wait();
        }
    }

    private void Write(float[] block, int frames)
    {
        var right = Math.Min(1, File.Channels - 1);
        for (var i = 0; i < frames; i++)
        {
            var at = 2 * ((decoded + i) & (RingFrames - 1));
            samples[at] = Audible(block[i * File.Channels]);
            samples[at + 1] = Audible(block[i * File.Channels + right]);
        }
        Volatile.Write(ref decoded, decoded + frames);
    }

    /// <summary>One wild number would spoil the sum of all sounds.</summary>
    private static float Audible(float sample) => float.IsNaN(sample) ? 0 : Math.Clamp(sample, -1, 1);
}
