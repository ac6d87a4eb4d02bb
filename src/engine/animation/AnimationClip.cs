namespace Vexa;

/// <summary>
/// Values over time for an object and those below it. Its file has a line for each value, with a curve as scene files write it:
/// <code>
/// wrap: loop                   once, when nothing is said
/// length: 0.5                  the time of the last key or event, when nothing is said
/// scale: 0:0.8, 0.3:1          of the object that plays the clip
/// Panel/Icon at.y: 0:0, 0.5:24    of one below it
/// events: 0.1:OnEvent(1), 0.4:OnEvent(2)    calls to the components of the object that plays the clip
/// </code>
/// The values: <c>at.x</c>, <c>at.y</c>, <c>at.z</c>, <c>turn</c> (degrees, also <c>turn.x</c> ...), <c>scale</c> (also
/// <c>scale.x</c> ...), <c>size.x</c>, <c>size.y</c>, <c>color.r</c> ... <c>color.a</c>, <c>alpha</c> (of the canvas group, else
/// of the picture), <c>active</c> (0 or 1, without anything between), and a component's public number field as
/// <c>Component.field</c>.
/// </summary>
public sealed class AnimationClip : EngineObject
{
    internal readonly record struct Track(string Path, string Property, AnimationCurve Curve);

    private readonly List<Track> tracks = [];

    public AnimationClip(string text)
    {
        foreach (var (name, value) in TextAsset.ReadSettings(text))
        {
            if (name == "wrap")
                WrapMode = Enum.Parse<WrapMode>(value, ignoreCase: true);
            else if (name == "length")
                Length = ValueText.Read<float>(value);
            else if (name == "events")
                Events = [.. Events.Concat(value.Split(',').Select(ClipEvent.Read)).OrderBy(static e => e.Time)];
            else
                Add(name, value);
        }
        if (Length == 0)
            Length = tracks.Select(static t => t.Curve.Length == 0 ? 0 : t.Curve[t.Curve.Length - 1].Time).Concat(Events.Select(static e => e.Time)).DefaultIfEmpty().Max();
    }

    /// <summary>Seconds.</summary>
    public float Length { get; }

    public WrapMode WrapMode { get; }

    internal IReadOnlyList<Track> Tracks => tracks;

    /// <summary>In order of time.</summary>
    internal ClipEvent[] Events { get; } = [];

    private void Add(string name, string curve)
    {
        var split = name.LastIndexOf(' ');
        var property = name[(split + 1)..];
        tracks.Add(new(split < 0 ? "" : name[..split].TrimEnd(), property, ValueText.Read<AnimationCurve>(property == "active" ? "steps " + curve : curve)));
    }
}
