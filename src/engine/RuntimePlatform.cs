namespace Vexa;

/// <summary>The system that the program runs on.</summary>
public enum RuntimePlatform
{
    Linux,
    Windows,
    MacOS,
    Android,
}
