namespace Vexa;

/// <summary>A picture's cell in the atlas; it holds until its page is emptied.</summary>
internal sealed class AtlasSlot(AtlasPage page, int x, int y, int area, Rect place)
{
    private readonly int epoch = page.Epoch;

    public AtlasPage Page => page;
    public int Area => area;

    /// <summary>The picture in the page's texture coordinates.</summary>
    public Rect Place => place;

    public bool IsValid => epoch == page.Epoch;

    /// <summary>The frame in which it was last counted as shown.</summary>
    public int CountedIn { get; set; } = -1;

    /// <summary>Takes over the picture's changed pixels.</summary>
    public void Refresh(Texture picture)
    {
        if (IsValid)
            page.Copy(picture, x, y);
    }
}
