namespace Brenn.Logger;

/// <summary>Despite the name it has no file of its own: it writes to the engine's log.</summary>
public class LogTargetFile : LogTargetVexa;
