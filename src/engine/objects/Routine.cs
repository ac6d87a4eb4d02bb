using System.Collections;

namespace Vexa;

/// <summary>
/// A running sequence of steps. What a step yields is the wait for the next one: nothing or a number for the next frame,
/// a <see cref="WaitForSeconds"/>, a <see cref="WaitForEndOfFrame"/>, or an <see cref="IWait"/> such as another routine.
/// </summary>
public sealed class Routine : IWait
{
    private enum State
    {
        Running,
        Finished,
        Stopped,
    }

    private readonly IEnumerator steps;
    private State state;
    private bool stepping;
    private IWait? wait;
    private double resumeAt;
    private int steppedIn;

    internal Routine(ScriptComponent owner, IEnumerator steps)
    {
        Owner = owner;
        this.steps = steps;
    }

    internal ScriptComponent Owner { get; }

    /// <summary>True once the last step has run; never for a routine that failed or was stopped.</summary>
    public bool IsDone => state == State.Finished;

    /// <summary>True when no further step will come.</summary>
    internal bool IsOver => state != State.Running;

    internal bool WaitsForEndOfFrame { get; private set; }

    public void Stop()
    {
        if (state != State.Running)
            return;
        state = State.Stopped;
        // An enumerator can not be cleaned up from inside its own step; Step does it on the way out.
        if (!stepping)
            CleanUp();
    }

    /// <summary>Stops the routine, the one it waits for, the one that waits for, and so on.</summary>
    public void StopWithWaits()
    {
        for (var routine = this; routine is not null;)
        {
            var next = routine.wait as Routine;
            routine.Stop();
            routine = next;
        }
    }

    /// <summary>Whether the wait is over. A routine that waits for one that failed or was stopped ends with it.</summary>
    internal bool IsDue()
    {
        if (WaitsForEndOfFrame)
            return true;
        if (steppedIn == Time.FrameCount)
            return false;
        if (wait is null)
            return Time.NowExact >= resumeAt;
        var isDone = Guard.Get(steps, wait, static (_, wait) => (bool?)wait.IsDone, "Wait", fallback: null);
        if (isDone == true)
            return true;
        if (isDone is null || wait is Routine { IsOver: true })
            Stop();
        return false;
    }

    internal void Step()
    {
        WaitsForEndOfFrame = false;
        wait = null;
        resumeAt = 0;
        steppedIn = Time.FrameCount;
        stepping = true;
        var after = Guard.Get(steps, this, static (_, routine) => routine.Advance(), nameof(steps.MoveNext), fallback: State.Stopped);
        stepping = false;
        if (state == State.Running)
            state = after;
        if (state != State.Running)
            CleanUp();
    }

    private State Advance()
    {
        if (!steps.MoveNext())
            return State.Finished;
        Take(steps.Current);
        return State.Running;
    }

    private void Take(object? yielded)
    {
        switch (yielded)
        {
            case WaitForSeconds { Seconds: > 0 } seconds:
                resumeAt = Time.NowExact + seconds.Seconds;
                break;
            case WaitForEndOfFrame:
                WaitsForEndOfFrame = true;
                break;
            case IWait other:
                wait = other;
                break;
            case IEnumerator inner:
                wait = Routines.Start(Owner, inner);
                break;
        }
    }

    private void CleanUp()
    {
        Owner.OwnRoutines!.Remove(this);
        Guard.Run(steps, static steps => (steps as IDisposable)?.Dispose(), nameof(IDisposable.Dispose));
    }
}
