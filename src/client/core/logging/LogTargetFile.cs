namespace Brenn.Logger;

/// <summary>Writes to the engine's log, whose output ends up in the program's log file.</summary>
public class LogTargetFile : LogTargetVexa;
