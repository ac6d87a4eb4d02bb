namespace Vexa;

/// <summary>Where the program runs: in a window, or in nothing but memory. Everything else behaves the same in both.</summary>
public abstract class Host : IDisposable
{
    public abstract int ScreenWidth { get; }
    public abstract int ScreenHeight { get; }

    public abstract void Dispose();
}
