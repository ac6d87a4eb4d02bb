using System.Collections;

namespace Brenn.Basic;

/// <summary>
/// Procedures that advance one step per tick of the host. A procedure that yields another one
/// waits until that has finished. Not to be confused with the routines of the engine.
/// </summary>
public class Coroutine
{
    // The last one runs; those below wait for it.
    private readonly Seq<IEnumerator> _procedures;

    /// <summary>Asks the host to call the given callback once per frame.</summary>
    public static event _D_InnerT<_D_Void>? AddTick;

    /// <summary>Asks the host to stop calling it.</summary>
    public static event _D_InnerT<_D_Void>? RemTick;

    /// <summary>The last plain value that any procedure yielded.</summary>
    public static object? latest_ret { get; private set; }

    public Coroutine(IEnumerator _procedure)
    {
        _procedures = [_procedure];
    }

    public static Coroutine Do(IEnumerator _procedure)
    {
        var coroutine = new Coroutine(_procedure);
        coroutine.Start();
        return coroutine;
    }

    // Without a host these fail, since nothing would ever run.
    public void Start() => AddTick!(Tick);

    public void End() => RemTick!(Tick);

    public void Tick()
    {
        if (_procedures.IsEmpty)
        {
            End();
            return;
        }
        var current = _procedures.Last;
        if (!current.MoveNext())
        {
            _procedures.StackPop();
            if (_procedures.IsEmpty)
                End();
        }
        else if (current.Current is IEnumerator inner)
        {
            _procedures.StackPush(inner);
        }
        else if (current.Current is { } value)
        {
            latest_ret = value;
        }
    }
}
