using System.Collections;
using Brenn.Basic;
using Vexa;

namespace Brenn.Vexa5;

/// <summary>
/// Base of the game's components: delayed and repeating calls. They end when the object is deactivated or destroyed;
/// switching only the component off doesn't stop them. The first step runs inside the call that starts them.
/// </summary>
public class BetterBehavior : ScriptComponent
{
    private Transform? m_myTransform;

    protected Transform myTransform => m_myTransform ? m_myTransform : m_myTransform = Transform;

    /// <summary>Calls once after some seconds; without a delay at once, even on a component that is switched off.</summary>
    public Routine? WaitFor(float delay, _D_Void? voidFunc)
    {
        if (voidFunc == null)
            return null;
        if (delay <= 0.0001)
        {
            voidFunc();
            return null;
        }
        return Enabled ? StartRoutine(_WaitFor(delay, voidFunc)) : null;
    }

    /// <summary>Calls once, as soon as the condition holds.</summary>
    public Routine? WaitFor(_D_OuterBool condition, _D_Void? voidFunc) =>
        voidFunc != null && Enabled ? StartRoutine(_WaitFor(condition, voidFunc)) : null;

    public Routine? WaitForFrame(int frame, _D_Void? voidFunc) =>
        voidFunc != null && Enabled ? StartRoutine(_WaitForFrame(frame, voidFunc)) : null;

    /// <summary>
    /// Asks every <paramref name="timeSpan"/> seconds and calls once, when the condition holds or the time is up;
    /// a limit of 0 or less is none.
    /// </summary>
    public Routine? WaitForCondition(_D_OuterBool condition, _D_Void? voidFunc, float timeSpan, float timeLimit) =>
        voidFunc != null && Enabled ? StartRoutine(_WaitFor(condition, voidFunc, timeSpan, timeLimit)) : null;

    /// <summary>Calls again and again until the routine is stopped, with <paramref name="rightNow"/> also at once.</summary>
    public Routine? RepeatEvery(float delay, _D_Void voidFunc, bool rightNow)
    {
        if (delay <= 0)
            throw new Exception("You can not repeat every '0' sec");
        if (rightNow)
            voidFunc();
        return SceneObject.ActiveInHierarchy ? StartRoutine(_RepeatEvery(delay, voidFunc)) : null;
    }

    // ---- The routines themselves, for StartRoutine

    public IEnumerator _WaitFor(float delay, _D_Void voidFunc)
    {
        yield return new WaitForSeconds(delay);
        voidFunc();
    }

    public IEnumerator _WaitFor(_D_OuterBool condition, _D_Void voidFunc)
    {
        while (!condition())
            yield return null;
        voidFunc();
    }

    public IEnumerator _WaitFor(_D_OuterBool condition, _D_Void voidFunc, float timeSpan, float timelimit)
    {
        var tStrat = Time.Now;
        var wait = new WaitForSeconds(timeSpan);
        while (!condition() && !(timelimit > 0 && Time.Now - tStrat >= timelimit))
            yield return wait;
        voidFunc();
    }

    public IEnumerator _WaitForFrame(int delayframe, _D_Void voidFunc)
    {
        var frameCount = Time.FrameCount;
        while (Time.FrameCount < frameCount + delayframe)
            yield return null;
        voidFunc();
    }

    /// <summary>Calls once when both the frames and the seconds have passed.</summary>
    public IEnumerator _WaitForFrameAndTime(int delayframe, float delaytime, _D_Void voidFunc)
    {
        var frameCount = Time.FrameCount;
        yield return new WaitForSeconds(delaytime);
        while (Time.FrameCount < frameCount + delayframe)
            yield return null;
        voidFunc();
    }

    public IEnumerator _RepeatEvery(float delay, _D_Void voidFunc) => _RepeatEvery(delay, voidFunc, static () => true);

    public IEnumerator _RepeatEveryFrame(int delayframe, _D_Void voidFunc)
    {
        if (delayframe <= 0)
            throw new Exception("You can not repeat every '0' frame");
        return Repeat();

        IEnumerator Repeat()
        {
            for (var frameCount = Time.FrameCount; ;)
            {
                if (Time.FrameCount >= frameCount + delayframe)
                {
                    voidFunc();
                    frameCount = Time.FrameCount;
                }
                yield return null;
            }
        }
    }

    /// <summary>Repeats while the predicate answers true.</summary>
    public IEnumerator _RepeatEvery(float delay, _D_Void voidFunc, _D_OuterBool pred)
    {
        var wait = new WaitForSeconds(delay);
        while (pred())
        {
            yield return wait;
            voidFunc();
        }
    }

    /// <summary>Repeats every frame, whatever <paramref name="delayframe"/> is, while the predicate answers true.</summary>
    public IEnumerator _RepeatEveryFrame(int delayframe, _D_Void voidFunc, _D_OuterBool pred)
    {
        while (pred())
        {
            yield return null;
            voidFunc();
        }
    }

    public IEnumerator _RepeatEvery(float delay, Action voidFunc, int times)
    {
        var wait = new WaitForSeconds(delay);
        for (var i = 0; i < times; i++)
        {
            yield return wait;
            voidFunc();
        }
    }

    /// <summary>Repeats every frame, whatever <paramref name="delayframe"/> is.</summary>
    public IEnumerator _RepeatEveryFrame(int delayframe, Action voidFunc, int times) =>
        _RepeatEveryFrame(delayframe, _ => voidFunc(), times);

    /// <summary>Repeats every frame, whatever <paramref name="delayframe"/> is; the action gets the number of the call, from 1.</summary>
    public IEnumerator _RepeatEveryFrame(int delayframe, Action<int> timesFunc, int times)
    {
        for (var i = 0; i < times; i++)
        {
            yield return null;
            timesFunc(i + 1);
        }
    }
}
