using Brenn.Basic;
using Vexa;
using Vexa.UI;

namespace XKit;

/// <summary>An element that can be pulled out of the list that it lies in; once it is out, the list stands still.</summary>
public class UIDragListener : UIEventListener
{
    // Pixels of the canvas's width: near is enough in the direction of pulling out, far counts in every direction.
    private const float Near = 35;
    private const float Far = 120;

    public Action<UIEventListener>? OnDragBegin;
    public Action<UIEventListener>? OnDragMove;
    public Action<UIEventListener>? OnDragOut;
    public Action<UIEventListener>? OnDragEnd;
    public E_DragOutType dragOutType;

    /// <summary>The current drag has gone out.</summary>
    [Transient] public bool hasGoOut;

    [Transient] public bool isInDrag;

    public void SetDragOutTypeByInt(int type) => SetDragOutType((E_DragOutType)type);
    public void SetDragOutType(E_DragOutType type) => dragOutType = type;

    public override void ClearBinds()
    {
        base.ClearBinds();
        (OnDragBegin, OnDragMove, OnDragOut, OnDragEnd) = (null, null, null, null);
    }

    public override void OnDisable()
    {
        TryCallOnDragEnd();
        base.OnDisable();
    }

    public override void OnBeginDrag(PointerEventData e)
    {
        hasGoOut = false;
        isInDrag = true;
        if (OnDragBegin is not null)
        {
            currentEventData = e;
            OnDragBegin(this);
        }
        base.OnBeginDrag(e);
    }

    public override void OnDrag(PointerEventData e)
    {
        if (!isInDrag)
            return;
        JudgeMove(e);
        if (OnDragMove is not null)
        {
            currentEventData = e;
            OnDragMove(this);
        }
        if (hasGoOut)
            return;
        currentEventData = e;
        if (!IsOut(e))
        {
            PassOnDrag(e);
            return;
        }
        hasGoOut = true;
        OnDragOut?.Invoke(this);
        base.OnEndDrag(e);
    }

    public override void OnEndDrag(PointerEventData e)
    {
        currentEventData = e;
        base.OnEndDrag(e);
        TryCallOnDragEnd();
        hasGoOut = false;
    }

    /// <summary>Ends a drag that is under way.</summary>
    public void TryCallOnDragEnd()
    {
        if (!isInDrag)
            return;
        hasGoOut = isInDrag = false;
        OnDragEnd?.Invoke(this);
        currentEventData = null;
    }

    private bool IsOut(PointerEventData e)
    {
        var rate = XT.GetWidthRate();
        var way = e.Position - e.PressPosition;
        return dragOutType switch
        {
            E_DragOutType.all => Vector2.Distance(startPosition, currentPosition) > Near / rate,
            E_DragOutType.vertical => IsOut(GMath.Atan(way.x, way.y), currentPosition.y - startPosition.y, rate),
            // The axes are swapped, so that 90 and 270 degrees are again the ways out.
            E_DragOutType.horizontal => IsOut(GMath.Atan(way.y, way.x), currentPosition.x - startPosition.x, rate),
            _ => false,
        };
    }

    private static bool IsOut(float angle, float way, float rate) =>
        MathF.Abs(way) > (angle is > 25 and < 155 or > 205 and < 335 ? Near : Far) / rate;
}
