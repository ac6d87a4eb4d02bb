namespace Vexa;

/// <summary>
/// A few large textures that small pictures are copied into when they are first seen, so that a whole screen goes out in a few
/// draw calls. Only draw lists know of it, and nothing depends on it: what finds no room is drawn from its own texture.
/// </summary>
internal static class Atlas
{
    public const int MostPages = 4;
    private const int LargestPicture = 512;
    private const int FramesBetweenCounts = 30;

    private static readonly List<AtlasPage> pages = [];
    private static bool overflowed;
    private static bool counting;
    private static int lastCount = -FramesBetweenCounts;

    public static IReadOnlyList<AtlasPage> Pages => pages;

    /// <summary>Where a picture that entered before still lies; asking counts as using it.</summary>
    public static AtlasSlot? Find(Texture picture)
    {
        if (picture.Slot is not { IsValid: true } slot)
            return null;
        if (counting && slot.CountedIn != lastCount)
        {
            slot.CountedIn = lastCount;
            slot.Page.AreaInUse += slot.Area;
        }
        return slot;
    }

    /// <summary>Null for a picture that has to stay by itself, and when all pages are full.</summary>
    public static AtlasSlot? Add(Texture picture)
    {
        if (picture is RenderTexture or { Width: > LargestPicture } or { Height: > LargestPicture } or { Repeats: true })
            return null;
        for (var i = 0; i < MostPages; i++)
        {
            if (i == pages.Count)
                pages.Add(new());
            if ((picture.Slot = pages[i].Add(picture)) is not null)
                return Find(picture);
        }
        overflowed = true;
        return null;
    }

    /// <summary>
    /// Wins back room, between two pictures and only after something found none: one frame collects all its triangles anew to
    /// count what is still shown, and before the next the pages that hold mostly other things are emptied.
    /// </summary>
    public static void Sweep()
    {
        if (counting)
        {
            (counting, overflowed) = (false, false);
            foreach (var page in pages)
            {
                if (page.AreaInUse * 2 >= page.AreaTaken)
                    continue;
                page.Empty();
                Marks.Everything();
            }
        }
        else if (overflowed && Time.FrameCount - lastCount >= FramesBetweenCounts)
        {
            (counting, lastCount) = (true, Time.FrameCount);
            foreach (var page in pages)
                page.AreaInUse = 0;
            Marks.Everything();
        }
    }

    public static void Reset()
    {
        foreach (var page in pages)
        {
            page.Empty();
            EngineObject.DestroyImmediate(page);
        }
        pages.Clear();
        (overflowed, counting, lastCount) = (false, false, -FramesBetweenCounts);
    }
}
