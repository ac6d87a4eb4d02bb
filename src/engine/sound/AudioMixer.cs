namespace Vexa;

/// <summary>
/// Groups in a tree. Its file has a line for each, parents first, and may expose the group's volume under a name. Snapshots
/// follow, with decibels that count on top of those volumes, so that the player's choice stays. The first holds at the start.
/// <code>
/// Master
/// Master/music = musicVolume
///
/// [usual]
/// [dialogue]
/// Master/music: -12
/// </code>
/// </summary>
public sealed class AudioMixer : EngineObject
{
    private readonly List<AudioMixerGroup> groups = [];
    private readonly Dictionary<string, AudioMixerGroup> exposed = [];
    private readonly List<AudioMixerSnapshot> snapshots = [];

    /// <summary>Replaced whole, since the sound device's thread reads it.</summary>
    private volatile Fade? fade;

    private sealed record Fade(Dictionary<AudioMixerGroup, float> From, AudioMixerSnapshot To, double Start, float Seconds);

    public AudioMixer(string text)
    {
        foreach (var line in text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.StartsWith('#'))
                continue;
            if (line is ['[', .. var name, ']'])
                snapshots.Add(new(this, name.Trim()));
            else if (snapshots.Count > 0)
                ReadLevel(line);
            else
                ReadGroup(line);
        }
        snapshots.FirstOrDefault()?.TransitionTo(0);
    }

    /// <summary>The groups whose path contains a text, in the mixer's order.</summary>
    public AudioMixerGroup[] FindMatchingGroups(string path) => [.. groups.Where(g => g.Path.Contains(path, StringComparison.Ordinal))];

    public AudioMixerSnapshot? FindSnapshot(string name) => snapshots.Find(s => s.Name == name);

    /// <summary>Sets an exposed volume in decibels; false when there is none of that name.</summary>
    public bool SetFloat(string name, float value)
    {
        if (!exposed.TryGetValue(name, out var group))
            return false;
        group.Volume = value;
        return true;
    }

    public bool GetFloat(string name, out float value)
    {
        var found = exposed.TryGetValue(name, out var group);
        value = group?.Volume ?? 0;
        return found;
    }

    internal AudioMixerGroup? FindGroup(string path) => groups.Find(g => g.Path == path);

    internal void FadeTo(AudioMixerSnapshot snapshot, float seconds) => fade = new(groups.ToDictionary(g => g, LevelOf), snapshot, Time.Realtime, seconds);

    /// <summary>What the snapshots make of a group at this moment, in decibels.</summary>
    internal float LevelOf(AudioMixerGroup group)
    {
        if (fade is not { } now)
            return 0;
        var share = now.Seconds > 0 ? Math.Clamp((Time.Realtime - now.Start) / now.Seconds, 0, 1) : 1;
        return float.Lerp(now.From[group], now.To.Levels.GetValueOrDefault(group), (float)share);
    }

    private void ReadGroup(string line)
    {
        var parts = line.Split('=', StringSplitOptions.TrimEntries);
        var slash = parts[0].LastIndexOf('/');
        groups.Add(new(this, parts[0], slash < 0 ? null : FindGroup(parts[0][..slash])));
        if (parts.Length > 1)
            exposed[parts[1]] = groups[^1];
    }

    private void ReadLevel(string line)
    {
        if (line.Split(':', StringSplitOptions.TrimEntries) is not [var path, var decibels] || FindGroup(path) is not { } group)
            throw new FormatException($"\"{line}\" is not the level of a group of the mixer");
        snapshots[^1].Levels[group] = ValueText.Read<float>(decibels);
    }
}
