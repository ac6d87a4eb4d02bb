using System.Diagnostics;
using System.Text.Json;
using CfgGen;
using Google.Protobuf;
using Vexa;
using XKit;

[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]
[assembly: Xunit.AssemblyFixture(typeof(Tests.RunningClient))]

namespace Tests;

/// <summary>The real client, booted once without a window, as it is once to a process.</summary>
public sealed class RunningClient : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("client-tests").FullName;

    public RunningClient() => MainThread.Run(Boot);

    private void Boot()
    {
        Application.DataPath = folder + "/program";
        FolderUtil.CopyFolder(RepositoryFolder("content/resources"), Application.DataPath + "/resources");
        // Tests open the update screen when they want it.
        File.WriteAllText(Application.DataPath + "/resources/scenes/UpdateScene.scene", "- [Controller]");
        Application.StreamingAssetsPath = folder + "/streaming";
        Application.PersistentDataPath = folder + "/data";
        Directory.CreateDirectory(Application.PersistentDataPath);
        Write("appConst.txt", """{"version":"1.2.x.9","appCode":3,"logType":"Log","language":null,"unknown":1}""");
        WriteTables();
        WriteResourceList();

        // The key is read once to a process.
        FailureWithoutKey = Xunit.Record.Exception(() => CryptoUtil.DecryptByte(new byte[8]));
        Write(CryptoUtil.KeyFile, "abcdefgh\n");

        EngineLog.AddCallback(Record);
        Host = new HeadlessHost();
        Scenes.Load("InitScene");
        StepUntil(() => SceneUtil.GetCurrentSceneName() is not null && !SceneUtil.IsInLoading());
        BootLog = [.. Log];
        // The update screen's part, which every later one relies on.
        PlatformHelper.Init();
        Host.Step(2);
    }

    public HeadlessHost Host { get; private set; } = null!;

    /// <summary>Every line of the engine's log, with its level.</summary>
    public List<string> Log { get; } = [];

    public string[] BootLog { get; private set; } = [];

    /// <summary>What became of a read of an enciphered file before its key was there.</summary>
    public Exception? FailureWithoutKey { get; private set; }

    /// <summary>Runs frames until something has come true; the network takes its own time.</summary>
    public void StepUntil(Func<bool> reached)
    {
        for (var clock = Stopwatch.StartNew(); !reached(); Thread.Sleep(1))
        {
            if (clock.Elapsed.TotalSeconds > 10)
                throw new TimeoutException("It did not happen in time.\n" + string.Join('\n', Log.TakeLast(20)));
            Host.Step();
        }
    }

    /// <summary>Has these enter and leave the game in place of the client's own modules.</summary>
    public static void UseModules(params IAppModule[] modules)
    {
        GameInitObject.Ins.ModuleList.Clear();
        GameInitObject.Ins.ModuleList.AddRange(modules);
    }

    public static void UseOwnModules() => GameInitObject.Ins.AddModule();

    /// <summary>Writes a file of the shipped tree.</summary>
    public void Write(string path, string text) => Write(path, System.Text.Encoding.UTF8.GetBytes(text));

    public void Write(string path, byte[] bytes)
    {
        var file = Path.Combine(Application.StreamingAssetsPath, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, bytes);
    }

    public void WriteTable(string name, IMessage table) => Write($"android/Doc/excel/{name}.data", table.ToByteArray());

    /// <summary>Lists what the shipped tree holds now, as a build does; the client reads the list when it starts.</summary>
    public void WriteResourceList()
    {
        var root = Application.StreamingAssetsPath + "/android";
        var names = Directory.GetFiles(root, "*", SearchOption.AllDirectories).Select(file => $$"""{"name":{{JsonSerializer.Serialize(Path.GetRelativePath(root, file))}},"md5":"1"}""");
        Write("android/md5.txt", $$"""{"filesMd5":[{{string.Join(',', names)}}]}""");
    }

    private void WriteTables()
    {
        WriteTable("str_extracter", new str_extracter_list { Datas = { [9000072] = new() { Text = "7" } } });
        WriteTable("text", new text_list { Datas = { [7] = new() { I18NID = 5 } } });
        WriteTable("text_i18n", new text_i18n_list { Datas = { [5] = new() { Zh = "你好", Ja = "こんにちは" } } });
        WriteTable("censor_words", new censor_words_list { Datas = { new censor_words { Detail = "bad" }, new censor_words { Detail = "worse", Sign = "King" } } });
    }

    private static string RepositoryFolder(string name)
    {
        var here = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(here, "client.slnx")))
            here = Path.GetDirectoryName(here) ?? throw new DirectoryNotFoundException("The tests run outside the repository.");
        return Path.Combine(here, name);
    }

    private void Record(string text, string stackTrace, LogLevel level) => Log.Add(stackTrace.Length == 0 ? $"{level}: {text}" : $"{level}: {text}\n{stackTrace}");

    public void Dispose()
    {
        Host.Dispose();
        EngineLog.RemoveCallback(Record);
        Directory.Delete(folder, true);
    }
}
