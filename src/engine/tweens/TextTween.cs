namespace Vexa.Tweens;

public enum ScrambleMode
{
    None = 0,
    All = 1,
    Uppercase = 2,
    Lowercase = 3,
    Numerals = 4,
}

/// <summary>Brings in a text character by character; what is still to come can show random characters.</summary>
public sealed class TextTween : Tween
{
    private const string Upper = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    private const string Lower = "abcdefghijklmnopqrstuvwxyz";
    private const string Digits = "0123456789";

    private readonly Action<string> setter;
    private readonly string start;
    private readonly string end;
    private readonly string scramble;
    private bool appends;

    public TextTween(Func<string> getter, Action<string> setter, string end, float seconds, ScrambleMode scramble, EngineObject? target)
        : base(target, seconds)
    {
        this.setter = setter;
        this.end = end;
        start = getter();
        this.scramble = scramble switch
        {
            ScrambleMode.All => Upper + Lower + Digits,
            ScrambleMode.Uppercase => Upper,
            ScrambleMode.Lowercase => Lower,
            ScrambleMode.Numerals => Digits,
            _ => "",
        };
    }

    protected override void Apply(float share)
    {
        var arrived = Math.Clamp((int)MathF.Round(end.Length * share), 0, end.Length);
        var text = end[..arrived];
        if (scramble.Length > 0)
            text += Random.Shared.GetString(scramble, end.Length - arrived);
        else if (!appends && arrived < start.Length)
            text += start[arrived..];
        setter(appends ? start + text : text);
    }

    /// <summary>A relative text comes behind the one that is there.</summary>
    protected override void MakeRelative(bool relative) => appends = relative;
}
