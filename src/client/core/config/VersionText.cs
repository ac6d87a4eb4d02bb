/// <summary>Three numbers joined by ".".</summary>
internal static class VersionText
{
    public static int[] Read(string text)
    {
        var numbers = new int[3];
        var parts = text.Split('.');
        // A failed parse leaves 0 in its place and a fourth part is ignored: "1.x.3.4" gives 1, 0,
        // 3.
        for (var i = 0; i < Math.Min(numbers.Length, parts.Length); i++)
            _ = int.TryParse(parts[i], out numbers[i]);
        return numbers;
    }
}
