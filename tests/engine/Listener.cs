using System.Diagnostics;
using Vexa;

namespace Tests;

/// <summary>Takes the place of the sound device.</summary>
internal static class Listener
{
    /// <summary>What sounds next, without the silence in which a decoder is waited for; less when nothing more comes.</summary>
    public static List<(float Left, float Right)> Hear(int frames)
    {
        var heard = new List<(float, float)>();
        var buffer = new float[512];
        for (var silence = Stopwatch.StartNew(); heard.Count < frames && silence.Elapsed.TotalSeconds < (heard.Count == 0 ? 10 : 1);)
        {
            SoundMixer.Mix(buffer);
            var end = buffer.AsSpan().LastIndexOfAnyExcept(0f) + 1;
            for (var i = 0; i < end; i += 2)
                heard.Add((buffer[i], buffer[i + 1]));
            if (end > 0)
                silence.Restart();
            else
                Thread.Sleep(1);
        }
        return heard;
    }
}
