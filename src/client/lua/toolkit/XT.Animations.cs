using Vexa;
using Vexa.Tweens;
using Vexa.UI;

namespace XKit;

// How screens come and go, rolling digits, and the clips of animated objects.
public partial class XT
{
    private const int Bounce = 1;
    private const int Unfold = 2;

    // Seconds.
    private static readonly float scaleShowTime = 0.1f;
    private static readonly float scaleHideTime = 0.1f;

    /// <summary>How far a bounce swings back.</summary>
    private static readonly float bounceTime = 0.8f;

    public static void DoGlobalShowAnim(Transform transform, int animationType)
    {
        if (animationType == Unfold)
            DoPanelScale(transform, 1, 0, 1, 1, scaleShowTime, (int)Ease.OutBack);
        else if (animationType == Bounce)
            DoPanelBounceDefault(transform);
    }

    /// <summary>Ends with the object destroyed. After a fold the callback comes behind that, otherwise before it.</summary>
    public static void DoGlobalHideAnim(Transform? transform, int animationType, Action? finishCb)
    {
        if (!transform)
        {
            LogMgr.LogError("transform null. Please check whether you transfer wrong transform or call hide twice.");
            return;
        }
        var obj = transform.SceneObject;
        if (animationType == Unfold)
        {
            WhenOver(DoPanelScale(transform, 1, 1, 1, 0, scaleHideTime, 0), () =>
            {
                EngineObject.DestroyImmediate(obj);
                finishCb?.Invoke();
            });
        }
        else
        {
            WhenOver(DoPanelScale(transform, 1, 1, 1, 1, 0, 0), () =>
            {
                finishCb?.Invoke();
                EngineObject.DestroyImmediate(obj);
            });
        }
    }

    /// <summary>A tween whose object has gone ends without a word, so a routine waits for it as well.</summary>
    private static void WhenOver(Tween tween, Action finish)
    {
        var isOver = false;
        tween.OnKill(FinishOnce);
        GameInitObject.Ins.StartRoutine(GameInitObject.InvokeRoutine(tween, null, FinishOnce));

        void FinishOnce()
        {
            if (isOver)
                return;
            isOver = true;
            finish();
        }
    }

    public static void DoPanelBounce(Transform transform, float punch, float duration, int vibrato, float elasticity) =>
        Existing(transform).TweenPunchScale(new(punch, punch, 1), duration, vibrato, elasticity);

    public static void DoPanelBounceDefault(Transform transform) => DoPanelBounce(transform, 0.1f, 0.3f, 5, bounceTime);

    /// <param name="transform">What is scaled.</param>
    /// <param name="fromX">The scale that it gets at once.</param>
    /// <param name="fromY">See <paramref name="fromX"/>.</param>
    /// <param name="toX">The scale in the end; the depth ends at 0.</param>
    /// <param name="toY">See <paramref name="toX"/>.</param>
    /// <param name="duration">Seconds.</param>
    /// <param name="easeType">A number of <see cref="Ease"/>.</param>
    public static Tween DoPanelScale(Transform transform, float fromX, float fromY, float toX, float toY, float duration, int easeType)
    {
        Existing(transform).LocalScale = new(fromX, fromY, 1);
        return transform.TweenScale(new(toX, toY, 0), duration).SetEase((Ease)easeType);
    }

    public static Tween DoFade(SceneObject obj, float value, float t) => Existing(Existing(obj).GetComponent<CanvasGroup>()).TweenFade(value, t);

    /// <summary>Rolls in the digits that change.</summary>
    public static Tween? DOTextNumerals(Text? text, string? currentValue, string? endValue)
    {
        if (!text)
        {
            XCommon.Log.Error("null == text");
            return null;
        }
        if (string.IsNullOrEmpty(currentValue) || string.IsNullOrEmpty(endValue))
        {
            XCommon.Log.Error("string.IsNullOrEmpty");
            return null;
        }
        if (currentValue == endValue)
            return text.TweenText(endValue, 0, richText: false);
        var same = currentValue.Length == endValue.Length ? currentValue.AsSpan().CommonPrefixLength(endValue) : 0;
        text.Content = endValue[..same];
        var rest = endValue[same..];
        return text.TweenText(rest, MathF.Min(0.2f * rest.Length, 1), richText: false, ScrambleMode.Numerals).SetRelative();
    }

    public static Tween? DOSkaldMeshNumerals(SkaldUIText? text, string? currentValue, string? endValue) => DOTextNumerals(text, currentValue, endValue);

    // ---- Clips

    /// <summary>Plays a clip from a point, or with -1 from where it is, and gives the seconds that it will take.</summary>
    public static float PlayAnimation(Animation ani, string aniName, float normalizedTime, float speed, int mode)
    {
        if (Existing(ani).GetState(aniName) is not { } state)
            return 0;
        state.Speed = speed;
        if (normalizedTime == -1)
            normalizedTime = state.NormalizedTime == 0 && speed < 0 ? 1 : state.NormalizedTime;
        state.NormalizedTime = normalizedTime;
        ani.WrapMode = (WrapMode)mode;
        ani.Play(aniName);
        return (speed > 0 ? 1 - normalizedTime : normalizedTime) * (state.Length / MathF.Abs(speed));
    }

    public static float AnimationNormalizedTime(Animation ani, string aniName) => Existing(ani).GetState(aniName)?.NormalizedTime ?? 0;

    /// <summary>Seconds; -1 when the animator has no such clip.</summary>
    public static float GetAniClipLength(Animator ani, string aniName) =>
        Array.Find(Existing(ani).Controller?.Clips ?? [], clip => clip.Name == aniName)?.Length ?? -1;

    public static void SetAnimatorContorller(Animator ani, string? path) =>
        Existing(ani).Controller = string.IsNullOrEmpty(path) ? null : PrefabCacheUtil.GetAssetsFromMapWithT<AnimatorController>(path);
}
