/*
 * Connects SoundMixer to the machine's sound output through a raylib audio stream. Open starts the
 * stream, and from then on the device asks Fill for samples whenever it needs more.
 * SoundMixer.HasDevice records that Open got through, and Close relies on it to know whether there
 * is anything to take down.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vexa;

/// <summary>The sound device, if the machine has one.</summary>
internal static unsafe class Loudspeaker
{
    private static AudioStream stream;

    /// <summary>Asking for a device where there is none fills the console with the driver's complaints.</summary>
    private static bool MachineHasSound =>
        Directory.Exists("/dev/snd")
        || Environment.GetEnvironmentVariable("PULSE_SERVER") is not null
        || Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { } run && (File.Exists(run + "/pulse/native") || File.Exists(run + "/pipewire-0"));

    public static void Open()
    {
        if (!MachineHasSound)
            return;
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return;
        // 32 bits a sample means floats in raylib, which is what Fill hands to the mixer.
        stream = Raylib.LoadAudioStream(SoundMixer.SamplesPerSecond, 32, 2);
        SoundMixer.HasDevice = true;
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
    }

    /// <summary>
    /// Called from native code on the audio thread, not the game's. A frame is one sample for each
    /// of two channels, so 512 frames are 1024 floats.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(System.Runtime.CompilerServices.CallConvCdecl)])]
    private static void Fill(void* buffer, uint frames) => SoundMixer.Mix(new Span<float>(buffer, (int)frames * 2));

    public static void Close()
    {
        if (!SoundMixer.HasDevice)
            return;
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
        SoundMixer.HasDevice = false;
    }
}
