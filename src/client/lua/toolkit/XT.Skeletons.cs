using System.Diagnostics.CodeAnalysis;
using Vexa;
using Vexa.Quillon;
using Vexa.Tweens;

namespace XKit;

// Figures that do something and then rest again.
public partial class XT
{
    private const string EmptyAnimation = "empty";
    private const string IdleAnimation = "idle";
    private const string MoveAnimation = "move";

    public static SkeletonData? GetSkeletonData(string? path) => PrefabCacheUtil.GetAssetsFromMapWithT<SkeletonData>(path);

    public static bool HaveQuillonAni(SkeletonState quillonAniState, string? name) =>
        Exists(quillonAniState) ? quillonAniState.Data?.FindAnimation(name) is not null : throw new MissingObjectException();

    /// <summary>With <paramref name="reset"/>, an animation that does not loop is followed by "idle".</summary>
    public static TrackEntry? QuillonPlay(SkeletonState? quillonAniState, string? name, int trackIndex, bool loop, bool reset)
    {
        if (!CanPlay(quillonAniState, name))
            return null;
        return name == EmptyAnimation ? quillonAniState.PlayEmpty(trackIndex) : PlayThenRest(quillonAniState, name, trackIndex, loop, reset);
    }

    /// <summary>Plays only on a track that is free or idle. The action gets its index once "idle" has followed.</summary>
    public static TrackEntry? QuillonPlayAction(
        SkeletonState? quillonAniState, string? name, int trackIndex, bool loop, int index, Action<int>? action, bool reset)
    {
        if (!CanPlay(quillonAniState, name))
            return null;
        if (name == EmptyAnimation)
            return quillonAniState.PlayEmpty(trackIndex);
        if (quillonAniState.Current(trackIndex)?.Animation is { Name: not IdleAnimation })
        {
            EngineLog.Log("others animations are playing");
            return null;
        }
        return PlayThenRest(quillonAniState, name, trackIndex, loop, reset, () => action?.Invoke(index));
    }

    /// <summary>Walks by an offset in the world. Figures are drawn looking left.</summary>
    public static void QuillonMoveTo(Transform? transform, SkeletonGraphic? graphic, Vector3 endValue, float duration)
    {
        if (!transform || !graphic)
        {
            EngineLog.Error(!transform ? "null == transform" : "null == graphic");
            return;
        }
        if (endValue.x != 0)
            graphic.ScaleX = endValue.x > 0 ? -1 : 1;
        var state = graphic.State;
        state.Play(0, MoveAnimation, loop: true);
        transform.TweenMove(endValue, duration).SetRelative().OnComplete(() => state.Play(0, IdleAnimation, loop: true));
    }

    private static bool Exists([NotNullWhen(true)] SkeletonState? state) => state is not null && state.Owner;

    private static bool CanPlay([NotNullWhen(true)] SkeletonState? state, [NotNullWhen(true)] string? name)
    {
        if (Exists(state) && !string.IsNullOrEmpty(name))
            return true;
        EngineLog.Error(Exists(state) ? "name IsNullOrEmpty" : "null == quillonAniStae");
        return false;
    }

    private static TrackEntry? PlayThenRest(SkeletonState state, string name, int track, bool loop, bool reset, Action? rested = null)
    {
        var entry = state.Play(track, name, loop);
        if (entry is not null && reset && !loop)
        {
            entry.Completed += _ =>
            {
                state.Play(track, IdleAnimation, loop: true);
                rested?.Invoke();
            };
        }
        return entry;
    }
}
