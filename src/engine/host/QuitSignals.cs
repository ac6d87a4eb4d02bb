using System.Runtime.InteropServices;

namespace Vexa;

/// <summary>The first Ctrl-C or SIGTERM leaves the game the time to say farewell; the second ends it whatever it is doing.</summary>
internal sealed class QuitSignals : IDisposable
{
    private readonly PosixSignalRegistration interrupt;
    private readonly PosixSignalRegistration terminate;
    private int received;

    public QuitSignals()
    {
        interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Receive);
        terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Receive);
    }

    private void Receive(PosixSignalContext signal)
    {
        signal.Cancel = Interlocked.Increment(ref received) == 1;
        Application.Quit();
    }

    public void Dispose()
    {
        interrupt.Dispose();
        terminate.Dispose();
    }
}
