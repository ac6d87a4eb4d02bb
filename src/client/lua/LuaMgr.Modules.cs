using System.Collections;
using Brenn.Basic;
using LuaBinding;
using Vexa;

namespace XKit;

// Finding and running the script modules. "ui/main_view" in the resource tree is "ui.main_view" to "require".
public partial class LuaMgr
{
    public const string LuaRealtivePath = "Doc/LuaScript";

    // Modules that the others rely on. The scripts require them themselves, all but the first.
    private const string FirstFolder = "prepare_require";
    private const string FirstModule = "init";

    private const int ModulesPerFrame = 10;

    /// <summary>What "require" asks for a module's text.</summary>
    public byte[]? CustomLoaderMethod(string fileName) => FileLoader.LoadFileByRelativePath(PathOf(fileName));

    private static string PathOf(string moduleName) => XT.CombinPath(LuaRealtivePath, moduleName.Replace('.', '/') + ".lua");

    /// <summary>Requires a module and keeps the time it took. The list is always empty: a module's own value stays in Lua.</summary>
    public object?[]? RequireModule(string moduleName)
    {
        var name = "LuaLoad " + moduleName;
        ProfilerMgr.Ins.Start(name);
        var results = LoadModuleByType(moduleName, true, "chunk", null);
        ProfilerMgr.Ins.End(name);
        return results;
    }

    /// <summary>Runs a module's text again; what "require" gives stays as it was.</summary>
    public object?[]? ReloadModule(string moduleName) => LoadModuleByType(moduleName, false, "chunk", null);

    public object?[]? LoadModuleByType(string moduleName, bool useRequire, string chuncName, LuaTable? env) => useRequire
        ? _DoRequire(moduleName, chuncName, env)
        : Excute(FileLoader.LoadFileStringByRelativePath(PathOf(moduleName)), chuncName, env);

    /// <summary>The name comes from a downloaded list, so it is an argument and never part of the text that runs.</summary>
    public object?[]? _DoRequire(string moduleName, string chuncName, LuaTable? env) =>
        luaEnv?.Run("require(...)", chuncName, env, moduleName.Replace('/', '.'));

    public object?[]? Excute(string? code, string chunk, LuaTable? env) => code.Exist() ? luaEnv?.Run(code, chunk, env) : null;

    /// <summary>The text of a local file or a web address. Everything waits until it is there.</summary>
    public static byte[] LoadFile(string filePath)
    {
        string text;
        if (Uri.TryCreate(filePath, UriKind.Absolute, out var address) && !address.IsFile)
        {
            using var request = WebRequest.Get(filePath).Send();
            while (!request.IsDone)
                Thread.Sleep(1);
            text = request.Text;
        }
        else
        {
            // A plain path passes for an address too, but has no escapes.
            text = FileLoader.ReadStringIfFileExist(address is null || Path.IsPathRooted(filePath) ? filePath : address.LocalPath) ?? "";
        }
        LogMgr.LogDebug("file content: ", text);
        return EncodeTools.StringToBytes(text);
    }

    /// <summary>Requires every script of the game, some in each frame so that the bar moves.</summary>
    public IEnumerator _DoLoadLua()
    {
        RequireModule(XT.CombinPath(FirstFolder, FirstModule));
        if (XT.IsEditorAndNotAsRealClient())
            return _LoadLuaInEditor();
        return RequireAll(VersionMgr.Ins.GetNameToPathMap().ValueSeq
            .Filter(static item => item.name.StartsWith(LuaRealtivePath, StringComparison.Ordinal) && IsGameScript(item.name))
            .Map(static item => ModuleName(item.name.Replace(LuaRealtivePath + "/", ""))));
    }

    /// <summary>Takes the scripts as they lie in the project, in any order, so that none comes to rely on one.</summary>
    public IEnumerator _LoadLuaInEditor()
    {
        var root = XT.CombinPath(Application.DataPath, LuaRealtivePath) + "/";
        var modules = new Seq<string>();
        Files.ForEachFile(root, file =>
        {
            var path = file.FullName.Replace('\\', '/').Replace(root, "");
            if (IsGameScript(path))
                modules.Add(ModuleName(path));
        });
        LogMgr.LogDebug("lua file count", modules.Count);
        return RequireAll(modules.Shuffle);
    }

    private static bool IsGameScript(string path) => path.EndsWith(".lua", StringComparison.Ordinal)
        && !path.Contains(FirstFolder + "/") && !FileLoaderUtil.ToolDirNames.Any(path.Contains);

    private static string ModuleName(string path) => path[..^".lua".Length];

    private IEnumerator RequireAll(Seq<string> luaNeedLoadList)
    {
        var bar = GameInitObject.Ins.PreLoader!;
        var weight = bar.ProgressWidget[PreGameLoader.LoadType.LuaModule];
        if (luaNeedLoadList.Count == 0)
            bar.AddProgress(PreGameLoader.LoadType.LuaModule, weight, true);
        for (var i = 0; i < luaNeedLoadList.Count; i++)
        {
            RequireModule(luaNeedLoadList[i]);
            bar.AddProgress(PreGameLoader.LoadType.LuaModule, 1f / luaNeedLoadList.Count * weight, true);
            if (i % ModulesPerFrame == 0)
                yield return null;
        }
    }
}
