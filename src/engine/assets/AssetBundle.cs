using System.IO.Compression;

namespace Vexa;

/// <summary>
/// Assets that came from outside the program: a ZIP archive with files as <see cref="Resources"/> has them. An asset's name is
/// its file's without folder and ending. What refers to others by path finds them in any open bundle, then in the resources.
/// </summary>
public sealed class AssetBundle : EngineObject
{
    // A few megabytes of an archive can unpack to gigabytes.
    private const long LargestFile = 128 << 20;
    private const long LargestBundle = 1 << 30;

    private static readonly List<AssetBundle> open = [];

    private readonly ZipArchive archive;
    private readonly AssetCache loaded = new();

    private AssetBundle(ZipArchive archive, string name)
    {
        this.archive = archive;
        Name = name;
        open.Add(this);
    }

    internal static IEnumerable<AssetCache> Caches => open.Select(static bundle => bundle.loaded);

    /// <summary>The bundle in a file, or null when it can't be read.</summary>
    public static AssetBundle? LoadFromFile(string path) =>
        Open(path, () => new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete));

    /// <summary>The bundle that the bytes are, or null when they are none.</summary>
    public static AssetBundle? LoadFromMemory(byte[]? bytes) => Open("", () => new MemoryStream(bytes ?? []));

    private static AssetBundle? Open(string path, Func<Stream> openStream)
    {
        Stream? stream = null;
        try
        {
            stream = openStream();
            var archive = new ZipArchive(stream);
            // Reads the list of files, which may be broken too.
            if (archive.Entries.Where(Fits).Sum(static entry => entry.Length) > LargestBundle)
                throw new InvalidDataException($"It unpacks to more than {LargestBundle} bytes.");
            return new(archive, Path.GetFileNameWithoutExtension(path));
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            stream?.Dispose();
            EngineLog.Warning($"No bundle could be opened{(path.Length > 0 ? $" from \"{path}\"" : "")}: {e.Message}");
            return null;
        }
    }

    public T? LoadAsset<T>(string name) where T : EngineObject => (T?)LoadAsset(name, typeof(T));

    /// <summary>The asset of a name, in any case, and type; null when there is none.</summary>
    public EngineObject? LoadAsset(string name, Type type)
    {
        MustExist();
        foreach (var entry in archive.Entries)
        {
            if (IsNamed(entry.Name, name) && Read(entry, type) is { } asset)
                return asset;
        }
        return null;
    }

    /// <summary>Every asset, each as what its file is by nature.</summary>
    public EngineObject[] LoadAllAssets()
    {
        MustExist();
        return [.. archive.Entries.Select(entry => Read(entry, AssetReader.TypeOf(entry.Name))).OfType<EngineObject>()];
    }

    /// <summary>Closes the bundle. What was loaded from it stays, or else is destroyed and reads as missing.</summary>
    public void Unload(bool withAssets)
    {
        if (withAssets)
            loaded.DestroyAll();
        DestroyImmediate(this);
    }

    protected override void OnDestroyed()
    {
        open.Remove(this);
        archive.Dispose();
    }

    /// <summary>Whether a file is meant: by its full name, or by the part before the first dot.</summary>
    private static bool IsNamed(string file, string wanted)
    {
        var dot = file.IndexOf('.');
        return file.Equals(wanted, StringComparison.OrdinalIgnoreCase)
            || dot >= 0 && file.AsSpan(0, dot).Equals(wanted, StringComparison.OrdinalIgnoreCase);
    }

    private EngineObject? Read(ZipArchiveEntry entry, Type type) =>
        loaded.Find(entry.FullName, type)
        ?? Guard.Get(this, (entry, type), static (bundle, wanted) => bundle.Unpack(wanted.entry, wanted.type), $"Read({entry.FullName})", fallback: null);

    private EngineObject? Unpack(ZipArchiveEntry entry, Type type)
    {
        if (!Fits(entry))
            throw new InvalidDataException($"It unpacks to more than {LargestFile} bytes.");
        using var stream = entry.Open();
        var bytes = new byte[entry.Length];
        stream.ReadExactly(bytes);
        return AssetReader.Read(entry.FullName, bytes, type, FindByPath) is { } asset ? loaded.Keep(entry.FullName, type, asset) : null;
    }

    private static bool Fits(ZipArchiveEntry entry) => entry.Length is >= 0 and <= LargestFile;

    private static EngineObject? FindByPath(string path, Type type)
    {
        foreach (var bundle in open)
        {
            foreach (var entry in bundle.archive.Entries)
            {
                if (IsPath(entry.FullName, path) && bundle.Read(entry, type) is { } asset)
                    return asset;
            }
        }
        return Resources.Load(path, type);
    }

    private static bool IsPath(string file, string wanted) =>
        file.StartsWith(wanted, StringComparison.OrdinalIgnoreCase)
        && (file.Length == wanted.Length || file[wanted.Length] == '.' && file.IndexOf('/', wanted.Length) < 0);

    internal static void Reset()
    {
        while (open.Count > 0)
            open[^1].Unload(withAssets: true);
    }
}
