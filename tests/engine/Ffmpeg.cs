using System.Diagnostics;
using Xunit;

namespace Tests;

internal static class Ffmpeg
{
    /// <summary>A sound or a video, made to order.</summary>
    public static byte[] Make(string ending, string arguments)
    {
        var file = Path.Combine(Path.GetTempPath(), Guid.NewGuid() + ending);
        try
        {
            using var process = Process.Start("ffmpeg", ["-v", "error", "-nostdin", .. arguments.Split(' ', StringSplitOptions.RemoveEmptyEntries), file]);
            process.WaitForExit();
            Assert.Equal(0, process.ExitCode);
            return File.ReadAllBytes(file);
        }
        finally
        {
            File.Delete(file);
        }
    }
}
