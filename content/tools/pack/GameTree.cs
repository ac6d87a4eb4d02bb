/*
 * Writes one version of the game's files into a folder, then the list of their names, digests and
 * sizes. Write sorts the sources by the start of their paths, Bundles.Make and TableFile.Read
 * supply the bytes of bundles and tables, and Add stores each file and enters it in the list. The
 * list is written last, since it has to hold what every Add has noted.
 */
using System.Text;
using System.Text.Json.Nodes;
using Orlith;
using XKit;

namespace Pack;

/// <summary>One version of the game's files as the client reads them, with the list that names them all.</summary>
internal sealed class GameTree
{
    private const string Scripts = "scripts/";
    private const string Tables = "tables/";
    private const string Store = "store/";

    private readonly string folder;
    private readonly JsonArray list = [];

    private GameTree(string folder) => this.folder = folder;

    public static void Write(IReadOnlyDictionary<string, string[]> sources, string folder, int code, int version)
    {
        var tree = new GameTree(folder);
        foreach (var (path, files) in sources)
        {
            // The last file of a path is the one that counts, so an update replaces a script as a
            // whole. Only tables are given all their files, whose rows are then merged.
            if (path.StartsWith(Scripts, StringComparison.Ordinal))
                tree.Add($"{LuaMgr.LuaRealtivePath}/{path[Scripts.Length..]}", File.ReadAllBytes(files[^1]));
            else if (path.StartsWith(Store, StringComparison.Ordinal))
                tree.Add("Doc/" + path, File.ReadAllBytes(files[^1]));
            else if (path.StartsWith(Tables, StringComparison.Ordinal))
                foreach (var (table, bytes) in TableFile.Read(files))
                    tree.Add($"Doc/excel/{table}.data", bytes);
        }
        tree.Add($"{LuaMgr.LuaRealtivePath}/prepare_require/opcode.lua", Encoding.UTF8.GetBytes(OpcodesForScripts()));
        foreach (var (name, bytes) in Bundles.Make(sources.ToDictionary(static source => source.Key, static source => source.Value[^1])))
            tree.Add(name, bytes);

        var json = new JsonObject { ["code"] = code, ["version"] = version, ["filesMd5"] = tree.list };
        File.WriteAllText(Path.Combine(folder, VersionMgr.md5FileName), json.ToJsonString());
    }

    private void Add(string name, byte[] bytes)
    {
        // Encryption comes before the digest and the size, so that the list describes the bytes as
        // they lie on disk.
        if (FileLoader.IsCryptoFile(name))
            bytes = CryptoUtil.EncryptByte(bytes);
        var file = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, bytes);
        var digest = XT.MD5ByBytes(bytes);
        list.Add(new JsonObject { ["name"] = name, ["md5"] = digest, ["md5x"] = digest, ["size"] = bytes.Length });
    }

    /// <summary>Scripts name a message; the wire wants its number.</summary>
    private static string OpcodesForScripts() =>
        "return {\n" + string.Concat(typeof(Opcode).GetFields().Where(static field => field.IsLiteral).Select(static field => $"  {field.Name} = {field.GetRawConstantValue()},\n")) + "}\n";
}
