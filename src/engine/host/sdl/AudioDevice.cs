/*
 * Plays the game's sound through SDL as 32-bit float stereo. Open offers SDL the drivers for which
 * DriversWithSound finds a sign of life, and the constructor starts the stream it got. From then
 * until Dispose, SDL calls Fill on its audio thread whenever the stream runs short, so
 * SoundMixer.Mix runs beside the game's own code.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vexa;

/// <summary>The sound device: it pulls samples from the <see cref="SoundMixer"/> on a thread of its own.</summary>
internal sealed unsafe class AudioDevice : IDisposable
{
    private readonly SDL_AudioStream* stream;

    private AudioDevice(SDL_AudioStream* stream)
    {
        this.stream = stream;
        // SDL opens the stream paused, so the flag is up before Fill is first asked for samples.
        SoundMixer.HasDevice = true;
        SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>Null where the machine has none; the game is silent then.</summary>
    public static AudioDevice? Open()
    {
        // Asking a driver that has nothing to play on fills the console with its complaints. SDL_AUDIO_DRIVER overrules the list.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, string.Join(',', DriversWithSound().DefaultIfEmpty("none")));
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return null;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = SoundMixer.SamplesPerSecond };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        if (stream is not null)
            return new(stream);
        EngineLog.Warning($"There will be no sound: {SDL_GetError()}");
        // Balances the successful init above, as Dispose won't run for a device that never came to
        // be.
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        return null;
    }

    private static IEnumerable<string> DriversWithSound()
    {
        var sockets = Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR");
        if (File.Exists(sockets + "/pulse/native") || Environment.GetEnvironmentVariable("PULSE_SERVER") is not null)
            yield return "pulseaudio";
        if (File.Exists(sockets + "/pipewire-0"))
            yield return "pipewire";
        if (Directory.Exists("/dev/snd") && Directory.EnumerateFiles("/dev/snd", "pcm*p").Any())
            yield return "alsa";
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint user, SDL_AudioStream* stream, int missingBytes, int totalBytes)
    {
        const int Frames = 1024, FrameBytes = 2 * sizeof(float);
        var samples = stackalloc float[Frames * 2];
        // Rounds up to whole frames of 8 bytes: 8193 missing bytes make 1025 frames, mixed as 1024
        // and then 1. Nothing missing skips the loop.
        for (var missing = (missingBytes + FrameBytes - 1) / FrameBytes; missing > 0; missing -= Frames)
        {
            var frames = Math.Min(missing, Frames);
            SoundMixer.Mix(new(samples, frames * 2));
            SDL_PutAudioStreamData(stream, (nint)samples, frames * FrameBytes);
        }
    }

    public void Dispose()
    {
        // Also closes the device that was opened with the stream, which ends the calls to Fill
        // before the subsystem goes.
        SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        SoundMixer.HasDevice = false;
    }
}
