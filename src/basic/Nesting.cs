namespace Brenn.Basic;

/// <summary>
/// How deep a JSON, XML or markup text may nest, read or written. Readers and writers call themselves once
/// per level, and running out of stack would end the process.
/// </summary>
internal static class Nesting
{
    public const int Limit = 512;
}
