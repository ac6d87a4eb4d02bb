namespace Vexa;

/// <summary>
/// Reads a picture as a texture or as a sprite. A text beside it, "panel.png.txt", may say more:
/// <code>
/// border: 12, 12, 12, 12    left, bottom, right, top: edges that keep their size
/// pivot: 0.5, 0             the point that stands at the object's position
/// pixelsPerUnit: 100        pixels to a unit of the world
/// repeats: true             the texture goes on beyond its edges
/// </code>
/// </summary>
internal static class PictureReader
{
    public static EngineObject? Read(string path, byte[] bytes, Type wanted, AssetFinder findAsset)
    {
        if (wanted == typeof(Sprite))
            return findAsset(path, typeof(Texture)) is Texture source ? MakeSprite(source, SettingsOf(path, findAsset)) : null;
        var texture = Texture.FromImage(bytes);
        texture.Repeats = SettingsOf(path, findAsset).Any(s => s.Name == "repeats" && ValueText.Read<bool>(s.Value));
        return texture;
    }

    private static IEnumerable<(string Name, string Value)> SettingsOf(string path, AssetFinder findAsset) =>
        (findAsset(path + ".txt", typeof(TextAsset)) as TextAsset)?.Settings ?? [];

    private static Sprite MakeSprite(Texture texture, IEnumerable<(string Name, string Value)> settings)
    {
        var (border, pivot, pixelsPerUnit) = (default(Vector4), new Vector2(0.5f, 0.5f), 100f);
        foreach (var (name, value) in settings)
        {
            switch (name)
            {
                case "border":
                    border = ValueText.Read<Vector4>(value);
                    break;
                case "pivot":
                    pivot = ValueText.Read<Vector2>(value);
                    break;
                case "pixelsPerUnit":
                    pixelsPerUnit = ValueText.Read<float>(value);
                    break;
            }
        }
        return new(texture, new(0, 0, texture.Width, texture.Height), pivot, border, pixelsPerUnit);
    }
}
