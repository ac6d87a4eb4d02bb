/*
 * Ticks a ScheduleUtil by hand and records which timers fire, at which tick and with how much
 * elapsed time. The list of timers may change from inside a callback, and the methods ending in
 * Delay only mark timers, which a later update takes out. Every test gets its own schedule, while
 * the clock values of TimeUtil are static and are set back.
 */
using XKit;
using Xunit;

namespace Tests;

public class ScheduleTests
{
    private readonly ScheduleUtil schedule = new();
    private readonly List<string> calls = [];
    private int tick;

    private void Call(float elapsed) => calls.Add($"{tick}:{elapsed:0.##}");

    /// <summary>
    /// Numbers the ticks from 1 on each call but keeps the calls recorded earlier. A second result
    /// of "1:1" therefore means that nothing fired again.
    /// </summary>
    private string Run(int ticks, float dt)
    {
        for (tick = 1; tick <= ticks; tick++)
            schedule.Update(dt);
        return string.Join(' ', calls);
    }

    /// <summary>
    /// The second case passes its delay at 0.6 and reports the 0.1 beyond it. In the fourth, 0.3 a
    /// tick reaches the interval of 1 at 1.2, and the surplus is not carried over, or the second
    /// call would come at tick 7. A negative repeat count is not even listed.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0.5f, 2, "1:0.5 2:0.5")]
    [InlineData(0, 0.5f, 1, 0.2f, 3, "3:0.1")]
    [InlineData(0, 0.5f, 1, 1.0f, 2, "2:1")]
    [InlineData(1, 0, 3, 0.3f, 15, "4:1.2 8:1.2 12:1.2")]
    [InlineData(0, 0, -1, 1, 3, "")]
    public void Timers_fire(float interval, float delay, int repeats, float dt, int ticks, string expected)
    {
        schedule.AddSchedule(Call, null, interval, delay, repeats);
        Assert.Equal(expected, Run(ticks, dt));
        Assert.Equal(repeats < 0 ? 0 : 1, schedule.scheduleList.Count);
    }

    [Fact]
    public void The_list_may_change_while_it_is_ticked()
    {
        ScheduleItem? later = null;
        schedule.AddScheduleOnce(_ =>
        {
            // Removes a timer whose turn comes later in this same update and adds one that still
            // fires in it.
            later!.RemoveFromSchedule();
            schedule.AddSchedule(Call, this, 0, 0, 0);
        }, null, 0);
        later = schedule.AddSchedule(_ => Assert.Fail("removed before its turn"), null, 0, 0, 0);
        Assert.Equal("1:1", Run(1, 1));

        schedule.RemoveScheduleByTargetDelay(this);
        // A negative step leaves the marked timers in the list; the next ordinary tick drops them
        // without calling them.
        schedule.Update(-0.01f);
        Assert.Equal(2, schedule.scheduleList.Count);
        Assert.Equal("1:1", Run(1, 1));
        Assert.Empty(schedule.scheduleList);
    }

    [Fact]
    public void A_failed_timer_comes_again_with_its_time()
    {
        var fails = true;
        schedule.AddSchedule(elapsed =>
        {
            if (fails)
                throw new InvalidOperationException();
            Call(elapsed);
        }, null, 0, 0, 0);
        Assert.Throws<InvalidOperationException>(() => schedule.Update(1));
        fails = false;
        // The failed call did not use up its time, so the next one reports 1 + 1 = 2.
        Assert.Equal("1:2", Run(1, 1));
    }

    [Fact]
    public void Server_time_is_cut_to_whole_seconds()
    {
        (TimeUtil._now_tick, TimeUtil.millisecond_offset) = (1000, -1500);
        // The offset is cut toward zero before it is added: -1500 ms counts as -1 second, giving
        // 999 and not 998.
        Assert.Equal((1000, 999), (TimeUtil.NowSecondLong, TimeUtil.NowServerSecondLong));
        (TimeUtil._now_tick, TimeUtil.millisecond_offset) = (-1, 0);
    }

    [Fact]
    public void Timers_are_removed_by_their_callback_or_all_at_once()
    {
        schedule.AddSchedule(Call, this, 0, 0, 0);
        schedule.AddSchedule(Call, null, 0, 0, 0);
        schedule.RemoveScheduleDelay(Call, this);
        Assert.Equal("1:1", Run(1, 1));
        schedule.RemoveScheduleByCallbackDelay(Call);
        Assert.Equal("1:1", Run(1, 1));

        schedule.AddSchedule(_ => schedule.RemoveAllSchedule(), null, 0, 0, 0);
        schedule.AddSchedule(Call, null, 0, 0, 0);
        Assert.Equal("1:1", Run(2, 1));
    }
}
