namespace Vexa;

/// <summary>A texture that cameras draw into. Its pixels are read with <see cref="Texture.ReadPixels"/>.</summary>
public sealed class RenderTexture(int width, int height) : Texture(width, height, [])
{
    /// <summary>What <see cref="Texture.ReadPixels"/> reads from; null is the screen.</summary>
    public static RenderTexture? Active { get; set; }
}
