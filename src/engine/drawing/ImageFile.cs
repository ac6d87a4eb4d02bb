using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vexa;

/// <summary>Pictures as files keep them: PNG and JPEG, rows from the top down.</summary>
internal static class ImageFile
{
    /// <summary>No graphics card takes a larger one.</summary>
    private const int LongestSide = 16384;

    /// <summary>128 MB; a file of a few kilobytes can claim any size.</summary>
    private const int MostPixels = 8192 * 4096;

    /// <summary>The picture's pixels with its rows from the bottom up, or null when the bytes are no picture.</summary>
    public static byte[]? Decode(byte[] file, out int width, out int height)
    {
        (width, height) = (0, 0);
        using var codec = file.Length == 0 ? null : SKCodec.Create(new MemoryStream(file));
        if (codec is null || codec.Info.Width > LongestSide || codec.Info.Height > LongestSide || codec.Info.Width * codec.Info.Height > MostPixels)
            return null;
        (width, height) = (codec.Info.Width, codec.Info.Height);
        var pixels = new byte[width * height * 4];
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        unsafe
        {
            fixed (byte* start = pixels)
            {
                // A file that ends too early still gives the rows that it has.
                if (codec.GetPixels(info, (nint)start) is not (SKCodecResult.Success or SKCodecResult.IncompleteInput))
                    return null;
            }
        }
        if (codec.Info.AlphaType != SKAlphaType.Opaque)
            ColorEdges(MemoryMarshal.Cast<byte, uint>(pixels.AsSpan()), width);
        Flip(pixels, width * 4);
        return pixels;
    }

    /// <summary>
    /// Gives invisible pixels the colour of a visible neighbour: the card mixes them in along the edges, and files mostly
    /// have black there.
    /// </summary>
    private static void ColorEdges(Span<uint> pixels, int width)
    {
        const uint Opacity = 0xff000000;
        for (var i = 0; i < pixels.Length; i++)
        {
            if ((pixels[i] & Opacity) != 0)
                continue;
            foreach (var neighbour in (ReadOnlySpan<int>)[i - 1, i + 1, i - width, i + width])
            {
                if ((uint)neighbour < (uint)pixels.Length && (pixels[neighbour] & Opacity) != 0)
                    pixels[i] = pixels[neighbour] & ~Opacity;
            }
        }
    }

    public static byte[] EncodePng(byte[] pixels, int width, int height) => Encode(pixels, width, height, SKEncodedImageFormat.Png, 100);

    public static byte[] EncodeJpeg(byte[] pixels, int width, int height, int quality) => Encode(pixels, width, height, SKEncodedImageFormat.Jpeg, quality);

    private static byte[] Encode(byte[] pixels, int width, int height, SKEncodedImageFormat format, int quality)
    {
        var rows = (byte[])pixels.Clone();
        Flip(rows, width * 4);
        var handle = GCHandle.Alloc(rows, GCHandleType.Pinned);
        try
        {
            using var image = SKImage.FromPixels(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul), handle.AddrOfPinnedObject());
            using var data = image.Encode(format, quality);
            return data.ToArray();
        }
        finally
        {
            handle.Free();
        }
    }

    private static void Flip(byte[] pixels, int rowLength)
    {
        var spare = new byte[rowLength];
        for (int top = 0, bottom = pixels.Length - rowLength; top < bottom; top += rowLength, bottom -= rowLength)
        {
            Buffer.BlockCopy(pixels, top, spare, 0, rowLength);
            Buffer.BlockCopy(pixels, bottom, pixels, top, rowLength);
            Buffer.BlockCopy(spare, 0, pixels, bottom, rowLength);
        }
    }
}
