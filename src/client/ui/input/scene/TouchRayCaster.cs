/*
 * Turns the touches of the screen, or the mouse where there is no mobile device, into calls on
 * items of the world. Each Update first matches the touches to slots by finger id, then takes
 * every occupied slot in turn through begin, hold, end or cancel, until one of these steps answers
 * false. A ray finds the item at the begin; the slot keeps it, and later calls go to that item
 * even if the finger has slid elsewhere. The slots are static, so all casters share them.
 */
using Vexa;

namespace XKit;

/// <summary>
/// On a camera: follows up to five touches and tells the <see cref="TouchInteractiveItem"/> that each began on. Touches that
/// begin on a canvas are left to it.
/// </summary>
public class TouchRayCaster : ScriptComponent
{
    public enum Status
    {
        TouchStatusNone = 0,
        TouchStatusBegin = 1,
        TouchStatusHold = 2,
        TouchStatusEnd = 3,
    }

    /// <summary>The slot of one touch.</summary>
    private sealed class MyFingerItem
    {
        public int id = Free;
        public Touch touch;
        public float holdTouchTime;

        /// <summary>The item that the touch began on, until it ends or is cancelled.</summary>
        public TouchInteractiveItem? lastTouchItem;

        public Status currentStatus;
        public Status lastStatus;
        /// <summary>
        /// The position when this slot was last worked through to the end. After skipped frames the
        /// next delta covers the whole way since then.
        /// </summary>
        public Vector3 lastTouchPos;
        public Vector3 currentTouchPos;

        /// <summary>
        /// Leaves the touch and the positions as they are, so a cancel told after it can still
        /// report where the touch was.
        /// </summary>
        public void Clear()
        {
            (id, holdTouchTime, lastTouchItem) = (Free, 0, null);
            currentStatus = lastStatus = Status.TouchStatusNone;
        }
    }

    /// <summary>Seconds on an item before a long touch.</summary>
    private const float LongTouchTimeKeep = 1;

    private const int Free = -1;

    private static MyFingerItem[]? fingers;

    private Camera? myCam;
    /// <summary>
    /// A field, not a local, because the span returned for the mouse points into it.
    /// </summary>
    private Touch mouseTouch;

    private static MyFingerItem[] Fingers => fingers ??= [new(), new(), new(), new(), new()];

    public override void Awake()
    {
        myCam = GetComponent<Camera>();
        if (!myCam)
            EngineLog.Error($"The TouchRayCaster on \"{Name}\" has no camera.");
    }

    public override void Update() => CheckTouch(Time.DeltaTime);

    /// <summary>The ends of these touches will go unseen: their items must neither stay pressed nor fall to the next touches.</summary>
    public override void OnDisable()
    {
        foreach (var finger in Fingers)
        {
            var item = finger.lastTouchItem;
            // The item is read first because Clear drops it. A finger still down when the caster
            // is enabled again gets a slot without an item and is ignored until it is lifted.
            finger.Clear();
            HandleTouchCancel(finger, item);
        }
    }

    private void CheckTouch(float dt)
    {
        // Must come first: the loop below reads the touch that this puts into each slot.
        CalcStatus();
        foreach (var finger in Fingers)
        {
            if (finger.id == Free)
                continue;
            finger.currentTouchPos = finger.touch.Position;
            finger.currentStatus = StatusOf(finger.touch.Phase);
            var goesOn = finger.currentStatus switch
            {
                Status.TouchStatusBegin => Begin(finger),
                Status.TouchStatusHold => Hold(finger, dt),
                Status.TouchStatusEnd => End(finger),
                _ => Cancel(finger),
            };
            // Leaving here also keeps lastStatus and lastTouchPos at their old values.
            if (!goesOn)
                return;
            (finger.lastStatus, finger.lastTouchPos) = (finger.currentStatus, finger.currentTouchPos);
        }
    }

    private static Status StatusOf(TouchPhase phase) => phase switch
    {
        TouchPhase.Began => Status.TouchStatusBegin,
        TouchPhase.Moved or TouchPhase.Stationary => Status.TouchStatusHold,
        TouchPhase.Ended => Status.TouchStatusEnd,
        _ => Status.TouchStatusNone,
    };

    // ---- Which touch is in which slot

    private void CalcStatus()
    {
        var touches = XT.IsMobile() ? Input.Touches : CovertMouseEventToTouch();
        foreach (var finger in Fingers)
        {
            // Frees the slots of vanished touches before new ones are placed, so a new touch can
            // take such a slot in the same frame.
            if (!IsAmong(finger.id, touches))
                finger.Clear();
        }
        foreach (var touch in touches)
        {
            // A known id keeps its slot and so its item; a new id takes the first free slot. If
            // ids 4 and 7 hold the first two slots and 4 vanishes, a new id 9 gets the first while
            // 7 stays. With no slot free, the touch is left out.
            if ((SlotOf(touch.FingerId) ?? SlotOf(Free)) is { } finger)
                (finger.id, finger.touch) = (touch.FingerId, touch);
        }
    }

    private ReadOnlySpan<Touch> CovertMouseEventToTouch()
    {
        if (!Input.PointerDown && !Input.PointerHeld && !Input.PointerUp)
            return [];
        // Down is asked before held, so that a press starts with Began. A held mouse is Stationary
        // even while it moves, which makes no difference, as StatusOf maps both phases to hold.
        var phase = Input.PointerDown ? TouchPhase.Began : Input.PointerHeld ? TouchPhase.Stationary
            : Input.PointerCanceled ? TouchPhase.Canceled : TouchPhase.Ended;
        mouseTouch = new() { FingerId = 0, Position = Input.PointerPosition, Phase = phase };
        return new(in mouseTouch);
    }

    private static bool IsAmong(int id, ReadOnlySpan<Touch> touches)
    {
        foreach (var touch in touches)
        {
            if (touch.FingerId == id)
                return true;
        }
        return false;
    }

    private static MyFingerItem? SlotOf(int id)
    {
        foreach (var finger in Fingers)
        {
            if (finger.id == id)
                return finger;
        }
        return null;
    }

    // ---- One frame of one touch. False ends the frame's work for the later slots too.

    private bool Begin(MyFingerItem finger)
    {
        finger.holdTouchTime = 0;
        // A touch refused here leaves its slot without an item, so its later holds and its end
        // tell nobody.
        if (XT.IsPointerOverGameObject() || GetTouchInteractiveItem(finger.currentTouchPos) is not { } item)
            return false;
        HandleTouchBegin(finger, item);
        return true;
    }

    private bool Hold(MyFingerItem finger, float dt)
    {
        // Over a canvas the item hears of no move and the time of the long touch stands still.
        if (XT.IsPointerOverGameObject())
            return false;
        // The first hold after a begin tells no move; it only sets the position from which the
        // next delta is taken.
        if (finger.lastStatus == Status.TouchStatusHold)
            HandleTouchMove(finger, finger.currentTouchPos - finger.lastTouchPos);
        var item = finger.lastTouchItem;
        if (!item)
            return true;
        if (item.needTriggerCancel && GetTouchInteractiveItem(finger.currentTouchPos) != item)
        {
            Cancel(finger);
            return false;
        }
        // Fires only in the frame that crosses the limit: 0.98 + 0.03 = 1.01 tells the long touch,
        // and the next frame starts at 1.01, so it is not told again.
        var wasShort = finger.holdTouchTime <= LongTouchTimeKeep;
        finger.holdTouchTime += dt;
        if (wasShort && finger.holdTouchTime > LongTouchTimeKeep)
            HandleLongTouch(finger);
        return true;
    }

    private bool End(MyFingerItem finger)
    {
        finger.holdTouchTime = 0;
        var item = TakeItem(finger);
        if (!item)
            return false;
        HandleTouchEnd(finger, item, XT.IsPointerOverGameObject() || !GetTouchInteractiveItem(finger.currentTouchPos));
        // Comes after the end, and the item is tested anew, since the callback of the end may have
        // destroyed it. The item itself holds back the tap after a long touch that answered true.
        HandleTouched(finger, item);
        return true;
    }

    private static bool Cancel(MyFingerItem finger)
    {
        HandleTouchCancel(finger, TakeItem(finger));
        return true;
    }

    /// <summary>The slot forgets its item before the last callbacks, which may fail or switch the caster off.</summary>
    private static TouchInteractiveItem? TakeItem(MyFingerItem finger)
    {
        var item = finger.lastTouchItem;
        finger.lastTouchItem = null;
        return item;
    }

    /// <summary>
    /// Null without a camera, without a hit, or when the object of the hit collider carries no
    /// item.
    /// </summary>
    private TouchInteractiveItem? GetTouchInteractiveItem(Vector3 screenPoint) =>
        myCam && Physics.Raycast(myCam.ScreenPointToRay(screenPoint), out var hit) ? hit.Collider.GetComponent<TouchInteractiveItem>() : null;

    // ---- Telling the item

    private static void HandleTouchBegin(MyFingerItem finger, TouchInteractiveItem item)
    {
        // Set before the item is told, so that if its callback disables the caster, OnDisable
        // finds the item and cancels it.
        finger.lastTouchItem = item;
        item.touchEventData.touchBeginPosition = finger.currentTouchPos;
        Placed(finger, item)?.TouchBegin(finger.currentTouchPos);
    }

    private static void HandleTouchMove(MyFingerItem finger, Vector3 delta) =>
        Placed(finger, finger.lastTouchItem)?.TouchMove(finger.currentTouchPos, delta);

    private static void HandleLongTouch(MyFingerItem finger) => Placed(finger, finger.lastTouchItem)?.LongTouch();
    private static void HandleTouchEnd(MyFingerItem finger, TouchInteractiveItem item, bool isOut) => Placed(finger, item)?.TouchEnd(isOut);
    private static void HandleTouched(MyFingerItem finger, TouchInteractiveItem item) => Placed(finger, item)?.Touched();
    private static void HandleTouchCancel(MyFingerItem finger, TouchInteractiveItem? item) => Placed(finger, item)?.TouchCancel();

    /// <summary>The item, knowing where the touch is now; null when it is gone.</summary>
    private static TouchInteractiveItem? Placed(MyFingerItem finger, TouchInteractiveItem? item)
    {
        if (!item)
            return null;
        // Written before the caller's call on the item, so callbacks that read touchEventData see
        // this frame's position.
        item.touchEventData.currentPosition = finger.currentTouchPos;
        return item;
    }
}
