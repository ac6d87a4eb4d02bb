using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Brenn.Basic;
using XKit;

/// <summary>
/// What the build says of itself in "appConst.txt", which lies beside the game's shipped files. Read once; a missing file or
/// key gives the defaults.
/// </summary>
public static class ConstMgr
{
    /// <summary>The file's keys, in the order in which they are written.</summary>
    public class ConstInfo
    {
        public string version = "";
        public int appCode;
        public int hotfixCode;
        public int channel;
        public string language = "";
        public string serverName = "";
        public List<string> serverAllAddress = [];
        public int serverPort;
        public string logType = "";
    }

    public const string FILE_NAME = "appConst.txt";

    private static readonly JsonSerializerOptions format = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    private static ConstInfo? info;

    public static ConstInfo Info => info ??= Load();

    /// <summary>Always three numbers; what is missing or no number is 0.</summary>
    public static int[] Version
    {
        get => VersionText.Read(Info.version);
        set => Info.version = value.Length > 0 ? string.Join('.', value) : throw new ArgumentOutOfRangeException(nameof(value));
    }

    public static string VersionString => Info.version;

    public static int AppCode
    {
        get => Info.appCode;
        set => Info.appCode = value;
    }

    public static int HotfixCode
    {
        get => Info.hotfixCode;
        set => Info.hotfixCode = value;
    }

    public static int Channel
    {
        get => Info.channel;
        set => Info.channel = value;
    }

    public static string Language
    {
        get => Info.language;
        set => Info.language = value;
    }

    public static string ServerName
    {
        get => Info.serverName;
        set => Info.serverName = value;
    }

    public static List<string> ServerAllAddress
    {
        get => Info.serverAllAddress;
        set => Info.serverAllAddress = value;
    }

    public static int ServerPort
    {
        get => Info.serverPort;
        set => Info.serverPort = value;
    }

    /// <summary>An unknown level reads as errors only.</summary>
    public static EngineLogLevel LogType
    {
        get => Enum.TryParse<EngineLogLevel>(Info.logType, out var level) && Enum.IsDefined(level) ? level : EngineLogLevel.Error;
        set => Info.logType = value.ToString();
    }

    public static void Save() =>
        Files.WriteStringIntoFile(JsonSerializer.Serialize(Info, format), XT.CombinPath(FileLoaderUtil.GetStreamingPath(), FILE_NAME));

    private static ConstInfo Load()
    {
        if (!FileLoader.IsStreamingAssetsExists(FILE_NAME))
            return new ConstInfo();
        var text = FileLoader.LoadFileStringFromStreamingAssetsPath(false, FILE_NAME);
        LogMgr.LogDebug("try parse ConstInfoMgr", text);
        var keys = JsonNode.Parse(text)?.AsObject() ?? throw new InvalidDataException(FILE_NAME + " holds no JSON object.");
        // A key without a value counts as missing.
        foreach (var empty in keys.Where(static key => key.Value is null).ToArray())
            keys.Remove(empty.Key);
        return keys.Deserialize<ConstInfo>(format)!;
    }
}
