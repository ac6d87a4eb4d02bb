using System.Runtime.InteropServices;

namespace Vexa;

/// <summary>Ctrl-C, SIGTERM and SIGHUP leave the game the time to say farewell; a further Ctrl-C or SIGTERM ends it whatever it is doing.</summary>
internal sealed class QuitSignals : IDisposable
{
    private readonly PosixSignalRegistration interrupt;
    private readonly PosixSignalRegistration terminate;
    private readonly PosixSignalRegistration hangUp;
    private int received;

    public QuitSignals()
    {
        interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Receive);
        terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Receive);
        hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Receive);
    }

    private void Receive(PosixSignalContext signal)
    {
        // A terminal that closes hangs up twice, once through its shell: that is nobody's impatience.
        signal.Cancel = Interlocked.Increment(ref received) == 1 || signal.Signal == PosixSignal.SIGHUP;
        Application.Quit();
    }

    public void Dispose()
    {
        interrupt.Dispose();
        terminate.Dispose();
        hangUp.Dispose();
    }
}
