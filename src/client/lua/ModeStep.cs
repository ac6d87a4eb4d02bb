namespace XKit;

/// <summary>Where the scripts are; none of these until the game is entered for the first time.</summary>
public enum ModeStep
{
    /// <summary>They have been ended.</summary>
    OutGame = 1,

    /// <summary>They are being loaded and started.</summary>
    EnterStart = 2,

    /// <summary>They run the game.</summary>
    EnterEnd = 3,
}
