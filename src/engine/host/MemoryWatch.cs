using System.Buffers.Text;

namespace Vexa;

/// <summary>A desktop sends no warning before its memory runs out, so the kernel is asked now and then.</summary>
internal sealed class MemoryWatch(string report = "/proc/meminfo")
{
    private const double SecondsBetweenLooks = 5;
    private const long LowKilobytes = 200 * 1024;

    private double nextLook = SecondsBetweenLooks;
    private bool warned;

    /// <summary>True once for each shortage; one is over when twice the limit is free again.</summary>
    public bool HasRunLow(double now)
    {
        if (now < nextLook)
            return false;
        nextLook = now + SecondsBetweenLooks;
        var available = AvailableKilobytes();
        var hadWarned = warned;
        warned = available < (warned ? 2 * LowKilobytes : LowKilobytes);
        return warned && !hadWarned;
    }

    private long? AvailableKilobytes()
    {
        Span<byte> text = stackalloc byte[256];
        try
        {
            using var file = File.OpenHandle(report);
            text = text[..RandomAccess.Read(file, text, 0)];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
        var name = "MemAvailable:"u8;
        var at = text.IndexOf(name);
        return at >= 0 && Utf8Parser.TryParse(text[(at + name.Length)..].TrimStart((byte)' '), out long kilobytes, out _) ? kilobytes : null;
    }
}
