using System.Collections.Concurrent;
using System.ComponentModel;
using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Vexa;

/// <summary>
/// Turns an MP4 file into pictures, a few ahead of their use, and into sound. Children that run ffmpeg do it, so that a
/// damaged file can't harm the game; a thread of its own reads from them. Disposing ends them all and deletes the file.
/// </summary>
internal sealed partial class VideoDecoder : IDisposable
{
    private const int PicturesAhead = 4;
    private const int MostFramesPerSecond = 60;
    private const string FitScreen = "scale=w='min(iw,1920)':h='min(ih,1920)':force_original_aspect_ratio=decrease";

    /// <summary>An ordinary MP4 has its index at the end, so it can't be read from a pipe.</summary>
    private readonly string path = Path.Combine(Application.TemporaryCachePath, $"video-{Guid.NewGuid():N}.mp4");

    private readonly Lock gate = new();
    private readonly List<Process> children = [];
    private readonly BlockingCollection<byte[]> spare = [];
    private readonly ConcurrentQueue<byte[]> ready = new();
    private readonly CancellationTokenSource closing = new();
    private volatile bool ended;

    public VideoDecoder(byte[] file) => new Thread(() => Run(file)) { IsBackground = true, Name = "Video decoder" }.UnsafeStart();

    // Known once there is a picture.
    public int Width { get; private set; }
    public int Height { get; private set; }
    public double FramesPerSecond { get; private set; }
    public SoundFile SoundTrack { get; private set; } = null!;

    public bool HasPicture => !ready.IsEmpty;

    /// <summary>No more pictures will come than those that are ready.</summary>
    public bool HasEnded => ended;

    /// <summary>Why it has ended early, or null.</summary>
    public string? Fault { get; private set; }

    /// <summary>Goes on by as many pictures as are wanted and ready, and puts the last of them into a texture.</summary>
    public int Take(long wanted, Texture texture)
    {
        var count = (int)Math.Clamp(wanted, 0, ready.Count);
        for (var i = 1; i <= count && ready.TryDequeue(out var pixels); i++)
        {
            if (i == count)
            {
                pixels.CopyTo(texture.Pixels, 0);
                texture.Changed();
            }
            spare.Add(pixels);
        }
        return count;
    }

    public void Dispose()
    {
        lock (gate)
        {
            closing.Cancel();
            foreach (var child in children)
                child.Kill();
            if (File.Exists(path))
                File.Delete(path);
        }
    }

    private void Run(byte[] file)
    {
        try
        {
            using (var stream = UnlessClosed(() => File.Open(path, FileMode.CreateNew)))
                stream.Write(file);
            ReadFormat();
            SoundTrack = new PipedSound(Start(["-map", "0:a:0", "-af", "aresample=first_pts=0", .. PipedSound.Format]).Output);
            ReadPictures();
        }
        catch (Win32Exception)
        {
            Fault = "ffmpeg is not installed";
        }
        catch (Exception e)
        {
            Fault = e.Message;
        }
        ended = true;
    }

    /// <summary>Raw pictures say nothing of their size and pace; the first line of this other format does.</summary>
    private void ReadFormat()
    {
        var child = Start(["-map", "0:v:0", "-frames:v", "1", "-vf", FitScreen, "-pix_fmt", "gray", "-f", "yuv4mpegpipe"]);
        using var reader = new StreamReader(child.Output);
        var format = FormatLine().Match(reader.ReadLine() ?? "");
        child.Output.CopyTo(Stream.Null);
        child.RequireSuccess();
        if (!format.Success)
            throw new InvalidDataException("it has no pictures");
        (Width, Height) = (Number(1), Number(2));
        FramesPerSecond = Math.Min((double)Number(3) / Number(4), MostFramesPerSecond);

        int Number(int group) => int.Parse(format.Groups[group].ValueSpan);
    }

    private void ReadPictures()
    {
        var child = Start(["-map", "0:v:0", "-vf", $"fps={FramesPerSecond},scale={Width}:{Height},vflip", "-pix_fmt", "rgba", "-f", "rawvideo"]);
        using var output = child.Output;
        for (var i = 0; i < PicturesAhead; i++)
            spare.Add(new byte[Width * Height * 4]);
        var count = 0;
        for (; spare.Take(closing.Token) is var pixels && output.ReadAtLeast(pixels, pixels.Length, throwOnEndOfStream: false) == pixels.Length; count++)
            ready.Enqueue(pixels);
        child.RequireSuccess();
        // Of a file that is cut between two pictures ffmpeg complains, and ends as if all were well.
        if (child.FirstComplaint is { } complaint)
            throw new InvalidDataException(complaint);
        if (count == 0)
            throw new InvalidDataException("it has no pictures");
    }

    /// <summary>The file comes from outside: it may be nothing but an MP4 and refer to nothing on the network.</summary>
    private Child Start(string[] output) => UnlessClosed(() =>
    {
        string[] input = ["-nostdin", "-v", "error", "-xerror", "-max_pixels", "16777216", "-f", "mp4", "-protocol_whitelist", "file", "-i", "file:" + path];
        var process = Process.Start(new ProcessStartInfo("ffmpeg", [.. input, .. output, "pipe:1"]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        children.Add(process);
        return new Child(process);
    });

    /// <summary>Nothing may be made that <see cref="Dispose"/> would have had to end.</summary>
    private T UnlessClosed<T>(Func<T> make)
    {
        lock (gate)
        {
            closing.Token.ThrowIfCancellationRequested();
            return make();
        }
    }

    [GeneratedRegex(@" W(\d+) H(\d+) F([1-9]\d*):([1-9]\d*)")]
    private static partial Regex FormatLine();

    private sealed class Child
    {
        private readonly Process process;

        public Child(Process process)
        {
            this.process = process;
            process.ErrorDataReceived += (_, line) => FirstComplaint ??= line.Data;
            process.BeginErrorReadLine();
        }

        public Stream Output => process.StandardOutput.BaseStream;
        public string? FirstComplaint { get; private set; }

        public void RequireSuccess()
        {
            process.WaitForExit();
            if (process.ExitCode != 0)
                throw new InvalidDataException(FirstComplaint ?? $"ffmpeg ended with status {process.ExitCode}");
        }
    }
}
