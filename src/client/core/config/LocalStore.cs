using System.Diagnostics.CodeAnalysis;
using Brenn.Basic;
using Vexa;

namespace XKit;

/// <summary>
/// A named JSON document. A store of this device is a file that is written at once and starts anew when it can't be parsed;
/// a global one comes with the game's files and changes only in the editor.
/// </summary>
public class LocalStore
{
    private static LocalStore? _default;

    public string name;

    /// <summary>The project's data folder for a global store, else empty.</summary>
    public string editorConfigPath = "";

    public Json? data;

    private LocalStore(string name) => this.name = name;

    public static LocalStore Default => _default ??= Create("Default");

    public static LocalStore Create(string name) => Loaded(new LocalStore(name));

    public static LocalStore CreateGlobalConfig(string name) => Loaded(new LocalStore(name) { editorConfigPath = FileLoaderUtil.GetDocDir() });

    private static LocalStore Loaded(LocalStore store)
    {
        store.Load();
        return store;
    }

    /// <summary>Subfolders are fine, but no name leads out of the stores' folder.</summary>
    public string StorePath
    {
        get
        {
            var folder = XT.CombinPath(editorConfigPath.Length > 0 ? editorConfigPath : Application.PersistentDataPath, "store");
            Directory.CreateDirectory(folder);
            return XT.CombinPath(folder, SafeFileName);
        }
    }

    private string SafeFileName => name.Split('/', '\\').Contains("..")
        ? throw new ArgumentException($"\"{name}\" can not be the name of a store.")
        : name + ".txt";

    private bool IsReadOnly => editorConfigPath.Length > 0 && !(Application.IsEditor && (!Application.IsPlaying || !ConfigPrivate.IsAsRealClient));

    public void Load()
    {
        if (IsReadOnly)
        {
            data = Parse(FileLoader.LoadFileStringByRelativePath("Doc/store/" + SafeFileName)!);
            return;
        }
        var path = StorePath;
        if (!File.Exists(path))
        {
            StartEmpty();
            return;
        }
        var text = File.ReadAllText(path);
        try
        {
            data = Parse(text);
        }
        catch (Exception) when (editorConfigPath.Length == 0)
        {
            File.Delete(path);
            LogMgr.LogError("Json create failed", path, "try again");
            StartEmpty();
        }
    }

    private Json Parse(string text) => Json.Create(text) ?? throw new InvalidDataException($"The store \"{name}\" holds no JSON object.");

    private void StartEmpty()
    {
        data = Json.Create();
        Save();
    }

    public void Save()
    {
        MustBeLoaded();
        Files.WriteStringIntoFile(data.Serialize(), StorePath);
    }

    /// <summary>Deletes the file; the store is unusable until it is loaded again.</summary>
    public void Clear()
    {
        File.Delete(StorePath);
        data = null;
    }

    public void Set(string key, object? value, bool autoSave)
    {
        MustBeLoaded();
        data.SetValue(key, value);
        if (autoSave)
            Save();
    }

    public void SetFloat(string key, float value) => Set(key, value, true);
    public void SetInt(string key, int value) => Set(key, value, true);
    public void SetString(string key, string value) => Set(key, value, true);
    public void SetBool(string key, bool value) => Set(key, value, true);

    public bool GetBool(string key, bool defaultValue) => Get(key, defaultValue, static (json, key) => json.GetBool(key));
    public int GetInt(string key, int defaultValue) => Get(key, defaultValue, static (json, key) => json.GetInt(key));

    /// <summary>The low 8 bits of the number.</summary>
    public int GetByte(string key, int defaultValue) => Get(key, defaultValue, static (json, key) => json.GetByte(key));

    public long GetLong(string key, long defaultValue) => Get(key, defaultValue, static (json, key) => json.GetLong(key));
    public float GetFloat(string key, float defaultValue) => Get(key, defaultValue, static (json, key) => json.GetFloat(key));
    public double GetDouble(string key, double defaultValue) => Get(key, defaultValue, static (json, key) => json.GetDouble(key));
    public string GetString(string key, string defaultValue) => Get(key, defaultValue, static (json, key) => json.GetString(key));

    /// <summary>The default also for a value of another kind.</summary>
    private T Get<T>(string key, T defaultValue, Func<Json, string, T> read)
    {
        if (data is null || !data.HasChild(key))
            return defaultValue;
        try
        {
            return read(data, key);
        }
        catch (Exception)
        {
            return defaultValue;
        }
    }

    [MemberNotNull(nameof(data))]
    private void MustBeLoaded()
    {
        if (data is null)
            throw new InvalidOperationException($"The store \"{name}\" has been cleared.");
    }
}
