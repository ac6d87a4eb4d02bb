using Vexa;
using Vexa.UI;
using XKit;

namespace App;

/// <summary>
/// Plays a user's part from a file, for tests and for looking at one's work. Each line: the second, the deed. "see" waits for
/// a text on the screen, and the seconds of the lines below it count from then. Places are pixels from the lower-left corner,
/// a text that is seen, or an object's name.
/// <code>
/// 0 see 回家
/// 0.5 click 回家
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
    private const double Patience = 30;

    private readonly Queue<(double Second, string[] Words)> lines = new();
    private double start;

    public void Read(string file)
    {
        foreach (var line in File.ReadLines(file))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length > 1 && words[0][0] != '#')
                lines.Enqueue((double.Parse(words[0]), words[1..]));
        }
    }

    /// <summary>Nothing is left to do.</summary>
    public bool IsOver => lines.Count == 0;

    /// <summary>Does what is due.</summary>
    public void Continue(double now)
    {
        while (lines.TryPeek(out var next) && start + next.Second <= now)
        {
            if (next.Words is ["see", ..])
            {
                var text = string.Join(' ', next.Words[1..]);
                if (FindText(text) is null)
                {
                    if (now < start + next.Second + Patience)
                        return;
                    EngineLog.Error($"\"{text}\" was not seen within {Patience} seconds.");
                    lines.Clear();
                    return;
                }
                start = now;
            }
            lines.Dequeue();
            Do(next.Words);
        }
    }

    private void Do(string[] words)
    {
        if (words[0] is "move" or "press" or "click" && words.Length > 1)
            host.MovePointer(PlaceOf(words[1..]));
        switch (words[0])
        {
            case "see" or "move":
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

    private static Vector2 PlaceOf(string[] words)
    {
        if (words is [var x, var y] && float.TryParse(x, out var across) && float.TryParse(y, out var up))
            return new(across, up);
        var name = string.Join(' ', words);
        var target = FindText(name) ?? XT.DeepFindChild(DefaultSceneObjectInfo.CanvasUITrans, name) as RectTransform;
        if (target is not null)
            return target.TransformPoint(target.Rect.Center);
        EngineLog.Error($"There is no \"{name}\" to click on.");
        return default;
    }

    /// <summary>The text that says just this, or else one that holds it; of several the front-most.</summary>
    private static RectTransform? FindText(string text)
    {
        var labels = DefaultSceneObjectInfo.CanvasUITrans ? DefaultSceneObjectInfo.CanvasUITrans.GetComponentsInChildren<Text>() : [];
        var label = labels.LastOrDefault(label => label.Content == text) ?? labels.LastOrDefault(label => label.Content.Contains(text));
        return label?.RectTransform;
    }
}
