using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using Pack;
using Servers;
using Vexa;
using XKit;

namespace Bench;

/// <summary>The sample game in a process of its own, without a window, beside its servers.</summary>
internal sealed class Game : IDisposable
{
    private readonly HeadlessHost host = new();
    private readonly StandInServers servers = new();

    public Game()
    {
        var root = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(root, "client.slnx")))
            root = Path.GetDirectoryName(root)!;
        var packed = Path.Combine(root, ".out", "bench");
        Packing.Run(Path.Combine(root, "content"), packed + "/shipped", packed + "/update");
        Application.DataPath = Path.Combine(root, "content");
        Application.StreamingAssetsPath = packed + "/shipped";
        Application.PersistentDataPath = Directory.CreateTempSubdirectory("bench").FullName;
        ConstMgr.ServerPort = int.Parse(servers.WebAddress.Split(':')[1]);
    }

    public void Start()
    {
        WarmUp.Begin();
        Scenes.Load("InitScene");
    }

    public void Step() => host.Step();

    /// <summary>Runs until an object is on the screen.</summary>
    public Transform Reach(string name)
    {
        while (true)
        {
            host.Step();
            if (DefaultSceneObjectInfo.CanvasUITrans && XT.DeepFindChild(DefaultSceneObjectInfo.CanvasUITrans, name) is { } found)
                return found;
        }
    }

    public void GoHome()
    {
        Reach("Enter").GetComponent<UIEventListener>()!.OnClick!(null!);
        Reach("home_view");
    }

    public void Dispose()
    {
        servers.Dispose();
        host.Dispose();
        Directory.Delete(Application.PersistentDataPath, true);
    }
}

/// <summary>From the program's start to a screen, each run in a new process. The later screens include the way to the earlier.</summary>
[SimpleJob(RunStrategy.ColdStart, launchCount: 5, warmupCount: 0, iterationCount: 1)]
public class StartBench
{
    private Game game = null!;

    [GlobalSetup]
    public void Prepare() => game = new Game();

    [GlobalCleanup]
    public void End() => game.Dispose();

    [Benchmark]
    public void UpdateScreen()
    {
        game.Start();
        game.Reach("hotfix_view");
    }

    [Benchmark]
    public void LoginScreen()
    {
        game.Start();
        game.Reach("login_view");
    }

    [Benchmark]
    public void HomeScreen()
    {
        game.Start();
        game.GoHome();
    }
}

/// <summary>One frame of the home screen while nobody touches it. What is allocated is nearly all the music decoder's, on its own thread.</summary>
[MemoryDiagnoser]
public class HomeBench
{
    private Game game = null!;

    [GlobalSetup]
    public void Prepare()
    {
        game = new Game();
        game.Start();
        game.GoHome();
        for (var i = 0; i < 300; i++)
            game.Step();
    }

    [GlobalCleanup]
    public void End() => game.Dispose();

    [Benchmark]
    public void Frame() => game.Step();
}
