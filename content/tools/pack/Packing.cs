using System.Text.Json.Nodes;
using Vexa;
using XKit;

namespace Pack;

/// <summary>
/// Turns the game's sources into the tree that ships with the client, and into a newer one for the content server: there, what
/// lies in "update" takes the place of the files of the same names, and of a table only the rows with the same ids. Each
/// packing gives that one another version, so that players who have the last one get what has changed.
/// </summary>
public static class Packing
{
    /// <summary>Does nothing while both trees are there and the sources are those of the last time.</summary>
    public static void Run(string content, string shipped, string server)
    {
        var sources = new SourceFiles(content);
        var mark = Path.Combine(shipped, "packed");
        if (Directory.Exists(server) && File.Exists(mark) && File.ReadAllText(mark) == sources.Mark)
            return;

        var (shippedFiles, serverFiles) = (Path.Combine(shipped, FileLoaderUtil.PathNameAndroid), Path.Combine(server, FileLoaderUtil.PathNameAndroid));
        var lastUpdate = VersionOf(Path.Combine(serverFiles, VersionMgr.md5FileName), "version");
        foreach (var tree in (string[])[shipped, server])
        {
            if (Directory.Exists(tree))
                Directory.Delete(tree, true);
            Directory.CreateDirectory(tree);
        }
        foreach (var file in sources.Settings)
            File.Copy(file, Path.Combine(shipped, Path.GetFileName(file)));
        foreach (var (path, file) in sources.Web)
        {
            var copy = new FileInfo(Path.Combine(server, path));
            copy.Directory!.Create();
            File.Copy(file, copy.FullName);
        }
        // The cipher finds its key where the client does.
        Application.StreamingAssetsPath = Path.GetFullPath(shipped);

        var build = Path.Combine(content, ConstMgr.FILE_NAME);
        var (code, version) = (VersionOf(build, "appCode"), VersionOf(build, "hotfixCode"));
        GameTree.Write(sources.Shipped, shippedFiles, code, version);
        GameTree.Write(sources.Updated, serverFiles, code, Math.Max(version, lastUpdate) + 1);
        File.WriteAllText(mark, sources.Mark);
    }

    private static int VersionOf(string file, string key) => File.Exists(file) ? (int)JsonNode.Parse(File.ReadAllText(file))![key]! : 0;
}
