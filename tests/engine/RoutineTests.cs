/*
 * Runs routines on a Recorder and reads the order of their steps from the shared Steps list. Waits
 * writes its tag and the frame count around each wait, so the expected strings show in which frame
 * a routine went on. TakeSteps is also called before a routine starts, to drop what the owner
 * itself has written.
 */
using System.Collections;
using Vexa;
using Xunit;

namespace Tests;

public class RoutineTests : TestWorld
{
    private readonly Recorder owner = new SceneObject("owner").AddComponent<Recorder>();

    /// <summary>
    /// The finally block writes "end" even when the routine is stopped halfway, which makes the
    /// clean-up visible.
    /// </summary>
    private IEnumerator Waits(string tag, params object?[] waits)
    {
        try
        {
            foreach (var wait in waits)
            {
                Steps.Add($"{tag}{Time.FrameCount}");
                yield return wait;
            }
            Steps.Add($"{tag}{Time.FrameCount}");
        }
        finally
        {
            Steps.Add($"{tag}end");
        }
    }

    private static IEnumerator Fails()
    {
        yield return null;
        throw new InvalidOperationException("on purpose");
    }

    [Fact]
    public void Each_wait_lasts_as_long_as_it_says()
    {
        Host.Step();
        // A disabled component writes no updates into the list, yet its routines still run.
        owner.Enabled = false;
        TakeSteps();
        owner.StartRoutine(Waits("a", null, 5, new WaitForSeconds(0.1f), new WaitForSeconds(-1), new WaitForEndOfFrame()));
        Host.Step(10, 0.04);
        // The plain 5 waits one frame, like null. 0.1 seconds take three frames of 0.04, from 3 to
        // 6; a negative time still takes one, and the end of the frame comes within frame 7.
        Assert.Equal("a1 a2 a3 a6 a7 a7 aend", TakeSteps());
    }

    [Fact]
    public void A_routine_waits_for_another_but_ends_with_a_failed_one()
    {
        owner.Enabled = false;
        TakeSteps();
        // The argument is evaluated first, so b takes its first step before a does; a goes on in
        // the same frame in which b ends.
        owner.StartRoutine(Waits("a", owner.StartRoutine(Waits("b", null, null))));
        Host.Step(4);
        Assert.Equal("b0 a0 b1 b2 bend a2 aend", TakeSteps());
        owner.StartRoutine(Waits("c", owner.StartRoutine(Fails())));
        Host.Step(4);
        Assert.Equal("c4 cend", TakeSteps());
    }

    [Fact]
    public void Deactivating_stops_and_cleans_up()
    {
        owner.Enabled = false;
        TakeSteps();
        owner.StartRoutine(Waits("a", 1, 1, 1));
        owner.SceneObject.SetActive(false);
        Host.Step();
        Assert.Equal("a0 aend", TakeSteps());
        // An inactive object takes no new routine, and the caller gets null.
        Assert.Null(owner.StartRoutine(Waits("b", 1)));
    }

    [Fact]
    public void The_first_step_can_end_its_own_object()
    {
        owner.StartRoutine(Leaves());
        Host.Step(3);
        Assert.Equal("leaves disable destroy end", TakeSteps());
    }

    private IEnumerator Leaves()
    {
        try
        {
            Steps.Add("leaves");
            // Runs inside StartRoutine, before the routine has reached its first yield. The
            // notices of the destruction come first, then the finally block, and "goes on" is
            // never written.
            EngineObject.DestroyImmediate(owner.SceneObject);
            yield return null;
            Steps.Add("goes on");
        }
        finally
        {
            Steps.Add("end");
        }
    }
}
