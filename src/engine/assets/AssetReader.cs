using System.Text;

namespace Vexa;

/// <summary>Makes an asset from a file's bytes; the file's ending says which kind it is.</summary>
public static class AssetReader
{
    /// <summary>Makes the asset of a wanted type, or null when the file holds none such.</summary>
    public delegate EngineObject? Reader(string path, byte[] bytes, Type wanted, AssetFinder findAsset);

    private static readonly Dictionary<string, (Type Type, Reader Read)> readers = new()
    {
        [".tree"] = (typeof(SceneObject), ReadTemplate),
        [".png"] = (typeof(Texture), PictureReader.Read),
        [".jpg"] = (typeof(Texture), PictureReader.Read),
        [".material"] = (typeof(Material), MaterialReader.Read),
        [".mesh"] = (typeof(Mesh), MeshReader.Read),
        [".shader"] = (typeof(Shader), static (_, bytes, _, _) => new Shader(new TextAsset(bytes).Text)),
        [".wav"] = (typeof(AudioClip), ReadSound),
        [".ogg"] = (typeof(AudioClip), ReadSound),
        [".mp3"] = (typeof(AudioClip), ReadSound),
        [".clip"] = (typeof(AnimationClip), static (_, bytes, _, _) => new AnimationClip(new TextAsset(bytes).Text)),
        [".controller"] = (typeof(AnimatorController), static (path, bytes, _, findAsset) => new AnimatorController(path, new TextAsset(bytes), findAsset)),
        [".skeleton"] = (typeof(Quillon.SkeletonData), Quillon.SkeletonReader.Read),
        [".mixer"] = (typeof(AudioMixer), static (_, bytes, _, _) => new AudioMixer(new TextAsset(bytes).Text)),
        [".manifest"] = (typeof(AssetBundleManifest), static (_, bytes, _, _) => new AssetBundleManifest(new TextAsset(bytes))),
    };

    /// <summary>What is being read, each for the sake of the one before.</summary>
    private static readonly HashSet<(string Path, Type Wanted)> reading = [];

    public static IEnumerable<string> Endings => readers.Keys.Append(".txt");

    /// <summary>What a file is by nature; any can be read as a <see cref="TextAsset"/> too, and a picture as a sprite.</summary>
    public static Type TypeOf(string file) => readers.TryGetValue(Path.GetExtension(file).ToLowerInvariant(), out var reader) ? reader.Type : typeof(TextAsset);

    public static EngineObject? Read(string path, byte[] bytes, Type wanted, AssetFinder findAsset)
    {
        if (!reading.Add((path, wanted)))
            throw new InvalidDataException($"\"{path}\" needs itself");
        try
        {
            return ReadNew(path, bytes, wanted, findAsset);
        }
        finally
        {
            reading.Remove((path, wanted));
        }
    }

    private static EngineObject? ReadNew(string path, byte[] bytes, Type wanted, AssetFinder findAsset)
    {
        var nature = TypeOf(path);
        EngineObject? asset = null;
        if (wanted == typeof(TextAsset) || nature == typeof(TextAsset) && wanted.IsAssignableFrom(nature))
            asset = new TextAsset(bytes);
        else if (wanted.IsAssignableFrom(nature) || wanted == typeof(Sprite) && nature == typeof(Texture))
            asset = readers[Path.GetExtension(path).ToLowerInvariant()].Read(path, bytes, wanted, findAsset);
        if (asset is not (null or SceneObject))
            asset.Name = Path.GetFileNameWithoutExtension(path);
        return asset;
    }

    private static AudioClip? ReadSound(string path, byte[] bytes, Type wanted, AssetFinder findAsset) => AudioClip.Read(path, bytes);

    /// <summary>A template is the one root object of its file.</summary>
    private static SceneObject? ReadTemplate(string path, byte[] bytes, Type wanted, AssetFinder findAsset)
    {
        var roots = TreeFile.Read(Encoding.UTF8.GetString(bytes), path).Build(findAsset);
        return roots.Count == 1 ? roots[0] : throw new TreeFileException(path, 1, "a template has one root object");
    }
}
