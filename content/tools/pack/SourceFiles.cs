using System.Text;
using XKit;

namespace Pack;

/// <summary>The files that the game is made of, by their path below "content".</summary>
internal sealed class SourceFiles
{
    private static readonly string[] folders = ["bundles", "scripts", "store", "tables"];
    private static readonly string[] settingFiles = [ConstMgr.FILE_NAME, CryptoUtil.KeyFile, PlatformSetting.FILE_NAME];

    public SourceFiles(string content)
    {
        Shipped = Collect(content);
        Updated = new(Shipped, StringComparer.Ordinal);
        var update = Collect(Path.Combine(content, "update"));
        foreach (var (path, file) in update)
            Updated[path] = file;

        Settings = [.. settingFiles.Select(name => Path.Combine(content, name)).Where(File.Exists)];

        var mark = new StringBuilder();
        var tool = typeof(SourceFiles).Assembly.Location;
        foreach (var file in Shipped.Values.Concat(update.Values).Concat(Settings).Append(tool))
            mark.AppendLine($"{file} {new FileInfo(file).Length} {File.GetLastWriteTimeUtc(file).Ticks}");
        Mark = XT.MD5ByString(mark.ToString());
    }

    public SortedDictionary<string, string> Shipped { get; }

    /// <summary>The next version.</summary>
    public SortedDictionary<string, string> Updated { get; }

    /// <summary>The build's own files, which ship as they are.</summary>
    public string[] Settings { get; }

    /// <summary>Changes with any of the files.</summary>
    public string Mark { get; }

    private static SortedDictionary<string, string> Collect(string root)
    {
        var files = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (var folder in folders.Select(name => Path.Combine(root, name)).Where(Directory.Exists))
        {
            foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
                files[Path.GetRelativePath(root, file).Replace('\\', '/')] = file;
        }
        return files;
    }
}
