using System.Diagnostics;
using System.Text.RegularExpressions;

namespace XCommon;

/// <summary>Starts other programs for a developer's tools.</summary>
public static class ProcessHelper
{
    /// <summary>On Linux the program is a script of the working directory. One that is waited for has to end with 0.</summary>
    public static void Run(string exe, string arguments, string workingDirectory, bool waitExit, string verb, bool useShellExecute)
    {
        // Who doesn't wait doesn't read either, and a program whose output nobody takes gets stuck.
        var captures = waitExit && !(OperatingSystem.IsWindows() && useShellExecute);
        if (OperatingSystem.IsLinux())
        {
            arguments = Quoted(workingDirectory + "/" + exe) + " " + arguments;
            exe = "/bin/bash";
            workingDirectory = "";
        }
        try
        {
            using var process = Process.Start(new ProcessStartInfo(exe, arguments)
            {
                WorkingDirectory = workingDirectory,
                CreateNoWindow = true,
                UseShellExecute = useShellExecute && OperatingSystem.IsWindows(),
                Verb = verb,
                RedirectStandardOutput = captures,
                RedirectStandardError = captures,
            })!;
            if (!waitExit)
                return;
            // Both at once: a program that fills one pipe while the other is read would wait for ever.
            var output = captures ? process.StandardOutput.ReadToEndAsync() : Task.FromResult("");
            var error = captures ? process.StandardError.ReadToEndAsync() : Task.FromResult("");
            process.WaitForExit();
            if (process.ExitCode != 0)
                throw new InvalidOperationException(output.Result + " " + error.Result);
        }
        catch (Exception e)
        {
            throw new InvalidOperationException($"dir: {workingDirectory}, command: {exe} {arguments}", e);
        }
    }

    public static Process RunBat(string bat, string arguments, string workingDirectory, bool waitExit)
    {
        try
        {
            var process = Process.Start(new ProcessStartInfo(bat, arguments) { WorkingDirectory = workingDirectory, CreateNoWindow = true })!;
            if (waitExit)
                process.WaitForExit();
            return process;
        }
        catch (Exception e)
        {
            throw new InvalidOperationException($"dir: {Path.GetFullPath(workingDirectory, Environment.CurrentDirectory)}, command: {bat} {arguments}", e);
        }
    }

    /// <summary>A backslash escapes only where it stands before a quote.</summary>
    private static string Quoted(string argument) => '"' + Regex.Replace(argument, @"\\(?=\\*(""|$))|""", @"\$0") + '"';
}
