using System.Text;

namespace Vexa;

/// <summary>The file that a player can send in: the newest reports, each of them once, without secrets. For any thread.</summary>
internal sealed class CrashReports(string applicationId)
{
    public const int MostBytes = 256 * 1024;
    private const int LongestReport = 8 * 1024;
    private const int MostRemembered = 1000;
    private const string Heading = "==== ";

    private readonly Lock gate = new();
    private readonly string path = Path.Combine(Application.PersistentDataPath, "crash_reports.txt");

    /// <summary>What fails in one frame mostly fails in all, and would push its own cause out of the file.</summary>
    private readonly HashSet<int> reported = [];

    /// <summary>Says what became of it; null for one that has been reported before.</summary>
    public string? Add(string kind, string text)
    {
        lock (gate)
        {
            if (reported.Count == MostRemembered)
                reported.Clear();
            if (!reported.Add(HashCode.Combine(kind, text)))
                return null;
            text = Secrets.Hide(text);
            var report = $"{Heading}{DateTime.UtcNow:u} {kind} in {applicationId} {Application.Version}\n{text[..Math.Min(text.Length, LongestReport)].TrimEnd()}\n\n";
            try
            {
                Append(Encoding.UTF8.GetBytes(report));
                return $"reported in {path}";
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                return $"not reported: {e.Message}";
            }
        }
    }

    private void Append(byte[] report)
    {
        if (File.Exists(path) && new FileInfo(path).Length + report.Length > MostBytes)
        {
            var newerHalf = File.ReadAllBytes(path).AsSpan()[^(MostBytes / 2)..];
            File.WriteAllBytes(path, newerHalf[(newerHalf.IndexOf(Encoding.UTF8.GetBytes("\n" + Heading)) + 1)..]);
        }
        File.AppendAllBytes(path, report);
    }
}
