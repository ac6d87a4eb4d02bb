namespace Brenn.Basic;

/// <summary>Readers over JSON files. A file is read once; later changes of it aren't seen.</summary>
public static class JsonReaderManager
{
    private static readonly Map<string, Json?> jsonPool = [];

    /// <summary>Without defaults when the file is missing or empty; it is looked for again next time.</summary>
    public static JsonReader CreateReader(string path)
    {
        if (!jsonPool.TryGetValue(path, out var document))
        {
            var text = Files.ReadStringIfFileExist(path);
            if (text.Exist())
            {
                document = Json.Create(text);
                jsonPool.Add(path, document);
            }
        }
        return new JsonReader(document);
    }
}
