namespace Vexa;

/// <summary>A picture: four bytes a pixel (red, green, blue, opacity), rows from the bottom up.</summary>
public class Texture : EngineObject
{
    private static Texture? white;

    public Texture(int width, int height)
    {
        Width = width;
        Height = height;
        Pixels = new byte[width * height * 4];
    }

    public int Width { get; private protected set; }
    public int Height { get; private protected set; }

    /// <summary>Whether coordinates beyond 0 to 1 repeat the picture instead of stretching its edge.</summary>
    public bool Repeats { get; set; }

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

    /// <summary>Where the picture was copied to in the <see cref="SharedAtlas"/>, and in which of its epochs.</summary>
    internal (int X, int Y) AtlasPlace { get; set; }
    internal (int Width, int Height) AtlasSize { get; set; }
    internal int AtlasEpoch { get; set; }

    public void Changed() => Changed(0, Height);

    public void Changed(int firstRow, int endRow)
    {
        var (first, end) = ChangedRows;
        ChangedRows = first == end ? (firstRow, endRow) : (Math.Min(first, firstRow), Math.Max(end, endRow));
        if (AtlasEpoch != 0)
            SharedAtlas.Refresh(this);
    }
}
