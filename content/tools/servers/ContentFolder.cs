using System.Text.Json.Nodes;
using Orlith;

namespace Servers;

/// <summary>The files that clients can patch themselves with; "android/md5.txt" lists them and says their version.</summary>
internal sealed class ContentFolder(string path)
{
    private readonly string root = Path.GetFullPath(path) + Path.DirectorySeparatorChar;

    /// <summary>Null when there is no such file, or when it lies elsewhere.</summary>
    public string? FileOf(string urlPath)
    {
        var file = Path.GetFullPath(root + Uri.UnescapeDataString(urlPath));
        return file.StartsWith(root, StringComparison.Ordinal) && File.Exists(file) ? file : null;
    }

    public HotfixData? PatchFor(int clientCode, int clientVersion, string address)
    {
        if (FileOf("android/md5.txt") is not { } file)
            return null;
        var list = JsonNode.Parse(File.ReadAllText(file))!;
        int code = (int?)list["code"] ?? 0, version = (int?)list["version"] ?? 0;
        return new HotfixData { Enable = code != clientCode || version > clientVersion, CodeVersion = code, AppVersion = version, Uris = { address } };
    }
}
