/*
 * Counts down one timer's delay, then sums tick times and, once they reach the interval, hands the
 * sum to the callback, with the owning ScheduleUtil driving Update in each tick while isValid
 * holds.
 */
namespace XKit;

/// <summary>One timer of a <see cref="ScheduleUtil"/>; all times in seconds.</summary>
public class ScheduleItem(ScheduleUtil schedule, Action<float> callback, object? target, float interval, float delay, int repeatCount)
{
    public ScheduleUtil schedule = schedule;
    public Action<float> callback = callback;
    public object? target = target;
    public float interval = interval;
    public float intervalAdded;
    public float delay = delay;
    public bool isValid = true;
    public int repeatCount = repeatCount;
    public int currentRepeatCount;
    public bool needDelay = delay != 0;

    public void Update(float dt)
    {
        if (needDelay)
        {
            needDelay = false;
            delay -= dt;
            return;
        }
        if (delay > 0)
        {
            if (dt < delay)
            {
                delay -= dt;
                return;
            }
            // Only the time left over counts: with 0.1 of delay remaining, a tick of 0.3 puts 0.2
            // towards the interval.
            dt -= delay;
            delay = 0;
        }
        intervalAdded += dt;
        if (intervalAdded >= interval)
            DoCallback(intervalAdded);
    }

    /// <summary>A timer that has had all its calls goes at the time of the next one.</summary>
    public void DoCallback(float elapsed)
    {
        if (repeatCount != 0 && currentRepeatCount >= repeatCount)
        {
            RemoveFromSchedule();
            return;
        }
        callback(elapsed);
        // Starts from zero, not from the surplus: with interval 1, a sum of 1.2 gives one call and
        // the 0.2 is not carried over.
        intervalAdded = 0;
        currentRepeatCount++;
    }

    public void RemoveFromSchedule()
    {
        isValid = false;
        schedule.RemoveScheduleByItemDelay(this);
    }
}
