using System.Reflection;
using App;
using Vexa;

if (Options.Read(args) is not { } options)
{
    Console.Error.WriteLine(Options.Help);
    return 2;
}

using var host = new DesktopHost("Client", options.Width, options.Height);
var rehearsal = new Rehearsal(host, TakeShot);
if (options.Rehearsal is { } file)
    rehearsal.Read(file);
host.FrameDrawn += () =>
{
    rehearsal.Continue(Time.RealtimeSinceStartup);
    if (options.Seconds is not { } end || Time.RealtimeSinceStartup < end)
        return;
    if (options.Shot is { } shot)
        TakeShot(shot);
    Application.Quit();
};
// Scene files name the client's components, though nothing here does.
Assembly.Load("Client");
Scenes.Load(options.Scene);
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
