using Brenn.Basic;
using Vexa;

namespace XKit;

/// <summary>A list of timers driven by an explicit tick. Removing marks a timer at once; the tick drops it from the list.</summary>
public class ScheduleUtil
{
    /// <summary>Ticked in every frame. Both are made by the boot object.</summary>
    public static ScheduleUtil Default = null!;

    /// <summary>Ticked after every frame. It carries the scene loading, which ends for good when its item is removed.</summary>
    public static ScheduleUtil LateUpate = null!;

    public Seq<ScheduleItem> scheduleList = [];
    public bool needCheckRemove;

    /// <summary>Kept for the scripts; timers get the plain time.</summary>
    public float timeScale = 1;

    public float secondPerFrame = 1f / Application.TargetFrameRate;

    /// <param name="callback">Gets the seconds since its last call.</param>
    /// <param name="target">A tag to remove it by.</param>
    /// <param name="interval">Seconds between two calls; 0 for every tick.</param>
    /// <param name="delay">Seconds to wait first; the first tick only ever uses up delay.</param>
    /// <param name="repeatCount">Number of calls; 0 without end.</param>
    public ScheduleItem AddSchedule(Action<float> callback, object? target, float interval, float delay, int repeatCount)
    {
        var item = new ScheduleItem(this, callback, target, interval, delay, repeatCount);
        scheduleList.Add(item);
        return item;
    }

    public ScheduleItem AddScheduleOnce(Action<float> callback, object? target, float delay) => AddSchedule(callback, target, 0, delay, 1);

    public void RemoveScheduleDelay(Action<float> callback, object? target)
    {
        foreach (var item in scheduleList)
        {
            if (item.callback == callback && ReferenceEquals(item.target, target))
                Invalidate(item);
        }
    }

    public void RemoveScheduleByCallbackDelay(Action<float> callback)
    {
        foreach (var item in scheduleList)
        {
            if (item.callback == callback)
                Invalidate(item);
        }
    }

    /// <summary>Null removes every timer that was added without a target.</summary>
    public void RemoveScheduleByTargetDelay(object? target)
    {
        foreach (var item in scheduleList)
        {
            if (ReferenceEquals(item.target, target))
                Invalidate(item);
        }
    }

    public void RemoveScheduleByItemDelay(ScheduleItem item)
    {
        if (scheduleList.Contains(item))
            Invalidate(item);
    }

    public void RemoveAllSchedule()
    {
        foreach (var item in scheduleList)
            item.isValid = false;
        scheduleList = [];
    }

    public void SetTimeScale(float scale) => timeScale = scale;

    /// <summary>A clock that was set back ticks nothing.</summary>
    public void Update(float dt)
    {
        if (dt >= 0)
            UpdateFuction(dt);
    }

    public void UpdateFuction(float dt)
    {
        // Callbacks may add timers, which run in this pass already, or replace the whole list.
        for (var i = 0; i < scheduleList.Count; i++)
        {
            if (scheduleList[i] is { isValid: true } item)
                item.Update(dt);
        }
        RemoveItemUnValid();
    }

    public void RemoveItemUnValid()
    {
        if (!needCheckRemove)
            return;
        needCheckRemove = false;
        scheduleList.RemoveAll(static item => !item.isValid);
    }

    private void Invalidate(ScheduleItem item)
    {
        item.isValid = false;
        needCheckRemove = true;
    }
}
