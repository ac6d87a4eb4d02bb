using System.Text;
using Brenn.Basic;

namespace Brenn.Logger;

/// <summary>
/// Named loggers. They write only while a target is in use, to a logger whose name passes the filters and from a least level
/// on; the client itself puts none in use.
/// </summary>
public static partial class Log
{
    public enum Level
    {
        Trace = 0,
        Debug = 1,
        Info = 2,
        Warn = 3,
        Error = 4,
        Fatal = 5,
    }

    /// <summary>Where entries go.</summary>
    public abstract class Target
    {
        public virtual void Print(er logger, Level level, string content)
        {
        }
    }

    public static readonly Map<string, Target> Targets = [];
    public static readonly Seq<string> TargetInUse = [];

    /// <summary>A logger's name has to contain all of these.</summary>
    public static readonly Seq<string> Filter = [];

    /// <summary>A logger whose name contains one of these is silent.</summary>
    public static readonly Seq<string> Abort = [];

    public static readonly Map<string, er> Loggers = [];
    public static Level min_level = Level.Trace;

    private static readonly string[] formatBase = ["${time}", "${tick}", "${level}", "${logger}", "${content}"];
    private static readonly string[] targetBase = [.. formatBase];
    private static readonly er _default = new("_");

    /// <summary>How an entry is laid out, with the placeholders above; without one it is its content.</summary>
    public static string? LogFormat { get; set; }

    public static er Default => _default;

    public static void RegTarget(string name, Target target) => Targets[name] = target;

    public static er GetLogger(string name)
    {
        if (!Loggers.TryGetValue(name, out var logger))
            Loggers[name] = logger = new er(name);
        return logger;
    }

    public static er GetLogger<T>() => GetLogger(typeof(T).Name);

    public static string FormatOutput(er logger, string content)
    {
        if (string.IsNullOrEmpty(LogFormat))
            return content;
        var now = DateTime.Now;
        targetBase[0] = now.ToString("yy/MM/dd/HH:mm:ss.ffffff");
        targetBase[1] = now.Ticks.ToString();
        targetBase[2] = min_level.ToString();
        targetBase[3] = logger.name;
        targetBase[4] = content;
        return BatchReplace(LogFormat, formatBase, targetBase);
    }

    /// <summary>Replaces in one pass; what was put in is not looked at again.</summary>
    public static string BatchReplace(string origin, string[] from, string[] to)
    {
        var result = new StringBuilder(origin.Length);
        var count = Math.Min(from.Length, to.Length);
        for (var at = 0; at < origin.Length;)
        {
            var match = 0;
            while (match < count && (from[match].Length == 0 || string.CompareOrdinal(origin, at, from[match], 0, from[match].Length) != 0))
                match++;
            if (match == count)
            {
                result.Append(origin[at++]);
                continue;
            }
            result.Append(to[match]);
            at += from[match].Length;
        }
        return result.ToString();
    }
}
