using Vexa;
using Vexa.Quillon;
using XCommon;
using XKit;

namespace Orlith;

/// <summary>Lets the skeleton of its object play one of some animations now and then, and go back to "idle".</summary>
public class RandomQuillonAnimation : ScriptComponent
{
    public List<string> AnimationsName = [];

    /// <summary>Whole seconds from one start to the next: at least this many.</summary>
    public int RangeMin;

    /// <summary>Fewer than this many.</summary>
    public int RangeMax;

    private bool IsValid { get; set; }
    private SkeletonAnimation? Skeleton { get; set; }

    /// <summary>Seconds left.</summary>
    private float Interval { get; set; }

    public event Action<string>? OnStart;
    public event Action<string>? OnComplete;

    /// <summary>Lets the countdown go on, or holds it.</summary>
    public void SetValid(bool valid) => IsValid = valid;

    public override void Awake() => Skeleton = GetComponent<SkeletonAnimation>();

    public override void Start()
    {
        if (Skeleton && AnimationsName is { Count: > 0 })
            CountDown();
    }

    public override void Update()
    {
        if (!IsValid || (Interval -= TimeUtil.GetLastTimeDelta()) > 0)
            return;
        IsValid = false;
        if (!Skeleton || AnimationsName is not { Count: > 0 })
            return;
        var name = AnimationsName[RandomHelper.Random(AnimationsName.Count)];
        if (!string.IsNullOrEmpty(name) && XT.QuillonPlay(Skeleton.State, name, 0, loop: false, reset: true) is { } entry)
            Report(name, entry);
        CountDown();
    }

    public override void OnDestroy() => OnStart = OnComplete = null;

    private void Report(string name, TrackEntry entry)
    {
        OnStart?.Invoke(name);
        entry.Completed += _ => OnComplete?.Invoke(name);
    }

    private void CountDown() => (Interval, IsValid) = (RandomHelper.Random(RangeMin, Math.Max(RangeMin, RangeMax)), true);
}
