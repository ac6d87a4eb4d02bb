/*
 * Groups the files below "bundles/" by folder and zips each group into one bundle. Make first maps
 * the asset paths to their bundles, then UsedBy looks up words of the text assets in that map to
 * find the other bundles needed. A manifest follows each bundle, and a last archive holds the
 * dependency lines of them all. Make is lazy, so files are read while the caller walks through the
 * result.
 */
using System.IO.Compression;
using System.Text;
using XKit;

namespace Pack;

/// <summary>
/// Makes an asset bundle of every folder below "bundles". Texts among the assets name what they use by its path, which tells
/// the bundles that have to be open with theirs.
/// </summary>
internal static class Bundles
{
    private const string Folder = "bundles/";

    // Only the content may tell one version from another.
    private static readonly DateTimeOffset noTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
    private static readonly string[] packedAlready = [".png", ".jpg", ".ogg", ".mp3"];
    private static readonly string[] texts = [".tree", ".material", ".controller", ".skeleton"];

    public static IEnumerable<(string Name, byte[] Bytes)> Make(IReadOnlyDictionary<string, string> sources)
    {
        var assets = sources.Where(static source => source.Key.StartsWith(Folder, StringComparison.Ordinal))
            .Select(static source => (Path: source.Key[Folder.Length..], File: source.Value)).ToArray();
        var bundleOf = new Dictionary<string, string>();
        // Both spellings lead to the bundle, so a text may write "ui/coin.png" or "ui/coin". Files
        // that differ only in their ending share a folder, hence a bundle, and can't contradict
        // each other.
        foreach (var (path, _) in assets)
            bundleOf[path] = bundleOf[WithoutEnding(path)] = BundleOf(path);

        var all = new StringBuilder();
        foreach (var bundle in assets.GroupBy(static asset => BundleOf(asset.Path)))
        {
            var needed = bundle.SelectMany(asset => UsedBy(asset.File, bundleOf)).Where(other => other != bundle.Key).Distinct().Order(StringComparer.Ordinal);
            var line = $"{bundle.Key}: {string.Join(", ", needed)}\n";
            all.Append(line);
            yield return (bundle.Key, Zip(bundle.Select(static asset => (asset.Path, File.ReadAllBytes(asset.File)))));
            yield return (bundle.Key + ".manifest", Encoding.UTF8.GetBytes(line + string.Concat(bundle.Select(static asset => asset.Path + "\n"))));
        }
        // Has to come last, as the collected lines are complete only once the loop has gone
        // through all bundles.
        yield return (FileLoaderUtil.PathNameAndroid, Zip([("AssetBundleManifest.manifest", Encoding.UTF8.GetBytes(all.ToString()))]));
    }

    private static string BundleOf(string path) =>
        $"{AssetBundleUtil.assetsBundleResPath}/{Path.GetDirectoryName(path)}{AssetBundleUtil.AssetBundleExt}".ToLowerInvariant();

    private static string WithoutEnding(string path) => path[..^Path.GetExtension(path).Length];

    private static IEnumerable<string> UsedBy(string file, Dictionary<string, string> bundleOf)
    {
        if (!texts.Contains(Path.GetExtension(file)))
            yield break;
        foreach (var line in File.ReadLines(file))
        {
            // Takes what follows the last space, or the whole line when there is none: LastIndexOf
            // then gives -1 and the slice starts at 0. Only an exact match with a known path
            // counts as a use.
            var value = line[(line.LastIndexOf(' ') + 1)..];
            if (bundleOf.TryGetValue(value, out var bundle))
                yield return bundle;
        }
    }

    private static byte[] Zip(IEnumerable<(string Path, byte[] Bytes)> assets)
    {
        var zipped = new MemoryStream();
        using (var archive = new ZipArchive(zipped, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (path, bytes) in assets)
            {
                var entry = archive.CreateEntry(path, packedAlready.Contains(Path.GetExtension(path)) ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
                entry.LastWriteTime = noTime;
                using var stream = entry.Open();
                stream.Write(bytes);
            }
        }
        // Disposing the archive writes the zip's central directory, so the bytes may be taken only
        // after the using block.
        return zipped.ToArray();
    }
}
