using Brenn.Basic;

namespace XKit;

/// <summary>One file of the resource list.</summary>
public class VersionFileItem
{
    /// <summary>Its path in the resource tree.</summary>
    public string name = "";

    /// <summary>Tells one version of the content from another.</summary>
    public string md5 = "";

    /// <summary>The digest of the file as it is stored, in upper case.</summary>
    public string? md5x;

    public int size;

    /// <summary>The shipped file is the current one, not a patched one.</summary>
    public bool isInStreamingPath;

    /// <param name="fileInfo">The entry in the list's file.</param>
    /// <param name="needParseStreaming">Only this device's own list says which copy is current.</param>
    public static VersionFileItem ParseFromJson(Json fileInfo, bool needParseStreaming) => new()
    {
        name = fileInfo.String("name"),
        md5 = fileInfo.String("md5"),
        md5x = fileInfo.Null("md5x") ? null : fileInfo.String("md5x"),
        size = fileInfo.HasChild("size") ? fileInfo.Int("size") : 0,
        isInStreamingPath = needParseStreaming && fileInfo.GetBool("isInStreamingDir"),
    };

    internal Json ToJson() => Json.Create()
        .Add("name", name)
        .Add("md5", md5)
        .Add("md5x", md5x)
        .Add("size", size)
        .Add("isInStreamingDir", isInStreamingPath);
}
