namespace Vexa;

/// <summary>
/// States with a clip for each. Its file has a line for each state, the one to begin with first:
/// <code>
/// closed: animations/box_closed.clip
/// opening: animations/box_opening.clip
/// </code>
/// </summary>
public sealed class AnimatorController : EngineObject
{
    private readonly List<(string State, AnimationClip Clip)> states = [];

    internal AnimatorController(string path, TextAsset text, AssetFinder findAsset)
    {
        foreach (var (state, clip) in text.Settings)
            states.Add((state, findAsset(clip, typeof(AnimationClip)) as AnimationClip ?? throw new FormatException($"{path}: there is no clip \"{clip}\"")));
    }

    /// <summary>The clips of all states.</summary>
    public AnimationClip[] Clips => [.. states.Select(static s => s.Clip)];

    internal IReadOnlyList<(string State, AnimationClip Clip)> States => states;

    /// <summary>The state of that name, else the first whose clip has it.</summary>
    internal (string State, AnimationClip Clip)? Find(string name)
    {
        var index = states.FindIndex(s => s.State == name);
        if (index < 0)
            index = states.FindIndex(s => s.Clip.Name == name);
        return index < 0 ? null : states[index];
    }
}
