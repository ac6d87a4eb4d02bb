using Vexa;
using Xunit;

namespace Tests;

public class CrashAgentTests : TestWorld
{
    [Fact]
    public void With_an_id_the_newest_exceptions_are_kept_without_secrets()
    {
        var (usual, console) = (Application.PersistentDataPath, Console.Error);
        var folder = Application.PersistentDataPath = Directory.CreateTempSubdirectory("crashes").FullName;
        var file = folder + "/crash_reports.txt";
        Console.SetError(TextWriter.Null);
        try
        {
            CrashAgent.Start("");
            CrashAgent.EnableExceptionHandler();
            EngineLog.Exception(new IOException("nobody to tell"));
            Assert.False(File.Exists(file));

            CrashAgent.Start("0123456789");
            CrashAgent.EnableExceptionHandler();
            for (var i = 0; i < 100; i++)
                EngineLog.Exception(new IOException($"number {i}. " + new string('长', 20_000)));
            Secrets.Keep("sesame");
            for (var i = 0; i < 3; i++)
                EngineLog.Exception(new IOException("""refused sesame at http://me:hush1@host/pay?sign=hush2 with {"accessToken":"hush 3"}"""));
            EngineLog.Error("only an error");

            var reports = File.ReadAllText(file);
            Assert.InRange(new FileInfo(file).Length, 1, CrashReports.MostBytes);
            Assert.StartsWith("==== ", reports);
            Assert.Contains("number 99.", reports);
            Assert.Equal(1, reports.AsSpan().Count("""IOException: refused *** at http://***@host/pay?*** with {"accessToken":***}"""));
            Assert.DoesNotContain("only an error", reports);
        }
        finally
        {
            Console.SetError(console);
            Application.PersistentDataPath = usual;
            Directory.Delete(folder, true);
        }
    }
}
