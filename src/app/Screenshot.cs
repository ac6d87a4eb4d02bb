/*
 * Copies the current screen pixels into a texture and saves them as PNG, logging an error after
 * the write if the picture is uniform.
 */
using Vexa;

namespace App;

internal static class Screenshot
{
    /// <summary>Writes what was just drawn to a PNG file.</summary>
    public static void Take(string path)
    {
        var picture = new Texture(Screen.Width, Screen.Height);
        picture.ReadPixels(new(0, 0, picture.Width, picture.Height), 0, 0);
        PlainException.Try(() => File.WriteAllBytes(path, picture.EncodeToPng()), $"The picture \"{path}\" can't be written");
        // Shifted by four, the data equals itself only if each group of four repeats the first.
        if (picture.Pixels.AsSpan(4).SequenceEqual(picture.Pixels.AsSpan(0, picture.Pixels.Length - 4)))
            EngineLog.Error("The picture is blank.");
    }
}
