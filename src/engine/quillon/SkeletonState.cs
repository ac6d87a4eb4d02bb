namespace Vexa.Quillon;

/// <summary>
/// What a skeleton plays: an animation on each of its numbered tracks. A higher track decides the values that its animation
/// has keys for, and what none has keys for is at rest.
/// </summary>
public sealed class SkeletonState
{
    /// <summary>Of animations that follow one another faster than they mix, the older ones are dropped.</summary>
    private const int MostMixedAtOnce = 8;

    /// <summary>In the order of their tracks.</summary>
    private readonly List<TrackEntry> entries = [];
    private readonly List<TrackEntry> completed = [];
    private readonly HashSet<string?> missed = [];
    private Skeleton? skeleton;
    private bool hasRun;
    private bool hasChanged;
    private bool isPosed;

    internal SkeletonState(Component owner, SkeletonData? data)
    {
        Owner = owner;
        Use(data);
    }

    /// <summary>What shows the skeleton. Once that is destroyed, nothing plays any more.</summary>
    public Component Owner { get; }

    public SkeletonData? Data => skeleton?.Data is { IsDestroyed: false } data ? data : null;

    /// <summary>Null when there is no such animation, which is logged once; the track goes on as it was.</summary>
    public TrackEntry? Play(int track, string name, bool loop = false)
    {
        if (Data?.FindAnimation(name) is { } animation)
            return Begin(new(this, track, animation, loop) { Mix = hasRun ? Data.Mix : 0 });
        if (missed.Add(name))
            EngineLog.Error(Data is null ? $"A skeleton without data can't play \"{name}\"." : $"The skeleton \"{Data.Name}\" has no animation \"{name}\".");
        return null;
    }

    /// <summary>Lets go of what a track plays, over some seconds; the track is free then.</summary>
    public TrackEntry PlayEmpty(int track, float mix = 0) => Begin(new(this, track, null, loop: false) { Mix = mix });

    public TrackEntry? Current(int track) => IndexOf(track) is >= 0 and var index ? entries[index] : null;

    private TrackEntry Begin(TrackEntry entry)
    {
        var index = IndexOf(entry.Track);
        if (index < 0)
            entries.Insert(~index, entry);
        else
            (entry.Previous, entries[index]) = (entries[index], entry);
        var oldest = entry;
        for (var i = 1; i < MostMixedAtOnce; i++)
            oldest = oldest?.Previous;
        oldest?.Previous = null;
        NoteChange();
        return entry;
    }

    /// <summary>Where the track's entry is, or the complement of where it belongs.</summary>
    private int IndexOf(int track)
    {
        var index = 0;
        while (index < entries.Count && entries[index].Track < track)
            index++;
        return index < entries.Count && entries[index].Track == track ? index : ~index;
    }

    /// <summary>Begins anew with other data, all tracks free.</summary>
    internal void Use(SkeletonData? data)
    {
        (skeleton, hasRun) = (data ? new(data) : null, false);
        entries.Clear();
        missed.Clear();
        NoteChange();
    }

    internal void NoteChange() => (hasChanged, isPosed) = (true, false);

    /// <summary>Lets time pass and calls the handlers; true when the picture is another than at the last call.</summary>
    internal bool Advance(float seconds)
    {
        if (skeleton is { Data.IsDestroyed: true })
            Use(null);
        hasRun = true;
        foreach (var entry in entries)
        {
            if (entry.Advance(seconds))
                completed.Add(entry);
        }
        foreach (var entry in completed)
        {
            if (Current(entry.Track) != entry)
                continue;
            if (entry.Animation is null)
                entries.Remove(entry);
            Guard.Run(entry, static entry => entry.Complete(), nameof(TrackEntry.Completed));
        }
        completed.Clear();
        (var changed, hasChanged) = (hasChanged, false);
        return changed;
    }

    /// <summary>The skeleton as it stands now, worked out only for those who draw it; null without data.</summary>
    internal Skeleton? Posed()
    {
        if (Data is null)
            return null;
        if (!isPosed)
            skeleton!.Pose(entries);
        isPosed = true;
        return skeleton;
    }
}
