using System.Diagnostics;
using Brenn.Basic;
using Vexa;
using XKit;

namespace Brenn.Logger;

/// <summary>Keeps the newest entries as nodes, each with the calls that led to it, for a console inside the game.</summary>
public class LogTargetBrennConsole : Log.Target
{
    private const int MaxOlderEntries = 500;

    /// <summary>The innermost calls are the logger's own and those of whoever wraps it.</summary>
    private const int SkippedCalls = 5;

    /// <summary>The newest first.</summary>
    public static readonly Seq<KML> _brennLogs = [];

    public override void Print(Log.er logger, Log.Level level, string content)
    {
        var entry = new KML($"<log:{TimeUtil.currentFrame} />", KML.AssignMode.Add, '<', '>');
        if (_brennLogs.Count > MaxOlderEntries)
            _brennLogs.QueuePop();
        entry.SetValue(content);
        var frames = new StackTrace(SkippedCalls, true).GetFrames();
        for (var i = 0; i < frames.Length; i++)
        {
            var file = frames[i].GetFileName();
            entry.CreateAssistNode($"<stackFrame:{i}  />")
                .SetAttr("path", file is null ? "[Path not detached] " : "Assets/" + file.Replace('\\', '/').Replace(Application.DataPath + "/", ""))
                .SetAttr("line", frames[i].GetFileLineNumber().ToString())
                .SetAttr("func", frames[i].GetMethod()?.ToString() ?? "[Func not detached] ");
        }
        entry.SetType(level.ToString());
        _brennLogs.QueuePush(entry);
    }
}
