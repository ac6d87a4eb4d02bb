using System.Collections;
using Brenn.Basic;
using Vexa;
using XKit;

/// <summary>
/// The script object of a screen, with the animations that open and close it: clips or groups of tweens, as its author chose.
/// Openings and closings come from the scripts, which hear when each begins and ends. A new one takes the place of one that is
/// under way, whose end is then never told.
/// </summary>
public class ViewEnvoy : LuaEnvoy
{
    private const string RegainFocus = "RegainFocus";
    private const string LoseFocus = "LoseFocus";

    /// <summary>The view moves by clips, not by tweens.</summary>
    public bool Animation;

    // The first of each list is the usual one.
    public List<AnimationClip> OpenAnis = [];
    public List<AnimationClip> CloseAnis = [];
    public List<TweenAniCollection> OpenTweens = [];
    public List<TweenAniCollection> CloseTweens = [];

    // For the script object.
    public float AniSpeed = 1;
    public float BgAlpha = 0.8f;

    private Routine? aniMonitor;
    private int monitorsStarted;
    private Vexa.Animation aniPlayer = null!;
    private readonly Map<string, TweenAniCollection> TweensDic = [];
    private readonly Map<string, ViewAnimationClip> AnimationDic = [];
    private ViewAniState state;

    /// <summary>When the last opening was asked for; 0 after a closing.</summary>
    private float OpenSec;

    private object? openArg;
    private object? closeArg;

    /// <summary>What waits for the script object's start.</summary>
    private Action? startAction;

    // ---- Life

    public override void LuaCreate()
    {
        base.LuaCreate();
        if (LuaObj is null)
            return;
        var group = XT.AddComponentIfNotExist<CanvasGroup>(SceneObject);
        LuaObj.Set("Envoy", this);
        LuaObj.Set("AniSpeed", AniSpeed);
        LuaObj.Set("BgAlpha", BgAlpha);
        LuaObj.Set("CanvasGroup", group);
    }

    /// <summary>A view that was made before the scripts had entered gets its script object by a second call.</summary>
    public override void Awake()
    {
        AnimationDic.Clear();
        TweensDic.Clear();
        if (Animation)
        {
            aniPlayer = XT.AddComponentIfNotExist<Vexa.Animation>(SceneObject);
            OpenAnis.ForEach(clip => Register(new(clip, true)));
            CloseAnis.ForEach(clip => Register(new(clip, false)));
        }
        else
        {
            OpenTweens.ForEach(group => TweensDic[group.Init(true).TweenColName] = group);
            CloseTweens.ForEach(group => TweensDic[group.Init(false).TweenColName] = group);
        }
        base.Awake();
        state = ViewAniState.None;
    }

    private void Register(ViewAnimationClip clip)
    {
        AnimationDic.Add(clip.Name, clip);
        aniPlayer.AddClip(clip.Clip, clip.Name);
    }

    private bool IsAlive => !DefaultSceneObjectInfo.IsApplicationQuit && LuaObj is not null;

    public override void OnEnable()
    {
        if (!IsAlive)
            return;
        // Being switched off has ended the routine that would have told it.
        if (state == ViewAniState.Opening)
        {
            AftOpen(openArg);
            openArg = null;
        }
        base.OnEnable();
    }

    public override void Start()
    {
        base.Start();
        var action = startAction;
        startAction = null;
        action?.Invoke();
    }

    public override void OnDestroy()
    {
        aniMonitor?.Stop();
        if (!IsAlive)
            return;
        if (state == ViewAniState.Closing)
        {
            AftClose(closeArg);
            closeArg = null;
        }
        base.OnDestroy();
    }

    // ---- Opening and closing

    /// <param name="speed">Above 0.</param>
    /// <param name="aniName">A clip or group; null for the usual one, an empty text for none. "RegainFocus" only tells that.</param>
    /// <param name="obj">For the script object's functions.</param>
    public void PlayOpenAni(float speed, string? aniName, object? obj)
    {
        if (aniName == RegainFocus)
        {
            StartMonitor(RunnerWhileHidden, MonitorOnFocus(true));
            return;
        }
        var length = PlayTowards(true, aniName, speed, float.PositiveInfinity);
        OpenSec = Time.RealtimeSinceStartup;
        AfterStart(() =>
        {
            if (SceneObject.ActiveInHierarchy)
                StartMonitor(this, MonitorOnPlayAni(true, length, obj));
            else
                LogMgr.LogWarning("[view]. obj is inActive; can not Coroutine");
        });
    }

    /// <summary>Closes from as far as the view has been opened. The arguments are those of <see cref="PlayOpenAni"/>, with "LoseFocus".</summary>
    public void PlayCloseAni(float speed, string? aniName, object? obj)
    {
        if (aniName == LoseFocus)
        {
            StartMonitor(RunnerWhileHidden, MonitorOnFocus(false));
            return;
        }
        var length = PlayTowards(false, aniName, speed, Time.RealtimeSinceStartup - OpenSec);
        OpenSec = 0;
        AfterStart(() => StartMonitor(RunnerWhileHidden, MonitorOnPlayAni(false, length, obj)));
    }

    /// <summary>Goes on while the view is hidden.</summary>
    private ScriptComponent RunnerWhileHidden => SceneObject.ActiveSelf ? this : GameInitObject.Ins;

    private void AfterStart(Action action)
    {
        if (startExcute)
            action();
        else
            startAction = action;
    }

    private void StartMonitor(ScriptComponent runner, IEnumerator steps)
    {
        aniMonitor?.Stop();
        var number = ++monitorsStarted;
        var routine = runner.StartRoutine(steps);
        // Its first step calls the scripts, which may have asked for the next one already.
        if (number == monitorsStarted)
            aniMonitor = routine;
        else
            routine?.Stop();
    }

    /// <summary>Plays an animation forward if it was made for this direction, else backwards, and gives its seconds.</summary>
    private float PlayTowards(bool opening, string? aniName, float speed, float elapsed)
    {
        if (aniName == "")
            return 0;
        aniName ??= DefaultName(opening) ?? "";
        if (!Animation)
        {
            if (!TweensDic.TryGetValue(aniName, out var group))
            {
                LogMgr.LogError(aniName + " is not exit in TweensDic; u didn't register it?");
                return 0;
            }
            group.PlayAllAni(speed, group.IsOpenTween == opening);
            return MathF.Min(elapsed, group.Time) / speed;
        }
        if (!AnimationDic.TryGetValue(aniName, out var clip))
        {
            LogMgr.LogError(aniName + " is not exit in AnimationDic; u didn't register it?");
            return 0;
        }
        if (aniPlayer.GetState(aniName) is not { } played)
        {
            LogMgr.LogError(aniName + " is not exit in animation; please check it!");
            return 0;
        }
        var forward = clip.IsOpenAni == opening;
        var share = elapsed < played.Length ? elapsed / played.Length : 0;
        played.Speed = forward ? speed : -speed;
        played.NormalizedTime = forward ? share : 1 - share;
        aniPlayer.Play(aniName);
        return MathF.Min(elapsed, played.Length) / speed;
    }

    /// <summary>A view without animations of its own for closing closes by the usual one for opening.</summary>
    private string? DefaultName(bool opening)
    {
        if (Animation)
            return (opening || CloseAnis.Count == 0 ? OpenAnis : CloseAnis).FirstOrDefault()?.Name;
        return (opening || CloseTweens.Count == 0 ? OpenTweens : CloseTweens).FirstOrDefault()?.TweenColName;
    }

    /// <summary>Tells the script object when an opening or closing begins and, after some seconds, ends.</summary>
    public IEnumerator MonitorOnPlayAni(bool isOpen, float length, object? arg)
    {
        if (isOpen)
            PreOpen(openArg = arg);
        else
            PreClose(closeArg = arg);
        if (length > 0)
            yield return new WaitForSeconds(length);
        yield return new WaitForEndOfFrame();
        if (isOpen)
            AftOpen(arg);
        else
            AftClose(arg);
        openArg = closeArg = null;
    }

    public IEnumerator MonitorOnFocus(bool reGainFocuse)
    {
        yield return null;
        CallLuaFunction(reGainFocuse ? RegainFocus : LoseFocus);
    }

    private void PreOpen(object? arg) => Enter(ViewAniState.Opening, "OnViewOpenPre", arg);
    private void AftOpen(object? arg) => Enter(ViewAniState.Opened, "OnViewOpenAft", arg);
    private void PreClose(object? arg) => Enter(ViewAniState.Closing, "OnViewClosePre", arg);
    private void AftClose(object? arg) => Enter(ViewAniState.Closed, "OnViewCloseAft", arg);

    private void Enter(ViewAniState next, string function, object? arg)
    {
        state = next;
        CallLuaFunction(function, arg);
    }

    // ---- Animations alone

    /// <summary>Shows the view as it is when the usual animation has opened it.</summary>
    public void AniReset()
    {
        if (DefaultName(true) is not { } name)
            return;
        if (!Animation)
        {
            TweensDic[name].StayComplete();
            return;
        }
        var clip = aniPlayer.GetState(name)!;
        (clip.Speed, clip.NormalizedTime) = (1, 1);
        aniPlayer.Play(name);
    }

    /// <summary>Seconds; 0 without a name.</summary>
    public float GetAniLength(string? aniName)
    {
        if (string.IsNullOrEmpty(aniName))
            return 0;
        return Animation ? ClipOf(aniName).Length : GroupOf(aniName).Time;
    }

    public float GetDefaultOpenCloseAni(bool isOpen) => GetAniLength(DefaultName(isOpen));

    public void PlayAni(string aniName, float aniSpeed)
    {
        if (!Animation)
        {
            GroupOf(aniName).PlayAllAni(aniSpeed, true);
            return;
        }
        var clip = ClipOf(aniName);
        (clip.Speed, clip.NormalizedTime) = (aniSpeed, 0);
        aniPlayer.Play(aniName);
    }

    /// <summary>Of clips, without a name, any.</summary>
    public bool IsPlayingAni(string? aniName)
    {
        if (!Animation)
            return GroupOf(aniName).IsPlaying();
        return string.IsNullOrEmpty(aniName) ? aniPlayer.IsPlaying : aniPlayer.IsPlayingClip(aniName);
    }

    private AnimationState ClipOf(string aniName) => aniPlayer.GetState(aniName) ?? throw Unknown(aniName);

    private TweenAniCollection GroupOf(string? aniName) =>
        TweensDic.TryGetValue(aniName ?? "", out var group) ? group : throw Unknown(aniName);

    private static ArgumentException Unknown(string? aniName) => new("不存在这样的动画名: " + aniName);
}
