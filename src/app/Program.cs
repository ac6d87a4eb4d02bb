/*
 * Shows the help or plays the game, and returns 0, or 1 after printing the message of an expected
 * failure. Play applies the options, opens the window, loads the first scene and runs until the
 * frame handler quits or the window's run ends otherwise.
 */
using App;
using Vexa;
using XKit;

try
{
    if (args.Contains("--help"))
        Console.Write(File.ReadAllText(AppContext.BaseDirectory + "help.txt"));
    else
        Play(new Options(args));
    return 0;
}
catch (Exception e) when (e is PlainException or NoWindowException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

static void Play(Options options)
{
    var rehearsal = options.Rehearsal is { } file ? new Rehearsal(file) : null;
    Application.IsDevelopmentBuild = options.IsDevelopmentBuild;
    // Comes before the window, so that a second copy on the same folder stops here with its
    // message.
    Application.PersistentDataPath = DataFolder.Claim(options.Data);
    WarmUp.Begin();
    if (options.Port is { } port)
        ConstMgr.ServerPort = port;
    if (options.Channel is { } channel)
        ConstMgr.Channel = channel;
    if (options.Language is { } language)
        ConstMgr.Language = language;
    if (options.WebHost is { } webHost)
        PlatformSetting.Ins.webHost = webHost;

    using var host = new DesktopHost("精灵家园", options.Width, options.Height);
    // A rehearsal that names no end ends with its last line.
    var end = options.Seconds ?? (rehearsal is null ? double.PositiveInfinity : 0);
    host.FrameDrawn += () =>
    {
        // In the game's own time, so that a slow machine misses nothing.
        rehearsal?.Continue(Time.Now);
        // Both must be over: with "--seconds 5" and a rehearsal that takes 8, the game goes on
        // until the rehearsal is done.
        if (rehearsal is { IsOver: false } || Time.RealtimeSinceStartup < end)
            return;
        if (options.Shot is { } shot)
            Screenshot.Take(shot);
        Application.Quit();
    };
    Scenes.Load("InitScene");
    host.Run();
    rehearsal?.InsistOnEnd();
}
