/*
 * Follows log entries from the callers to where they end up. LogMgr stamps frame and time on an
 * entry for the engine's log, and the named loggers of Log send theirs to the registered targets
 * that are in use. Level, filter and abort lists decide what passes, and an optional format shapes
 * it. All of these are static, so the tests reset them before they end.
 */
using System.Text.RegularExpressions;
using Brenn.Logger;
using Vexa;
using XKit;
using Xunit;

namespace Tests;

public class LoggingTests(RunningClient client)
{
    [Fact]
    public void Entries_carry_frame_and_time()
    {
        client.Log.Clear();
        LogMgr.LogWarning("a", 1, null);
        LogMgr.LogError(null);
        // Arguments are joined by blanks and null is spelled out. The entry closes with a blank
        // line and a rule of 57 equal signs, which a reader of the log can split on.
        Assert.Matches(new Regex(@"^Warning: \[" + TimeUtil.currentFrame + @"\]\[\d\d:\d\d:\d\d\.\d{4}\] a 1 null\n\n={57}\n$"), client.Log[0]);
        Assert.Contains("] null\n", client.Log[1]);
        // A level outside the enum is written as a plain log line and not dropped.
        LogMgr.DoLog("odd", (LogLevel)9);
        Assert.Matches("^Log: .*] odd", client.Log[2]);
    }

    [Fact]
    public void A_forwarded_line_is_written_once_more_and_no_further()
    {
        LogMgr.Init();
        CrashAgent.Start("tests");
        CrashAgent.EnableExceptionHandler();
        var lines = new List<string>();
        var output = Console.Out;
        using var console = new StringWriter();
        // Console output is captured only around the one call, so that lines from elsewhere do not
        // disturb the count.
        Console.SetOut(console);
        EngineLog.Log("forwarded");
        Console.SetOut(output);
        // The sink of the connection's log writes it too, in its own layout, once it is in use.
        Assert.Single(Regex.Matches(console.ToString(), @"^\[\d+\]\[[\d:.]+\] forwarded", RegexOptions.Multiline));
    }

    private sealed class Sheet : Log.Target
    {
        public List<string> Lines { get; } = [];

        public override void Print(Log.er logger, Log.Level level, string content) => Lines.Add($"{level} {content}");
    }

    [Fact]
    public void Named_loggers_pass_filters_and_fill_their_format()
    {
        var sheet = new Sheet();
        var logger = Log.GetLogger("Lua.Tool");
        logger.Info("nobody listens");
        // With no target in use the entry is not even counted.
        Assert.Equal(0, logger.Count);
        Log.RegTarget("sheet", sheet);
        Log.TargetInUse.Add("sheet");
        // A filter matches part of a logger's name: "Lua" lets "Lua.Tool" through and holds back
        // "Tool".
        Log.Filter.Add("Lua");
        logger.Info("sum ", 3, 4);
        Log.GetLogger("Tool").Info("filtered");
        (Log.min_level, Log.LogFormat) = (Log.Level.Debug, "${level}|${logger}|${content}");
        // The argument fills {0} first and the result then fills ${content}. A placeholder that
        // arrives inside the content is not expanded again, so ${logger} stays as text.
        logger.Error("{0}!", "${logger}");
        logger.Trace("too low");
        // Abort outranks the filter: "Lua.Tool" still matches "Lua" but is silenced by "Tool".
        Log.Abort.Add("Tool");
        logger.Error("aborted");
        Assert.Equal(["Info sum 3 4 ", "Error Debug|Lua.Tool|${logger}!"], sheet.Lines);
        (Log.min_level, Log.LogFormat) = (Log.Level.Trace, null);
        Log.TargetInUse.Clear();
        Log.Filter.Clear();
        Log.Abort.Clear();
    }

    [Fact]
    public void The_console_keeps_the_newest_entries_with_their_calls()
    {
        Log.RegTarget("console", new LogTargetBrennConsole());
        Log.TargetInUse.Add("console");
        // More entries than the console holds: of 510 the newest 501 remain, with the latest at
        // the front.
        for (var i = 0; i < 510; i++)
            Log.GetLogger("console").Warn("entry " + i);
        Log.TargetInUse.Clear();
        Assert.Equal(501, LogTargetBrennConsole._brennLogs.Count);
        var newest = LogTargetBrennConsole._brennLogs.First;
        Assert.Equal(("Warn", TimeUtil.currentFrame.ToString(), "entry 509"), (newest.Type, newest.Name, newest.Value));
        Assert.NotEmpty(newest.AssistNodes[0].GetAttrString("func"));
        LogTargetBrennConsole._brennLogs.Clear();
    }

    [Fact]
    public void The_engines_log_gets_six_levels_as_three()
    {
        client.Log.Clear();
        foreach (var level in Enum.GetValues<Log.Level>())
            new LogTargetFile().Print(Log.Default, level, "x");
        Assert.Equal(["Log", "Log", "Log", "Warning", "Error", "Error"], client.Log.Select(line => line.Split(':')[0]));
    }
}
