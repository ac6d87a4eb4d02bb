using App;
using Vexa;

if (Options.Read(args) is not { } options)
{
    Console.Error.WriteLine(Options.Help);
    return 2;
}

Application.IsDevelopmentBuild = options.IsDevelopmentBuild;
Application.PersistentDataPath = options.Data;
Directory.CreateDirectory(options.Data);
if (options.Port is { } port)
    ConstMgr.ServerPort = port;
using var host = new DesktopHost("精灵家园", options.Width, options.Height);
var rehearsal = new Rehearsal(host, TakeShot);
if (options.Rehearsal is { } file)
    rehearsal.Read(file);
host.FrameDrawn += () =>
{
    // In the game's own time, so that a slow machine misses nothing.
    rehearsal.Continue(Time.Now);
    // A rehearsal that names no end ends with its last line.
    var end = options.Seconds ?? (options.Rehearsal is null ? double.PositiveInfinity : 0);
    if (!rehearsal.IsOver || Time.RealtimeSinceStartup < end)
        return;
    if (options.Shot is { } shot)
        TakeShot(shot);
    Application.Quit();
};
Scenes.Load("InitScene");
host.Run();
return 0;

void TakeShot(string path)
{
    var picture = new Texture(host.ScreenWidth, host.ScreenHeight);
    picture.ReadPixels(new(0, 0, picture.Width, picture.Height), 0, 0);
    File.WriteAllBytes(path, picture.EncodeToPng());
    if (picture.Pixels.AsSpan(4).SequenceEqual(picture.Pixels.AsSpan(0, picture.Pixels.Length - 4)))
        EngineLog.Error("The picture is blank.");
}
