using System.Text;
using Vexa;
using XKit;

namespace Tests;

/// <summary>A game whose scripts a test wrote: they are shipped, enciphered and listed, and the real host enters with them.</summary>
public sealed class ScriptedGame : IDisposable
{
    /// <summary>What every game's scripts bring: a class factory that finds classes among the globals, and a record of calls.</summary>
    public const string Basics = """
        calls = {}
        function note(...) calls[#calls + 1] = table.concat({ ... }, ' ') end
        function CreateByClass(name) return _G[name] and setmetatable({}, { __index = _G[name] }) end
        """;

    private readonly RunningClient client;
    private readonly string folder = Application.StreamingAssetsPath + "/android/Doc/LuaScript";

    public ScriptedGame(RunningClient client, string init = "", params (string Path, string Code)[] scripts)
    {
        this.client = client;
        client.Log.Clear();
        Write("prepare_require/init.lua", Basics + "\n" + init);
        foreach (var (path, code) in scripts)
            Write(path, code);
        client.WriteResourceList();
        VersionMgr.Ins.RemoveDownloadCache(true);
        RunningClient.UseModules(LuaMgr.Inst);
        Enter();
    }

    private void Write(string path, string code) =>
        client.Write("android/Doc/LuaScript/" + path, CryptoUtil.EncryptByte(Encoding.UTF8.GetBytes(code)));

    public void Enter()
    {
        GameInitObject.Ins.DoOnEnterGame();
        client.StepUntil(() => LuaMgr.Inst.Step == ModeStep.EnterEnd);
    }

    public static void Leave() => GameInitObject.Ins.DoModuleOnExitGame();

    /// <summary>The first value that the text returns.</summary>
    public static object? Run(string code) => LuaMgr.Inst.Excute(code, "test", null) is [var first, ..] ? first : null;

    /// <summary>What the scripts noted since the last look.</summary>
    public static string TakeCalls() => (string)Run("local all = table.concat(calls, ', ') calls = {} return all")!;

    public void Dispose()
    {
        Leave();
        RunningClient.UseOwnModules();
        Directory.Delete(folder, true);
        client.WriteResourceList();
        VersionMgr.Ins.RemoveDownloadCache(true);
    }
}
