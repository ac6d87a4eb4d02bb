using System.Text.Json;
using XKit;

/// <summary>What a build knows of its platform, from "platform.txt" beside "appConst.txt". A missing key has the value given here.</summary>
public sealed class PlatformSetting
{
    public const string FILE_NAME = "platform.txt";

    private static readonly JsonSerializerOptions format = new() { IncludeFields = true };
    private static PlatformSetting? ins;

    /// <summary>The class of the app's main activity, where there are such.</summary>
    public string activity = "";

    /// <summary>The channel's key for this game.</summary>
    public string appKey = "";

    /// <summary>The game's id at the crash-report service; without one nothing is reported.</summary>
    public string crashAgentId = "";

    /// <summary>Where the intro video and the legal pages come from: "https://HOST".</summary>
    public string webHost = "";

    /// <summary>Who the stand-in for the channel logs in: a number and a name.</summary>
    public long accountID = 10001;

    public string accountName = "player";

    /// <summary>Whether payments with the stand-in succeed.</summary>
    public bool freePayments;

    public static PlatformSetting Ins => ins ??= FileLoader.IsStreamingAssetsExists(FILE_NAME)
        ? JsonSerializer.Deserialize<PlatformSetting>(FileLoader.LoadFileStringFromStreamingAssetsPath(false, FILE_NAME), format)!
        : new PlatformSetting();
}
