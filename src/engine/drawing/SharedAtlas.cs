namespace Vexa;

/// <summary>
/// One large texture that glyphs and small pictures are copied into when they are first drawn, so that a whole screen goes
/// out in a few draw calls. It grows upwards; when it can grow no more it is emptied, and what is still shown enters again.
/// </summary>
internal sealed class SharedAtlas : Texture
{
    private const int Side = 2048;
    private const int LargestHeight = 8192;
    private const int LargestPicture = 512;

    private record struct Shelf(int Y, int Height, int Used);

    private static SharedAtlas? page;
    private readonly List<Shelf> shelves = [];
    private int top;

    private SharedAtlas()
        : base(Side, 1024)
    {
        Name = "shared atlas";
        Changed();
    }

    public static SharedAtlas Page => page ??= new();

    /// <summary>Changes when the atlas is emptied: places from before are void.</summary>
    public static int Epoch { get; private set; } = 1;

    /// <summary>Counts the times when everything in the atlas got other texture coordinates.</summary>
    public static int Moves { get; private set; }

    /// <summary>Texture coordinates of glyphs count as if the atlas had its full height; this takes them to the present one.</summary>
    public static float HeightScale => (float)LargestHeight / Page.Height;

    /// <summary>Where a picture lies in the atlas, in its texture coordinates; false for those that are not let in.</summary>
    public static bool Find(Texture picture, out Rect place)
    {
        place = default;
        if (picture.IsDestroyed || picture.Width > LargestPicture || picture.Height > LargestPicture || picture.Repeats || picture is RenderTexture or SharedAtlas)
            return false;
        var atlas = Page;
        if (picture.AtlasEpoch != Epoch)
        {
            // The edge is drawn twice, so that filtering finds no neighbour there.
            picture.AtlasPlace = atlas.Reserve(picture.Width + 2, picture.Height + 2);
            picture.AtlasSize = (picture.Width, picture.Height);
            picture.AtlasEpoch = Epoch;
            Refresh(picture);
        }
        var (x, y) = picture.AtlasPlace;
        place = new((x + 1f) / Side, (y + 1f) / atlas.Height, (float)picture.Width / Side, (float)picture.Height / atlas.Height);
        return true;
    }

    /// <summary>Copies a picture again whose pixels have changed.</summary>
    public static void Refresh(Texture picture)
    {
        if (picture.AtlasEpoch != Epoch || picture.AtlasSize != (picture.Width, picture.Height))
        {
            picture.AtlasEpoch = 0;
            return;
        }
        var atlas = Page;
        var (x, y) = picture.AtlasPlace;
        var width = picture.Width * 4;
        for (var row = -1; row <= picture.Height; row++)
        {
            var from = picture.Pixels.AsSpan(Math.Clamp(row, 0, picture.Height - 1) * width, width);
            var to = atlas.Pixels.AsSpan(((y + 1 + row) * Side + x) * 4, width + 8);
            from.CopyTo(to[4..]);
            from[..4].CopyTo(to);
            from[^4..].CopyTo(to[^4..]);
        }
        atlas.Changed(y, y + picture.Height + 2);
    }

    /// <summary>Takes in a glyph by its coverage, rows from the top down, and gives its texture coordinates.</summary>
    public static Rect Add(ReadOnlySpan<byte> coverage, int rowBytes, int width, int height)
    {
        var atlas = Page;
        var (x, y) = atlas.Reserve(width + 1, height + 1);
        for (var row = 0; row < height; row++)
        {
            var from = coverage.Slice(row * rowBytes, width);
            var to = atlas.Pixels.AsSpan(((y + height - 1 - row) * Side + x) * 4, width * 4);
            for (var i = 0; i < width; i++)
            {
                to[i * 4] = to[i * 4 + 1] = to[i * 4 + 2] = 255;
                to[i * 4 + 3] = from[i];
            }
        }
        atlas.Changed(y, y + height);
        return new((float)x / Side, (float)y / LargestHeight, (float)width / Side, (float)height / LargestHeight);
    }

    private (int X, int Y) Reserve(int width, int height)
    {
        for (var i = 0; i < shelves.Count; i++)
        {
            var shelf = shelves[i];
            if (shelf.Height < height || shelf.Height > height + height / 4 + 2 || shelf.Used + width > Side)
                continue;
            shelves[i] = shelf with { Used = shelf.Used + width };
            return (shelf.Used, shelf.Y);
        }
        while (top + height > Height)
        {
            if (Height == LargestHeight)
            {
                Empty();
                continue;
            }
            Height *= 2;
            var larger = new byte[Side * Height * 4];
            Pixels.CopyTo(larger, 0);
            Pixels = larger;
            Moves++;
            Changed();
        }
        shelves.Add(new(top, height, width));
        top += height;
        return (0, top - height);
    }

    private void Empty()
    {
        shelves.Clear();
        top = 0;
        Array.Clear(Pixels);
        Changed();
        Epoch++;
        Moves++;
    }

    internal static void Reset()
    {
        if (page is { } old)
            DestroyImmediate(old);
        page = null;
        Epoch++;
        Moves++;
    }
}
