using System.Diagnostics;
using System.Text.Json;
using Brenn.Basic;
using Brenn.Logger;
using Vexa;

/// <summary>A developer's aids for the scripts: stopwatches, memory figures and log lines.</summary>
public static class Tool
{
    public class ProfileWatch
    {
        public string watchID = "";
        public Stopwatch watch = new();
    }

    private const float MB = 1048576;
    private const float KB = 1024;

    public static readonly Map<string, ProfileWatch> profileWatches = [];
    private static readonly Log.er luaLog = Log.GetLogger("Lua");

    // What is only computed takes no room, and may never end: a vector's direction is a vector.
    private static readonly JsonSerializerOptions withFields = new() { IncludeFields = true, IgnoreReadOnlyProperties = true };

    /// <summary>Starts a watch, or lets it run on.</summary>
    public static void ProfileWatchStart(string watchID)
    {
        if (!profileWatches.TryGetValue(watchID, out var entry))
            profileWatches[watchID] = entry = new ProfileWatch { watchID = watchID };
        entry.watch.Start();
    }

    public static void ProfileWatchStop(string watchID, bool reset)
    {
        if (!profileWatches.TryGetValue(watchID, out var entry))
        {
            Log.Default.Trace("", "未找到watchID: ", watchID);
            return;
        }
        entry.watch.Stop();
        var milliseconds = entry.watch.ElapsedMilliseconds;
        if (reset)
            entry.watch.Reset();
        Log.Default.Trace("", "此次运行 ", milliseconds, " ms (by watch :", watchID, ")");
    }

    public static string MemToString(long mem) => Math.Abs((float)mem) switch
    {
        > MB => TextForm.Of(mem / MB) + "M",
        > KB => TextForm.Of(mem / KB) + "K",
        _ => mem + "B",
    };

    // Memory is not tracked in this client; scripts may still ask for it.
    public static void PingMemory()
    {
    }

    public static void PrintMemory(string proc) => luaLog.Trace("[Mem(disable)]", proc);

    /// <summary>Measures the object as it would be written to a file.</summary>
    public static void PrintObjectMemory(object obj) => luaLog.Trace("--Mem--", MemToString(JsonSerializer.SerializeToUtf8Bytes(obj, withFields).Length));

    public static void PrintTotalMemory() => luaLog.Trace("--Mem-- GC.GetTotalMemory", MemToString(GC.GetTotalMemory(true)));

    public static void CollectGarbage(bool wait)
    {
        GC.Collect();
        if (wait)
            GC.WaitForPendingFinalizers();
    }

    public static void DoNothing(object? obj)
    {
    }

    public static void CallLuaLog(params object?[] args) => luaLog.Debug("", args);

    /// <summary>Listens to the crash reporter's log lines, or no longer.</summary>
    public static void InterceptDebug(bool intercept)
    {
        CrashAgent.RemoveLogCallback(LogCallback);
        if (intercept)
            CrashAgent.AddLogCallback(LogCallback);
    }

    public static void LogCallback(string condition, string stackTrace, EngineLogLevel type)
    {
    }
}
