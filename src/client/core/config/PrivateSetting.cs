using Brenn.Basic;
using XKit;

/// <summary>Settings of a developer's working copy: a JSON file in the repository's "private" folder, saved at every change.</summary>
internal sealed class PrivateSetting(string fileName)
{
    private Json? data;

    public string Path => XT.CombinPath(FileLoaderUtil.GetRepositoryRootDir(), "private/" + fileName);

    public Json Data => data ??= Load();

    private Json Load()
    {
        var path = Path;
        if (!File.Exists(path))
            return Json.Create();
        return Json.Create(File.ReadAllText(path)) ?? throw new InvalidDataException($"\"{path}\" holds no JSON object.");
    }

    /// <summary>The kind of the default decides how the value is read; one of another kind gives the default.</summary>
    public T GetValue<T>(string key, T defaultValue)
    {
        var document = Data;
        if (!document.HasChild(key))
            return defaultValue;
        try
        {
            return (T)(object)(defaultValue switch
            {
                bool => document.GetBool(key),
                int => document.GetInt(key),
                _ => document.GetString(key),
            });
        }
        catch (Exception)
        {
            return defaultValue;
        }
    }

    public void SetValue(string key, object? value)
    {
        Data.SetValue(key, value);
        Files.WriteStringIntoFile(Data.Serialize(), Path);
    }
}
