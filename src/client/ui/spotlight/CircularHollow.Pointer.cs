using Vexa;
using Vexa.UI;
using XCommon;
using XKit;

// What the overlay passes on. An event goes to the very object below it, never to that one's ancestors.
public partial class CircularHollow : IPointerDownHandler, IPointerUpHandler, IPointerClickHandler
{
    private const int TargetAndEventObject = 1;
    private const int EventObjectOnly = 2;
    private const int WhateverIsBelow = 3;
    private const int TargetOnly = 4;

    /// <summary>Hears of clicks in the modes 1 and 2.</summary>
    public SceneObject? EventObject;

    /// <summary>
    /// What the pointer reaches. 1: the target, and a click there also the event object. 2: a click anywhere, the event object.
    /// 3: whatever lies below. 4: the target. Else nothing.
    /// </summary>
    public int Click { get; set; }

    public int Delay { get; set; }

    /// <summary>When the step began, in Unix milliseconds.</summary>
    public long LastTime { get; set; }

    public List<RaycastResult> Results { get; } = [];

    public void OnPointerDown(PointerEventData e) => Pass<IPointerDownHandler>(e, handler => handler.OnPointerDown(e));
    public void OnPointerUp(PointerEventData e) => Pass<IPointerUpHandler>(e, handler => handler.OnPointerUp(e));

    public void OnPointerClick(PointerEventData e)
    {
        Pass<ISubmitHandler>(e, handler => handler.OnSubmit(e));
        Pass<IPointerClickHandler>(e, handler => handler.OnPointerClick(e));
    }

    private void Pass<T>(PointerEventData e, Action<T> tell) where T : class, IEventHandler
    {
        if (!Image || TimeHelper.NowMilliseconds() < LastTime + Delay)
            return;
        var isClick = typeof(T) == typeof(IPointerClickHandler);
        EventSystem.RaycastAll(e.Position, Results);
        foreach (var result in Results)
        {
            var hit = result.SceneObject!;
            if (hit != e.PointerEnter)
            {
                if (Click == WhateverIsBelow || Click is TargetAndEventObject or TargetOnly && Target && hit == Target.SceneObject)
                    PassTo(hit, tell, isClick);
                return;
            }
            if (isClick && EventObject && Click == EventObjectOnly)
            {
                Send(EventObject, tell);
                return;
            }
        }
    }

    private void PassTo<T>(SceneObject below, Action<T> tell, bool isClick) where T : class, IEventHandler
    {
        if (below.GetComponent<Collider2D>() is null)
            Send(below, tell);
        else if (isClick)
            LuaMgr.Inst.InputClick(below);
        if (isClick && Click == TargetAndEventObject)
            Send(EventObject, tell);
    }

    /// <summary>Never to the overlay itself, which would pass it on without end.</summary>
    private void Send<T>(SceneObject? receiver, Action<T> tell) where T : class, IEventHandler
    {
        if (receiver != SceneObject)
            EventSystem.Execute(receiver, tell);
    }
}
