namespace Vexa;

/// <summary>There is no display, or none that can draw; the message is meant for the player.</summary>
public sealed class NoWindowException(string message) : Exception(message);
