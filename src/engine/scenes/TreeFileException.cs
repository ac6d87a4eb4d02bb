namespace Vexa;

/// <summary>A scene or template file says something that can't be done; the message names file and line.</summary>
public sealed class TreeFileException(string file, int line, string message)
    : Exception($"{file}:{line}: {message}");
