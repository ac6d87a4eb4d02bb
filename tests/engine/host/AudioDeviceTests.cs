/*
 * Plays a short clip through a mixer group into SDL's disk driver, which writes the samples to a
 * file, and measures them there.
 */
using System.Runtime.InteropServices;
using SDL;
using Vexa;
using Xunit;
using static SDL.SDL3;

namespace Tests;

public class AudioDeviceTests : TestWorld
{
    [Fact]
    public void Samples_reach_the_device_at_the_mixers_gain()
    {
        const int Frames = SoundMixer.SamplesPerSecond / 5;
        var file = Path.GetTempFileName();
        // Must be set before the device is opened; the override priority beats an environment
        // variable.
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "disk", SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, file);
        var mixer = new AudioMixer("Master = all");
        mixer.SetFloat("all", -20);
        var source = new SceneObject("source").AddComponent<AudioSource>();
        (source.OutputGroup, source.Volume) = (mixer.FindMatchingGroups("Master")[0], 0.5f);
        source.Clip = new([.. Enumerable.Range(0, 2 * Frames).Select(i => i % 2 == 0 ? 0.8f : -0.4f)], SoundMixer.SamplesPerSecond);
        using (var device = AudioDevice.Open())
        {
            Assert.NotNull(device);
            source.Play();
            // No frame runs, so only the device can bring the sound to its end.
            Assert.True(SpinWait.SpinUntil(() => !source.IsPlaying, 30_000));
        }
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        // Drops the silence around the clip.
        var heard = MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(file)).ToArray().Chunk(2).Where(frame => frame[0] != 0).ToArray();
        File.Delete(file);

        Assert.InRange(heard.Length, Frames * 3 / 4, Frames);
        // -20 decibels are a factor of 0.1, so 0.8 * 0.5 * 0.1 = 0.04 on the left and -0.02 on the
        // right.
        Assert.Equal(0.04f, heard[heard.Length / 2][0], 3);
        Assert.Equal(-0.02f, heard[heard.Length / 2][1], 3);
    }
}
