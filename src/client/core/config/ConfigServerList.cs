/*
 * Keeps one list of server entries for each field in a global store that is opened on first use.
 * Lookups and edits go through GetList and work on the loaded document; edits last only once Save
 * is called. Servers are found by description, channel or index.
 */
using Brenn.Basic;
using Vexa;
using XKit;

/// <summary>The servers a developer can choose from, in fields (see <see cref="ConfigServerField"/>).</summary>
public static class ConfigServerList
{
    private static LocalStore? data;

    public static LocalStore Data => data ??= LocalStore.CreateGlobalConfig("ConfigServerList");

    public static void Reload() => Data.Load();
    public static void Save() => Data.Save();

    public static Json GetList(string field)
    {
        var document = Data.data!;
        // Asking for an unknown field creates it, so even a count or a lookup can add an empty
        // list to the document.
        return document.HasChild(field) ? document.Child(field)! : document.CreateChild(field, true);
    }

    public static void AddServer(string field)
    {
        var server = GetList(field).CreateSeqChild();
        // A new entry has channel 0, so FirstOfChannelIndex finds it when asked for that channel.
        server.Add("desc", "").Add("ip", "").Add("port", 0).Add("channel", 0).Add("language", "");
    }

    public static void AddServer(string field, Json server) => GetList(field).Add(server);

    public static void DelServer(string field, int index) => GetList(field).Del(index);

    public static int ServerCount(string field) => GetList(field).Count;

    public static Json? GetServer(string field, string desc) => GetServer(field, desc, out _);

    public static int GetServerIdx(string field, string desc)
    {
        GetServer(field, desc, out var index);
        return index;
    }

    /// <summary>
    /// Walks the list and returns the first match, so a later server with the same description
    /// stays hidden. A miss logs an error and gives null with index -1.
    /// </summary>
    private static Json? GetServer(string field, string desc, out int index)
    {
        var list = GetList(field);
        for (index = 0; index < list.Count; index++)
        {
            if (list[index] is Json server && server.GetString("desc") == desc)
                return server;
        }
        index = -1;
        EngineLog.Error("没有从服务器列表" + field + "中找到名为" + desc + "的服务器");
        return null;
    }

    /// <summary>
    /// Also takes the first match, but a miss is silent: null and -1.
    /// </summary>
    public static int FirstOfChannelIndex(string field, int channel, out Json? server)
    {
        var list = GetList(field);
        for (var i = 0; i < list.Count; i++)
        {
            if (list[i] is Json candidate && candidate.GetInt("channel") == channel)
            {
                server = candidate;
                return i;
            }
        }
        server = null;
        return -1;
    }

    public static Json? GetServer(string field, int index)
    {
        var list = GetList(field);
        // Only the upper bound is checked, so callers must catch a -1 from the searches first. An
        // entry that isn't a Json gives null, as does an index past the end.
        return index < list.Count ? list[index] as Json : null;
    }

    public static void Clear(string field) => GetList(field).SeqData.Clear();
}
