using Orlith;

namespace Servers;

/// <summary>Which of the pond's creatures the player has found: most of the first, fewer and fewer further on.</summary>
internal sealed class Handbook
{
    private const uint FirstFish = 3001;
    private const uint FishCount = 240;

    public Handbook()
    {
        for (var place = 0u; place < FishCount; place++)
        {
            // Scattered, but the same at every start.
            if (place * 37 % 100 < 84 - place / 4)
                Found.HandbooksMap[FirstFish + place] = new() { CfgID = FirstFish + place, IsNew = place % 13 == 1 };
        }
    }

    public HandbookData Found { get; } = new();

    /// <summary>Marks entries as seen, and gives those of them that the player has.</summary>
    public uint[] LookAt(IEnumerable<uint> ids)
    {
        var found = ids.Where(Found.HandbooksMap.ContainsKey).ToArray();
        foreach (var id in found)
            Found.HandbooksMap[id].IsNew = false;
        return found;
    }
}
