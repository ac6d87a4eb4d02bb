using XKit;

/// <summary>What the update screen says, in the player's language.</summary>
internal static class UpdateText
{
    // From step to step
    public static string ConnectingToPlatform => XT.GetStrExtracter(9000659);
    public static string Preparing => XT.GetStrExtracter(9000747);
    public static string AskingForVersion => XT.GetStrExtracter(9000748);
    public static string VersionKnown => XT.GetStrExtracter(9000758);
    public static string LookingForPatch => XT.GetStrExtracter(9000749);
    public static string ComparingVersions => XT.GetStrExtracter(9000072);
    public static string Downloading => XT.GetStrExtracter(9000073);
    public static string UpToDate => XT.GetStrExtracter(9000204);
    public static string Ready => XT.GetStrExtracter(9000332);

    // Questions
    public static string PatchTitle => XT.GetStrExtracter(9000110);
    public static string NewProgram => XT.GetStrExtracter(9000093);

    /// <summary>With places for the number of files and of megabytes.</summary>
    public static string PatchFormat => XT.GetStrExtracter(9000205);

    public static string RepairTitle => XT.GetStrExtracter(9000523);
    public static string Repair => XT.GetStrExtracter(9000517);

    // Failures
    public static string FailureTitle => XT.GetStrExtracter(9000740);
    public static string Retry => XT.GetStrExtracter(9000742);
    public static string Quit => XT.GetStrExtracter(9000532);
    public static string PlatformFailed => XT.GetStrExtracter(9000772);
    public static string CheckNetwork => XT.GetStrExtracter(9000763);
    public static string NoAnswer => XT.GetStrExtracter(9000744);
    public static string Refused => XT.GetStrExtracter(9000737);

    // The reason or the file follows.
    public static string NoList => XT.GetStrExtracter(9000118);
    public static string FileFailed => XT.GetStrExtracter(9001060);
}
