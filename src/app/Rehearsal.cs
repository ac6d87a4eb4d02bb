using Vexa;

namespace App;

/// <summary>
/// Plays a user's part from a file, for tests and for looking at one's work. Each line: the second, the deed. Places count
/// pixels from the lower-left corner.
/// <code>
/// 1.0 click 270 480
/// 1.5 press 270 300
/// 1.8 move 270 600
/// 2.0 release
/// 2.5 wheel -3
/// 3.0 key Escape
/// 3.5 type 你好
/// 4.0 shot after.png
/// </code>
/// </summary>
internal sealed class Rehearsal(Host host, Action<string> takeShot)
{
    private readonly Queue<(double Second, string[] Words)> lines = new();

    public void Read(string file)
    {
        foreach (var line in File.ReadLines(file))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length > 1 && words[0][0] != '#')
                lines.Enqueue((double.Parse(words[0]), words[1..]));
        }
    }

    /// <summary>Does what is due.</summary>
    public void Continue(double second)
    {
        while (lines.TryPeek(out var next) && next.Second <= second)
        {
            lines.Dequeue();
            Do(next.Words);
        }
    }

    private void Do(string[] words)
    {
        if (words is ["move" or "press" or "click", var x, var y])
            host.MovePointer(new(float.Parse(x), float.Parse(y)));
        switch (words[0])
        {
            case "move":
                break;
            case "press":
                host.Press();
                break;
            case "release":
                host.Release();
                break;
            case "click":
                host.Press();
                host.Release();
                break;
            case "wheel":
                host.Scroll(float.Parse(words[1]));
                break;
            case "key":
                var key = Enum.Parse<KeyCode>(words[1]);
                host.PressKey(key);
                host.ReleaseKey(key);
                break;
            case "type":
                host.TypeText(string.Join(' ', words[1..]));
                break;
            case "shot":
                takeShot(words[1]);
                break;
            default:
                throw new FormatException($"Nobody knows how to \"{words[0]}\".");
        }
    }
}
