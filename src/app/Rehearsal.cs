using Vexa;
using Vexa.UI;
using XKit;

namespace App;

/// <summary>
/// Plays a user's part from a file, for tests and for looking at one's work. Each line: the second, the deed. "see" waits for
/// a text on the screen, and the seconds of the lines below it count from then. Places are pixels from the lower-left corner,
/// a text that is seen, or an object's name. What is not seen in time, or not there to be pointed at, ends the program with a failure.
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
internal sealed class Rehearsal
{
    private const double Patience = 30;

    private readonly record struct Line(int Number, double Second, string? Awaited, Action? Deed);

    private readonly string file;
    private readonly Queue<Line> lines = new();
    private double start;

    /// <summary>Reads the whole file, so that a mistake in its last line is told before the first is played.</summary>
    public Rehearsal(string file)
    {
        this.file = file;
        string[] texts = [];
        PlainException.Try(() => texts = File.ReadAllLines(file), $"The rehearsal \"{file}\" can't be read");
        for (var number = 1; number <= texts.Length; number++)
        {
            var words = texts[number - 1].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words is [] or [['#', ..], ..])
                continue;
            if (!double.TryParse(words[0], out var second) || !double.IsFinite(second))
                throw Failure(number, $"\"{words[0]}\" is no number of seconds.");
            lines.Enqueue(words is [_, "see", _, ..]
                ? new(number, second, string.Join(' ', words[2..]), null)
                : new(number, second, null, ReadDeed(words[1..], number)));
        }
    }

    /// <summary>Nothing is left to do.</summary>
    public bool IsOver => lines.Count == 0;

    private static Host Host => Engine.Host!;

    /// <summary>Does what is due.</summary>
    public void Continue(double now)
    {
        while (lines.TryPeek(out var next) && start + next.Second <= now)
        {
            if (next.Awaited is { } text)
            {
                if (FindText(text) is null)
                {
                    if (now < start + next.Second + Patience)
                        return;
                    throw Failure(next.Number, $"\"{text}\" was not seen within {Patience} seconds.");
                }
                start = now;
            }
            lines.Dequeue().Deed?.Invoke();
        }
    }

    public void InsistOnEnd()
    {
        if (lines.TryPeek(out var next))
            throw Failure(next.Number, "The game ended before this line.");
    }

    private Action ReadDeed(string[] words, int line)
    {
        // Without a place the pointer stays where it is.
        void Point()
        {
            if (words.Length > 1)
                Host.MovePointer(PlaceOf(words[1..], line));
        }

        static void Press() => Host.Press();
        static void Release() => Host.Release();

        return words switch
        {
            ["move", _, ..] => Point,
            ["press", ..] => (Action)Point + Press,
            ["click", ..] => (Action)Point + Press + Release,
            ["release"] => Release,
            ["wheel", var amount] when float.TryParse(amount, out var notches) => () => Host.Scroll(notches),
            ["key", var name] when Enum.TryParse<KeyCode>(name, out var key) => () => Strike(key),
            ["type", _, ..] => () => Host.TypeText(string.Join(' ', words[1..])),
            ["shot", var path] => () => Screenshot.Take(path),
            _ => throw Failure(line, $"Nobody knows how to \"{string.Join(' ', words)}\"."),
        };
    }

    private static void Strike(KeyCode key)
    {
        Host.PressKey(key);
        Host.ReleaseKey(key);
    }

    private PlainException Failure(int line, string what) => new($"{file}, line {line}: {what}");

    private Vector2 PlaceOf(string[] words, int line)
    {
        if (words is [var x, var y] && float.TryParse(x, out var across) && float.TryParse(y, out var up))
            return new(across, up);
        var name = string.Join(' ', words);
        var target = FindText(name) ?? FindObject(name) ?? throw Failure(line, $"There is no \"{name}\" on the screen.");
        return target.TransformPoint(target.Rect.Center);
    }

    private static RectTransform? FindObject(string name) =>
        DefaultSceneObjectInfo.CanvasUITrans ? XT.DeepFindChild(DefaultSceneObjectInfo.CanvasUITrans, name) as RectTransform : null;

    /// <summary>The text that says just this, or else one that holds it; of several the front-most.</summary>
    private static RectTransform? FindText(string text)
    {
        var labels = DefaultSceneObjectInfo.CanvasUITrans ? DefaultSceneObjectInfo.CanvasUITrans.GetComponentsInChildren<Text>() : [];
        var label = labels.LastOrDefault(label => label.Content == text) ?? labels.LastOrDefault(label => label.Content.Contains(text));
        return label?.RectTransform;
    }
}
