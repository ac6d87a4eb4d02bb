using System.Text;
using XKit;

namespace Pack;

/// <summary>The files that the game is made of, by their path below "content". Where the update has one too, both stand there.</summary>
internal sealed class SourceFiles
{
    private static readonly string[] folders = ["bundles", "scripts", "store", "tables"];
    private static readonly string[] settingFiles = [ConstMgr.FILE_NAME, CryptoUtil.KeyFile, PlatformSetting.FILE_NAME];

    public SourceFiles(string content)
    {
        var (shipped, update) = (Collect(content).ToArray(), Collect(Path.Combine(content, "update")));
        Shipped = ByPath(shipped);
        Updated = ByPath(shipped.Concat(update));
        Settings = [.. settingFiles.Select(name => Path.Combine(content, name)).Where(File.Exists)];
        Web = [.. Below(Path.Combine(content, "web"))];

        var mark = new StringBuilder();
        var tool = typeof(SourceFiles).Assembly.Location;
        foreach (var file in Updated.Values.SelectMany(static files => files).Concat(Settings).Concat(Web.Select(static f => f.File)).Append(tool))
            mark.AppendLine($"{file} {new FileInfo(file).Length} {File.GetLastWriteTimeUtc(file).Ticks}");
        Mark = XT.MD5ByString(mark.ToString());
    }

    public SortedDictionary<string, string[]> Shipped { get; }

    /// <summary>The next version.</summary>
    public SortedDictionary<string, string[]> Updated { get; }

    /// <summary>The build's own files, which ship as they are.</summary>
    public string[] Settings { get; }

    /// <summary>What the web host serves as it is, by its path there.</summary>
    public (string Path, string File)[] Web { get; }

    /// <summary>Changes with any of the files.</summary>
    public string Mark { get; }

    private static IEnumerable<(string Path, string File)> Collect(string root) =>
        folders.SelectMany(name => Below(Path.Combine(root, name)).Select(f => ($"{name}/{f.Path}", f.File)));

    private static IEnumerable<(string Path, string File)> Below(string folder) => Directory.Exists(folder)
        ? Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Select(file => (Path.GetRelativePath(folder, file).Replace('\\', '/'), file))
        : [];

    private static SortedDictionary<string, string[]> ByPath(IEnumerable<(string Path, string File)> files) =>
        new(files.GroupBy(static f => f.Path, static f => f.File).ToDictionary(static g => g.Key, static g => g.ToArray()), StringComparer.Ordinal);
}
