namespace Servers;

/// <summary>How a request is treated.</summary>
public enum Behaviour
{
    Normal,

    /// <summary>Nothing is done, and the answer says that it failed.</summary>
    Error,

    /// <summary>The answer comes after <see cref="StandInServers.Delay"/>.</summary>
    Late,

    /// <summary>No answer comes, and the connection stays open.</summary>
    Silent,

    /// <summary>The answer can't be decoded.</summary>
    Rubbish,

    /// <summary>The connection is cut.</summary>
    Drop,
}
