using Vexa;

namespace XKit;

/// <summary>Pictures and materials by path, and sprites from the bytes of a picture.</summary>
public class ImageUtil
{
    private static readonly Vector2 centre = new(0.5f, 0.5f);
    private static ImageUtil? instance;

    public static ImageUtil GetInstance() => instance ??= new ImageUtil();

    public Sprite? GetSpriteByPath(string path) => PrefabCacheUtil.GetAssetsFromMapWithT<Sprite>(path);
    public Texture? GetTexutreByPath(string path) => PrefabCacheUtil.GetAssetsFromMapWithT<Texture>(path);
    public Material? GetMaterialByPath(string path) => PrefabCacheUtil.GetAssetsFromMapWithT<Material>(path);

    /// <summary>A new sprite over the whole texture at a path, which must be there.</summary>
    public Sprite GetSpriteFromTexture(string path) => WholeOf(GetTexutreByPath(path) ?? throw new MissingObjectException(typeof(Texture)));

    /// <summary>A new sprite of a PNG or JPEG file.</summary>
    public Sprite CreateSprite(byte[] bData) => WholeOf(Texture.FromImage(bData));

    private static Sprite WholeOf(Texture texture) => new(texture, new(0, 0, texture.Width, texture.Height), centre);
}
