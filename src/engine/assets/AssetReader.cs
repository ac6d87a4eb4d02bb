using System.Text;

namespace Vexa;

/// <summary>Makes an asset from a file's bytes; the file's ending says which kind it is.</summary>
public static class AssetReader
{
    /// <summary>Makes the asset of a wanted type, or null when the file holds none such.</summary>
    public delegate EngineObject? Reader(string path, byte[] bytes, Type wanted, AssetFinder findAsset);

    private static readonly Dictionary<string, Reader> readers = new()
    {
        [".tree"] = ReadTemplate,
        [".png"] = PictureReader.Read,
        [".jpg"] = PictureReader.Read,
        [".material"] = MaterialReader.Read,
        [".shader"] = static (_, bytes, wanted, _) => wanted == typeof(Shader) ? new Shader(new TextAsset(bytes).Text) : null,
        [".wav"] = ReadSound,
        [".ogg"] = ReadSound,
        [".mp3"] = ReadSound,
        [".mixer"] = static (_, bytes, wanted, _) => wanted == typeof(AudioMixer) ? new AudioMixer(Encoding.UTF8.GetString(bytes)) : null,
    };

    public static IEnumerable<string> Endings => readers.Keys;

    public static EngineObject? Read(string path, byte[] bytes, Type wanted, AssetFinder findAsset)
    {
        if (!readers.TryGetValue(Path.GetExtension(path).ToLowerInvariant(), out var reader) && wanted != typeof(TextAsset))
            return null;
        var asset = wanted == typeof(TextAsset) ? new TextAsset(bytes) : reader!(path, bytes, wanted, findAsset);
        if (asset is not (null or SceneObject))
            asset.Name = Path.GetFileNameWithoutExtension(path);
        return asset;
    }

    private static AudioClip? ReadSound(string path, byte[] bytes, Type wanted, AssetFinder findAsset) =>
        wanted == typeof(AudioClip) ? AudioClip.Read(Path.GetExtension(path).ToLowerInvariant(), bytes) : null;

    /// <summary>A template is the one root object of its file.</summary>
    private static SceneObject? ReadTemplate(string path, byte[] bytes, Type wanted, AssetFinder findAsset)
    {
        if (!wanted.IsAssignableFrom(typeof(SceneObject)))
            return null;
        var roots = TreeFile.Read(Encoding.UTF8.GetString(bytes), path).Build(findAsset);
        return roots.Count == 1 ? roots[0] : throw new TreeFileException(path, 1, "a template has one root object");
    }
}
