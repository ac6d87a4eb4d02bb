namespace Vexa;

/// <summary>A texture that cameras draw into. Its pixels are read with <see cref="Texture.ReadPixels"/>.</summary>
public sealed class RenderTexture(int width, int height) : Texture(width, height, [])
{
    private static readonly DrawList sheet = new();

    /// <summary>What <see cref="Texture.ReadPixels"/> reads from; null is the screen.</summary>
    public static RenderTexture? Active { get; set; }

    /// <summary>Keeps a texture as long as its size is right, else makes another in its place.</summary>
    public static RenderTexture OfSize(ref RenderTexture? texture, int width, int height)
    {
        (width, height) = (Math.Max(1, width), Math.Max(1, height));
        if (texture && (texture.Width, texture.Height) == (width, height))
            return texture;
        DestroyImmediate(texture);
        return texture = new(width, height);
    }

    /// <summary>Covers the whole texture with another one, drawn with a material.</summary>
    public void Cover(Texture source, Material? material = null)
    {
        if (Engine.Host is { } host)
            Cover(host, source, material, new(0, 0, Width, Height), this);
    }

    internal static void Cover(Host host, Texture source, Material? material, Rect viewport, RenderTexture? target)
    {
        sheet.Clear();
        var corners = sheet.ReserveQuads(1);
        for (var i = 0; i < 4; i++)
        {
            var corner = new Vector2(i / 2, (i + 1) / 2 % 2);
            corners[i] = new() { Position = corner * 2 - Vector2.One, Texture = corner, Color = Color.White };
        }
        sheet.Commit(4, 6, source, material);
        host.Draw(sheet, Matrix4x4.Identity, viewport, target);
    }
}
