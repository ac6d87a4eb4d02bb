using System.Diagnostics;

namespace Vexa;

public static class Browser
{
    /// <summary>Opens a page in the player's browser. False for anything but an http or https address, or without a browser.</summary>
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
        {
            EngineLog.Error("Only http and https addresses are opened in the browser.");
            return false;
        }
        try
        {
            // One argument and no shell: nothing in the address can become a command.
            var start = new ProcessStartInfo("xdg-open") { UseShellExecute = false };
            start.ArgumentList.Add(uri.AbsoluteUri);
            using var process = Process.Start(start);
            return process is not null;
        }
        catch (Exception e) when (e is System.ComponentModel.Win32Exception or InvalidOperationException)
        {
            EngineLog.Warning($"No browser could be started: {e.Message}");
            return false;
        }
    }
}
