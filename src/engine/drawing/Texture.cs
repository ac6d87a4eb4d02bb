namespace Vexa;

/// <summary>A picture: four bytes a pixel (red, green, blue, opacity), rows from the bottom up.</summary>
public class Texture : EngineObject
{
    private static Texture? white;

    public Texture(int width, int height)
        : this(width, height, new byte[width * height * 4])
    {
    }

    private protected Texture(int width, int height, byte[] pixels)
    {
        if (width <= 0 || height <= 0)
            throw new ArgumentOutOfRangeException(nameof(width), $"There is no texture of {width} x {height} pixels.");
        (Width, Height, Pixels) = (width, height, pixels);
    }

    public int Width { get; private protected set; }
    public int Height { get; private protected set; }

    /// <summary>Whether coordinates beyond 0 to 1 repeat the picture instead of stretching its edge.</summary>
    public bool Repeats
    {
        get;
        set
        {
            if (SetField(ref field, value))
                LeaveAtlas();
        }
    }

    /// <summary>Call <see cref="Changed"/> after writing.</summary>
    public byte[] Pixels { get; private protected set; }

    /// <summary>Rows that were written since the host last took them.</summary>
    internal (int First, int End) ChangedRows { get; set; }

    /// <summary>A single white pixel, for what is drawn in plain colour.</summary>
    public static Texture White
    {
        get
        {
            if (!white)
            {
                white = new Texture(1, 1) { Name = "white" };
                white.Pixels.AsSpan().Fill(255);
                white.Changed();
            }
            return white;
        }
    }

    /// <summary>Where the picture was last copied to in the <see cref="Atlas"/>.</summary>
    internal AtlasSlot? Slot { get; set; }

    /// <summary>A texture from the bytes of a PNG or JPEG file; bytes that are no picture give a small grey one.</summary>
    public static Texture FromImage(byte[] file)
    {
        var texture = new Texture(1, 1);
        texture.LoadImage(file);
        return texture;
    }

    /// <summary>
    /// Takes over the picture of a PNG or JPEG file, with its size. False for bytes that are none; the texture turns
    /// grey then.
    /// </summary>
    public bool LoadImage(byte[] file)
    {
        var pixels = ImageFile.Decode(file, out var width, out var height);
        var isPicture = pixels is not null;
        if (pixels is null)
        {
            (width, height) = (8, 8);
            pixels = new byte[width * height * 4];
            pixels.AsSpan().Fill(128);
        }
        (Width, Height, Pixels) = (width, height, pixels);
        ChangedRows = default;
        LeaveAtlas();
        Changed();
        return isPicture;
    }

    public byte[] EncodeToPng() => ImageFile.EncodePng(CurrentPixels(), Width, Height);

    public byte[] EncodeToJpeg(int quality = 75) => ImageFile.EncodeJpeg(CurrentPixels(), Width, Height, quality);

    private byte[] CurrentPixels()
    {
        if (this is not RenderTexture source)
            return Pixels;
        var pixels = new byte[Width * Height * 4];
        Engine.Host?.ReadPixels(source, 0, 0, Width, Height, pixels);
        return pixels;
    }

    /// <summary>
    /// Copies a part of <see cref="RenderTexture.Active"/>, or of the screen, to a place in this texture. Call
    /// <see cref="Changed()"/> afterwards.
    /// </summary>
    public void ReadPixels(Rect source, int x, int y)
    {
        var (width, height) = (Math.Min((int)source.width, Width - x), Math.Min((int)source.height, Height - y));
        if (width <= 0 || height <= 0 || x < 0 || y < 0)
            return;
        var rows = new byte[width * height * 4];
        Engine.Host?.ReadPixels(RenderTexture.Active ? RenderTexture.Active : null, (int)source.x, (int)source.y, width, height, rows);
        for (var row = 0; row < height; row++)
            rows.AsSpan(row * width * 4, width * 4).CopyTo(Pixels.AsSpan(((y + row) * Width + x) * 4));
    }

    public Color GetPixel(int x, int y)
    {
        var at = (y * Width + x) * 4;
        return new Color32(Pixels[at], Pixels[at + 1], Pixels[at + 2], Pixels[at + 3]);
    }

    protected override void OnDestroyed()
    {
        Pixels = [];
        LeaveAtlas();
        Engine.Host?.Forget(this);
    }

    private void LeaveAtlas()
    {
        if (Slot is not null)
            Marks.Everything();
        Slot = null;
    }

    public void Changed() => Changed(0, Height);

    public void Changed(int firstRow, int endRow)
    {
        var (first, end) = ChangedRows;
        ChangedRows = first == end ? (firstRow, endRow) : (Math.Min(first, firstRow), Math.Max(end, endRow));
        Slot?.Refresh(this);
    }
}
