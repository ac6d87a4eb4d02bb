/*
 * Holds a file's bytes and decodes them anew as UTF-8 at each read of the text, from which "name:
 * value" pairs are parsed lazily.
 */
using System.Text;

namespace Vexa;

/// <summary>A file as it is.</summary>
public sealed class TextAsset(byte[] bytes) : EngineObject
{
    public byte[] Bytes { get; } = bytes;

    public string Text => Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');

    /// <summary>The lines of the form "name: value"; "#" begins a comment.</summary>
    internal IEnumerable<(string Name, string Value)> Settings => ReadSettings(Text);

    internal static IEnumerable<(string Name, string Value)> ReadSettings(string text)
    {
        foreach (var line in text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            // The first colon splits, so "a: b:c" gives "a" and "b:c"; a line that starts with one
            // is skipped.
            if (line[0] != '#' && line.IndexOf(':') is > 0 and var colon)
                yield return (line[..colon].TrimEnd(), line[(colon + 1)..].TrimStart());
        }
    }
}
