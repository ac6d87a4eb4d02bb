using Vexa;

namespace App;

/// <summary>
/// Plays a user's part from a file, for tests and for looking at one's work. Each line: the second, the deed. "see" waits for a
/// <see cref="Landmark"/> to come, "gone" for it to go, and the seconds of the lines below count from then. Places are landmarks,
/// or pixels from the lower-left corner; "shift" goes on from the last place, in units of the design. What is not seen in time,
/// or not there to be pointed at, ends the program with a failure.
/// <code>
/// 0 see 9100003
/// 0.5 click Enter
/// 0 gone login_view
/// 1.5 press 270 300
/// 1.8 move 270 600
/// 1.9 shift 0 -200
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

    private readonly record struct Line(int Number, double Second, string? Awaited, bool AwaitsGoing, Action? Deed);

    private readonly string file;
    private readonly Queue<Line> lines = new();
    private double start;
    private Vector2 pointer;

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
            lines.Enqueue(words is [_, "see" or "gone", _, ..]
                ? new(number, second, string.Join(' ', words[2..]), words[1] == "gone", null)
                : new(number, second, null, false, ReadDeed(words[1..], number)));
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
                if (Landmark.Find(text) is null != next.AwaitsGoing)
                {
                    if (now < start + next.Second + Patience)
                        return;
                    throw Failure(next.Number, $"\"{text}\" was not {(next.AwaitsGoing ? "gone" : "seen")} within {Patience} seconds.");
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
                Host.MovePointer(pointer = PlaceOf(words[1..], line));
        }

        static void Press() => Host.Press();
        static void Release() => Host.Release();

        return words switch
        {
            ["move", _, ..] => Point,
            ["shift", var x, var y] when float.TryParse(x, out var across) && float.TryParse(y, out var up) =>
                () => Host.MovePointer(pointer += new Vector2(across, up) * DefaultSceneObjectInfo.CanvasUI.ScaleFactor),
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
        return Landmark.PlaceOf(Landmark.Find(name) ?? throw Failure(line, $"There is no \"{name}\" on the screen."));
    }
}
