using System.Diagnostics;
using Vexa;

namespace XKit;

// Folders, and the programs of a developer's tools.
public partial class XT
{
    /// <summary>The path from the first "Assets" on.</summary>
    public static string FullPathToAssetsPath(string fullPath) => StringTryGetSub(fullPath, "Assets", true);

    /// <summary>Two folders above the program's own, with a final "/".</summary>
    public static string GetRepositoryPath()
    {
        var path = Application.DataPath;
        path = path[..path.LastIndexOf('/')];
        return path[..path.LastIndexOf('/')] + "/";
    }

    /// <summary>False when something of the folder itself could not be copied; a subfolder that fails ends alone.</summary>
    public static bool CopyDirectory(string SourcePath, string DestinationPath, bool overwriteexisting) =>
        CopyDirectory(SourcePath, DestinationPath, overwriteexisting, Path.TrimEndingDirectorySeparator(Path.GetFullPath(DestinationPath)));

    /// <param name="source">The folder to copy.</param>
    /// <param name="destination">What it becomes.</param>
    /// <param name="overwrite">Whether files may be replaced.</param>
    /// <param name="copy">The whole copy. It may lie inside the source and is then no part of it.</param>
    private static bool CopyDirectory(string source, string destination, bool overwrite, string copy)
    {
        if (!Directory.Exists(source))
            return true;
        try
        {
            Directory.CreateDirectory(destination);
            foreach (var file in Directory.GetFiles(source))
                File.Copy(file, CombinPath(destination, Path.GetFileName(file)), overwrite);
            foreach (var folder in Directory.GetDirectories(source))
            {
                if (Path.GetFullPath(folder) != copy)
                    CopyDirectory(folder, CombinPath(destination, Path.GetFileName(folder)), overwrite, copy);
            }
            return true;
        }
        catch (Exception)
        {
            return false;
        }
    }

    /// <summary>Starts a program and waits for its end. Scripts are downloaded, so a player's client refuses.</summary>
    public static void ProcessCommand(string command, string argument, string workDir = "")
    {
        if (!IsDebugOrEditor())
        {
            LogMgr.LogError("ProcessCommand is only there for developers:", command);
            return;
        }
        using var process = Process.Start(new ProcessStartInfo(command, argument) { WorkingDirectory = workDir, UseShellExecute = true, ErrorDialog = true });
        process?.WaitForExit();
    }
}
