/*
 * Folds the six levels into three kinds of engine entry: Trace, Debug and Info are plain, Warn is
 * a warning, Error and Fatal are errors.
 */
using Vexa;

namespace Brenn.Logger;

/// <summary>Writes to the engine's log.</summary>
public class LogTargetVexa : Log.Target
{
    public override void Print(Log.er logger, Log.Level level, string content)
    {
        if (level < Log.Level.Warn)
            EngineLog.Log(content);
        else if (level == Log.Level.Warn)
            EngineLog.Warning(content);
        else
            EngineLog.Error(content);
    }
}
