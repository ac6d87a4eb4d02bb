using System.Runtime.InteropServices;

namespace Vexa;

/// <summary>One texture of the atlas, filled shelf by shelf and emptied only as a whole.</summary>
internal sealed class AtlasPage : Texture
{
    public const int Side = 2048;

    /// <summary>How often a page is halved for drawing it small.</summary>
    public const int MipLevels = 2;

    /// <summary>
    /// A pixel of the smallest level. Cells begin at multiples of it and repeat their picture's edge so far, so that no level
    /// mixes neighbours and filtering finds none.
    /// </summary>
    public const int Margin = 1 << MipLevels;

    private record struct Shelf(int Y, int Height, int Used);

    private readonly List<Shelf> shelves = [];
    private int top;

    public AtlasPage()
        : base(Side, Side) => Name = "atlas page";

    /// <summary>Counts the times it was emptied.</summary>
    public int Epoch { get; private set; }

    public int AreaTaken { get; private set; }

    /// <summary>What the last count found to be shown.</summary>
    public int AreaInUse { get; set; }

    /// <summary>Null when there is no room.</summary>
    public AtlasSlot? Add(Texture picture)
    {
        var (width, height) = (CellLength(picture.Width), CellLength(picture.Height));
        if (Reserve(width, height) is not var (x, y))
            return null;
        AreaTaken += width * height;
        Copy(picture, x, y);
        var place = new Rect((float)(x + Margin) / Side, (float)(y + Margin) / Side, (float)picture.Width / Side, (float)picture.Height / Side);
        return new(this, x, y, width * height, place);
    }

    /// <summary>Fills the cell that begins at a place.</summary>
    public void Copy(Texture picture, int x, int y)
    {
        var (width, height) = (CellLength(picture.Width), CellLength(picture.Height));
        var source = MemoryMarshal.Cast<byte, uint>(picture.Pixels.AsSpan());
        var target = MemoryMarshal.Cast<byte, uint>(Pixels.AsSpan());
        for (var row = 0; row < height; row++)
        {
            var from = source.Slice(Math.Clamp(row - Margin, 0, picture.Height - 1) * picture.Width, picture.Width);
            var to = target.Slice((y + row) * Side + x, width);
            to[..Margin].Fill(from[0]);
            from.CopyTo(to[Margin..]);
            to[(Margin + from.Length)..].Fill(from[^1]);
        }
        Changed(y, y + height);
    }

    public void Empty()
    {
        shelves.Clear();
        (top, AreaTaken) = (0, 0);
        Epoch++;
    }

    private static int CellLength(int pixels) => (pixels + Margin - 1) / Margin * Margin + 2 * Margin;

    private (int X, int Y)? Reserve(int width, int height)
    {
        foreach (ref var shelf in CollectionsMarshal.AsSpan(shelves))
        {
            if (shelf.Height < height || shelf.Height > height + height / 4 || shelf.Used + width > Side)
                continue;
            shelf.Used += width;
            return (shelf.Used - width, shelf.Y);
        }
        if (top + height > Side)
            return null;
        shelves.Add(new(top, height, width));
        top += height;
        return (0, top - height);
    }
}
