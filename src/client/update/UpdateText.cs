using XKit;

/// <summary>
/// What the update screen says, in the player's language. No mistake in a patched text may throw here: only this screen can
/// fetch the mended one.
/// </summary>
internal static class UpdateText
{
    // From step to step
    public static string ConnectingToPlatform => Text(9000659);
    public static string Preparing => Text(9000747);
    public static string AskingForVersion => Text(9000748);
    public static string VersionKnown => Text(9000758);
    public static string LookingForPatch => Text(9000749);
    public static string ComparingVersions => Text(9000072);
    public static string Downloading => Text(9000073);
    public static string UpToDate => Text(9000204);
    public static string Ready => Text(9000332);

    // Questions
    public static string PatchTitle => Text(9000110);
    public static string NewProgram => Text(9000093);
    public static string Patch(int files, float megabytes) => Text(9000205).Replace("{0}", $"{files}").Replace("{1}", $"{megabytes:F}");
    public static string RepairTitle => Text(9000523);
    public static string Repair => Text(9000517);

    // Failures
    public static string FailureTitle => Text(9000740);
    public static string Retry => Text(9000742);
    public static string Quit => Text(9000532);
    public static string PlatformFailed => Text(9000772);
    public static string CheckNetwork => Text(9000763);
    public static string NoAnswer => Text(9000744);
    public static string Refused => Text(9000737);

    // The reason or the file follows.
    public static string NoList => Text(9000118);
    public static string FileFailed => Text(9001060);

    private static string Text(uint id)
    {
        try
        {
            return XT.GetStrExtracter(id);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            LogMgr.LogError($"The row of the text {id} is damaged:", e.Message);
            return $"[{id}]";
        }
    }
}
