namespace Vexa;

/// <summary>Plays one of its clips at a time, by name.</summary>
public sealed class Animation : AnimationPlayer
{
    [Setting] private AnimationClip? clip;
    [Setting] private List<AnimationClip> clips = [];
    [Setting] private bool playAutomatically = true;
    private Dictionary<string, AnimationState>? states;
    private AnimationState? current;

    /// <summary>What clips do at their end that say nothing of it themselves; at first they stop.</summary>
    public WrapMode WrapMode;

    /// <summary>Made when first asked for, which may be by a component that wakes before this one.</summary>
    private Dictionary<string, AnimationState> States
    {
        get
        {
            if (states is not null)
                return states;
            states = [];
            foreach (var known in clips.Append(clip))
            {
                if (known)
                    AddClip(known, known.Name);
            }
            return states;
        }
    }

    public override void Awake()
    {
        if (playAutomatically)
            Play();
    }

    /// <summary>The clip that plays by itself.</summary>
    public AnimationClip? Clip
    {
        get => clip;
        set
        {
            clip = value;
            if (value)
                AddClip(value, value.Name);
        }
    }

    public bool IsPlaying => current is { IsPlaying: true };

    /// <summary>Where the object is in a clip; null when it has none of that name.</summary>
    public AnimationState? GetState(string name) => States.GetValueOrDefault(name);

    public void AddClip(AnimationClip added, string name) => States[name] = new(added, name, SceneObject);

    /// <summary>Plays <see cref="Clip"/>; false when there is none.</summary>
    public bool Play() => clip && Play(clip.Name);

    /// <summary>Goes on from the time that the clip's state has; false when there is no such clip.</summary>
    public bool Play(string name)
    {
        if (GetState(name) is not { } state)
            return false;
        if (current != state)
            Stop();
        current = state;
        state.IsPlaying = true;
        Wake();
        return true;
    }

    public bool IsPlayingClip(string name) => IsPlaying && current!.Name == name;

    /// <summary>Stops where it is; the clip's next play begins at the beginning.</summary>
    public void Stop()
    {
        if (current is not null)
            (current.IsPlaying, current.Time) = (false, 0);
    }

    /// <summary>Shows the time of the clip that is played, now.</summary>
    public void Sample()
    {
        if (IsPlaying)
            current!.Show();
    }

    private protected override bool HasWork => IsPlaying;

    private protected override void Advance(float seconds) => current!.Advance(seconds, WrapMode);
}
