namespace DataStructures;

/// <summary>A place for what belongs to the player as a whole.</summary>
public class PlayerGlobalData
{
    public static PlayerGlobalData Ins { get; } = new();
}
