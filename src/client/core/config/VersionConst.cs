/// <summary>A number for whoever asks from outside; nothing in the client reads it.</summary>
public static class VersionConst
{
    public const int VERSION = 5;
}
