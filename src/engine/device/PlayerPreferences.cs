/*
 * Keeps pairs of strings in a static dictionary, read from a JSON file on first use and written
 * back whole on each change. Floats pass through the string methods as culture-independent text.
 * Values and Save take no lock themselves, so they may only be called while the gate is held.
 */
using System.Globalization;
using System.Text.Json;

namespace Vexa;

/// <summary>
/// Small settings that last from one run to the next, kept in one file of the persistent folder. Every change is saved at
/// once, and from any thread.
/// </summary>
public static class PlayerPreferences
{
    private static readonly Lock gate = new();
    private static Dictionary<string, string>? values;
    private static string? loadedFrom;

    private static string FilePath => Path.Combine(Application.PersistentDataPath, "preferences.json");

    /// <summary>
    /// A missing key gives "", which does not parse, so it ends in the fallback just like text that
    /// is no number.
    /// </summary>
    public static float GetFloat(string key, float fallback = 0) =>
        float.TryParse(GetString(key, ""), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public static void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static string GetString(string key, string fallback = "")
    {
        lock (gate)
            return Values().GetValueOrDefault(key, fallback);
    }

    public static void SetString(string key, string value)
    {
        lock (gate)
        {
            var all = Values();
            // Setting an equal value costs no write to the disk.
            if (all.TryGetValue(key, out var old) && old == value)
                return;
            all[key] = value;
            Save(all);
        }
    }

    public static bool HasKey(string key)
    {
        lock (gate)
            return Values().ContainsKey(key);
    }

    private static Dictionary<string, string> Values()
    {
        var path = FilePath;
        // The path is compared too: when the persistent folder changes, the values are loaded
        // again from the new one.
        if (values is not null && loadedFrom == path)
            return values;
        loadedFrom = path;
        // Assigned before the read, so a missing or unreadable file leaves an empty dictionary,
        // and later calls do not try the file again.
        values = [];
        try
        {
            if (File.Exists(path))
                values = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(path)) ?? [];
        }
        catch (Exception e) when (e is IOException or JsonException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"The player's preferences can not be read and start anew: {e.Message}");
        }
        return values;
    }

    private static void Save(Dictionary<string, string> all)
    {
        try
        {
            Directory.CreateDirectory(Application.PersistentDataPath);
            // Beside and renamed, so that a program that ends meanwhile leaves the old file whole.
            var fresh = FilePath + ".new";
            File.WriteAllText(fresh, JsonSerializer.Serialize(all));
            File.Move(fresh, FilePath, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The new value still holds in memory, and the next change writes the whole dictionary
            // again.
            EngineLog.Error($"The player's preferences can not be saved: {e.Message}");
        }
    }
}
