namespace Vexa;

/// <summary>One way that sounds take to the loudspeaker, with a volume of its own.</summary>
public sealed class AudioMixerGroup : EngineObject
{
    internal AudioMixerGroup(string path)
    {
        Path = path;
        Name = path[(path.LastIndexOf('/') + 1)..];
    }

    /// <summary>The names from the first group down, joined by "/".</summary>
    public string Path { get; }

    /// <summary>Decibels; a sound passes its own group and all above it.</summary>
    internal float Volume { get; set; }

    internal AudioMixerGroup? Above { get; init; }

    /// <summary>What a sample is multiplied by; -80 dB is silence.</summary>
    internal float Gain => (Volume <= -80 ? 0 : MathF.Pow(10, Volume / 20)) * (Above?.Gain ?? 1);
}

/// <summary>
/// Groups in a tree. Its file has a line for each, parents first, and may expose the group's volume under a name:
/// <code>
/// Master
/// Master/music = musicVolume
/// </code>
/// </summary>
public sealed class AudioMixer : EngineObject
{
    private readonly List<AudioMixerGroup> groups = [];
    private readonly Dictionary<string, AudioMixerGroup> exposed = [];

    public AudioMixer(string text)
    {
        foreach (var line in text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.StartsWith('#'))
                continue;
            var parts = line.Split('=', StringSplitOptions.TrimEntries);
            var slash = parts[0].LastIndexOf('/');
            var above = slash < 0 ? null : groups.Find(g => g.Path == parts[0][..slash]);
            var group = new AudioMixerGroup(parts[0]) { Above = above };
            groups.Add(group);
            if (parts.Length > 1)
                exposed[parts[1]] = group;
        }
    }

    /// <summary>The groups whose path contains a text, in the mixer's order.</summary>
    public AudioMixerGroup[] FindMatchingGroups(string path) => [.. groups.Where(g => g.Path.Contains(path, StringComparison.Ordinal))];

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
}
