/*
 * Listens to the engine's log while Log writes to it, and checks the form, level and number of the
 * entries. The callback list outlives a test, so each test that adds Hear removes it before
 * asserting; a failed assert would otherwise leave it registered.
 */
using Vexa;
using XCommon;
using Xunit;

namespace Tests;

public sealed class LogTests : TestWorld
{
    private readonly List<(LogLevel Level, string Text)> lines = [];

    private void Hear(string text, string stackTrace, LogLevel level) => lines.Add((level, text));

    [Fact]
    public void Entries_are_dated_and_ruled_off()
    {
        EngineLog.AddCallback(Hear);
        Log.Warning("hello");
        EngineLog.RemoveCallback(Hear);

        var line = Assert.Single(lines);
        Assert.Equal(LogLevel.Warning, line.Level);
        Assert.Matches(@"^\[\d\d/\d\d/\d{4} \d\d:\d\d:\d\d\]\[\d\d:\d\d:\d\d\.\d{4}\] hello\n\n={57}\n$", line.Text);
    }

    /// <summary>
    /// Neither Fatal overload reaches the engine's log, while Error with an exception does.
    /// </summary>
    [Fact]
    public void Fatal_entries_are_not_written()
    {
        EngineLog.AddCallback(Hear);
        Log.Debug("d");
        Log.Fatal("f");
        Log.Fatal(new Exception("e"));
        Log.Error(new Exception("e"));
        EngineLog.RemoveCallback(Hear);

        Assert.Equal([LogLevel.Log, LogLevel.Error], lines.Select(line => line.Level));
    }

    [Fact]
    public void Lines_of_the_engine_come_back_once()
    {
        LogAdapter.RegistLogReceived();
        LogAdapter.RegistLogReceived();
        CrashAgent.Start("id");
        CrashAgent.EnableExceptionHandler();
        var output = new StringWriter();
        var console = Console.Error;
        Console.SetError(output);
        try
        {
            EngineLog.Error("lost");
        }
        finally
        {
            Console.SetError(console);
        }
        // Split gives one piece more than there are hits. A second registration that took effect
        // would raise the count. Console.Error belongs to the whole process, hence the finally
        // above.
        Assert.Equal(2, output.ToString().Split("lost").Length - 1);
    }
}
