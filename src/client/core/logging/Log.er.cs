/*
 * Takes an entry from the level methods through the checks to the targets. Each level method hands
 * over to Log, which checks for a target in use, the least level and the name filters, then builds
 * the text once and passes it to the targets in use. The filters, the least level and the targets
 * are static and shared by all loggers, so a change to them takes effect at the next entry.
 */
using Brenn.Basic;
using Brenn.Basic.Helper;

namespace Brenn.Logger;

public static partial class Log
{
    /// <summary>A logger.</summary>
#pragma warning disable CS8981 // "Log.er" is meant to be read as one word.
    public class er(string name)
#pragma warning restore CS8981
    {
        public string name = name;

        /// <summary>Entries that passed the filters.</summary>
        public int Count { get; set; }

        public void Trace(string? contentFormat, params object?[] args) => Log(Level.Trace, contentFormat, args);
        public void Debug(string? contentFormat, params object?[] args) => Log(Level.Debug, contentFormat, args);
        public void Info(string? contentFormat, params object?[] args) => Log(Level.Info, contentFormat, args);
        public void Warn(string? contentFormat, params object?[] args) => Log(Level.Warn, contentFormat, args);
        public void Error(string? contentFormat, params object?[] args) => Log(Level.Error, contentFormat, args);
        public void Fatal(string? contentFormat, params object?[] args) => Log(Level.Fatal, contentFormat, args);

        public void Error(string content, Seq<string> details, object? value, string note) => throw new NotImplementedException();

        /// <summary>Arguments fill "{0}" and so on; without one they follow the text.</summary>
        public void Log(Level level, string? contentFormat, params object?[] args)
        {
            // Leaving before any formatting keeps a silent logger cheap; such entries aren't
            // counted either.
            if (TargetInUse.Count == 0 || level < min_level)
                return;
            foreach (var part in Filter)
            {
                if (!name.Contains(part))
                    return;
            }
            foreach (var part in Abort)
            {
                if (name.Contains(part))
                    return;
            }
            // Counted before the targets are looked up, so an entry counts even when no name in
            // use is registered.
            Count++;
            var text = FormatOutput(this, Fill(contentFormat, args));
            foreach (var target in TargetInUse)
            {
                // TargetInUse holds only names; one without a registered target is passed over
                // silently.
                if (Targets.TryGetValue(target, out var known))
                    known.Print(this, level, text);
            }
        }

        private static string Fill(string? contentFormat, object?[] args)
        {
            // Only "{0}" switches to string.Format, so a text with just "{1}" is taken as plain.
            // Once it is there, any other brace has to be valid format syntax or the call throws.
            if (contentFormat is not null && contentFormat.Contains("{0}"))
                return string.Format(contentFormat, args);
            // A space follows each argument, but none is put between the text and the first one.
            var content = SGen.New[contentFormat];
            foreach (var argument in args)
                content = content[argument?.ToString()][" "];
            return content.End;
        }

        public override string ToString() => name;
    }
}
