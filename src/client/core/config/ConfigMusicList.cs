/*
 * Keeps an editable list of music names in a global store that is opened on first use. Reads and
 * edits go through GetList and touch only the loaded document, until Save stores it or Reload
 * loads it again.
 */
using Brenn.Basic;
using XKit;

/// <summary>The pieces of music that are made ready when the game is entered.</summary>
public static class ConfigMusicList
{
    private const string key = "MusicList";
    private static LocalStore? data;

    public static LocalStore Data => data ??= LocalStore.CreateGlobalConfig("ConfigMusicList");

    public static int MusicCount => GetList().Count;

    public static void Reload() => Data.Load();
    public static void Save() => Data.Save();

    public static Json GetList()
    {
        var document = Data.data!;
        return document.HasChild(key) ? document.Child(key)! : document.CreateChild(key, true);
    }

    public static void AddMusic() => GetList().Add("");

    /// <summary>
    /// The index must not be negative. At or past the count this gives an empty string, and
    /// SetMusic does nothing.
    /// </summary>
    public static string GetMusic(int i) => i < MusicCount ? GetList().StringByIndex(i) : "";

    public static void SetMusic(int i, string music)
    {
        if (i < MusicCount)
            GetList().SetValue(i, music);
    }
}
