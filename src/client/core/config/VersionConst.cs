public static class VersionConst
{
    public const int VERSION = 5;
}
