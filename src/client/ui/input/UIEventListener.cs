using Orlith;
using Vexa;
using Vexa.Tweens;
using Vexa.UI;

namespace XKit;

/// <summary>
/// Makes an element clickable: callbacks for the scripts, feedback of a press, a click sound. It passes drags on to the
/// nearest ancestor that takes them, so that a list scrolls under its buttons.
/// </summary>
[Requires(typeof(RectTransform))]
public class UIEventListener : ScriptComponent, IPointerClickHandler, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler,
    IPointerUpHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    /// <summary>How the element shows that it is pressed.</summary>
    public enum E_ActionType
    {
        None = 1,
        Scale = 2,
        ChangeSprite = 3,
        ScaleAndChangeSprite = 4,
    }

    public enum E_SpriteStatus
    {
        Normal = 0,
        HightLight = 1,
        Selected = 2,
        Disable = 3,
        None = 4,
    }

    /// <summary>So many units from where it began, a press has moved.</summary>
    public const int MoveThreshold = 25;

    private const float LongTouchSeconds = 0.3f;
    private const float FeedbackSeconds = 0.15f;

    public Action<UIEventListener>? OnClick;
    public Action<UIEventListener>? OnMouseEnter;
    public Action<UIEventListener>? OnMouseExit;
    public Action<UIEventListener>? OnMouseDown;
    public Action<UIEventListener>? OnMouseUp;

    /// <summary>The listener was switched off.</summary>
    public Action<UIEventListener>? OnClosed;

    /// <summary>Held for a while; answering true takes the click that would follow.</summary>
    public Func<UIEventListener, bool>? OnLongTouch;

    /// <summary>The event that is being told, while a callback runs.</summary>
    [Transient] public PointerEventData? currentEventData;

    public E_ActionType actionType = E_ActionType.Scale;
    [Setting] private float scaleRate = 0.91f;
    private Vector3 lastScale;
    private bool hasBeClicked;
    private Tween? feedback;

    /// <summary>What is scaled and shows the sprites.</summary>
    public Image? image;

    public ColorGroup? colorGroup;
    public Sprite? nomralSprite;
    public Sprite? highLightedSprite;
    public Sprite? selectSprite;
    public Sprite? disableSprite;
    public Sprite? selectedSprite;
    public Color disableSpriteColor = new(0.47f, 0.47f, 0.47f);
    public Text? text;
    public Color disableColor = new(0.172549f, 0.172549f, 0.172549f);
    public Color nomralColor;
    private bool touchEnable = true;
    private bool selected;
    [Transient] public RectTransform rectTransform = null!;

    /// <summary>A press that has moved gives no click.</summary>
    public bool unClickWhenMove = true;

    /// <summary>A press that has moved gives no long touch.</summary>
    public bool unPressWhenMove = true;

    private E_SpriteStatus lastSpriteStatus = E_SpriteStatus.None;
    private bool isHolden;
    private bool isHoldStart;
    private float holdSec;
    private PointerEventData? press;

    /// <summary>The drag whose begin the ancestors have heard of.</summary>
    private PointerEventData? drag;

    public string clickSound = "sounds/click.mp3";
    public string enterMusic = "";
    protected bool isMoved;
    private Button? button;
    protected IDragHandler[]? DragParentList;

    // In the listener's own units.
    protected Vector2 startPosition;
    protected Vector2 currentPosition;

    [Setting] private bool isDragParent = true;

    public bool TouchEnable => touchEnable;
    public bool Selected => selected;

    // ---- Life

    public override void Awake()
    {
        if (!text)
            text = Transform.Find("text")?.GetComponent<Text>();
        if (text)
            nomralColor = text.Color;
    }

    public override void OnEnable()
    {
        rectTransform = (RectTransform)Transform;
        if (lastSpriteStatus == E_SpriteStatus.None)
            ChangeSpriteByStatus(E_SpriteStatus.Normal);
        if (highLightedSprite && string.IsNullOrEmpty(enterMusic))
            enterMusic = "Slide";
        if (drag is { Dragging: true })
            PassOnBegin(drag);
    }

    public override void Start() => DragParentList ??= XT.CalcDragParentList(Transform);

    public override void OnDisable()
    {
        BreakOffPress();
        // A list would wait for the end for ever. Its drag goes on if the listener is back in time, as a reused row is.
        if (drag is { Dragging: true })
            PassOnEnd(drag);
        OnClosed?.Invoke(this);
    }

    public override void OnDestroy()
    {
        lastSpriteStatus = E_SpriteStatus.None;
        ClearBinds();
    }

    public override void Update()
    {
        if (!isHoldStart)
            return;
        if (isMoved && unPressWhenMove)
        {
            ClearHoldInfo();
            return;
        }
        holdSec += Time.DeltaTime;
        if (holdSec <= LongTouchSeconds)
            return;
        ClearHoldInfo();
        if (OnLongTouch is not null)
            isHolden = OnLongTouch(this);
    }

    // ---- Settings for the scripts

    /// <summary>Drops every callback.</summary>
    public virtual void ClearBinds()
    {
        (OnClick, OnMouseEnter, OnMouseExit, OnMouseDown, OnMouseUp, OnClosed, OnLongTouch) = (null, null, null, null, null, null, null);
        currentEventData = null;
    }

    public void SetActionTypeNone() => actionType = E_ActionType.None;

    public void SetActionTypeScale(float scale)
    {
        actionType = E_ActionType.Scale;
        scaleRate = scale;
    }

    public void SetCancelClickWhenMove(bool flag) => unClickWhenMove = flag;
    public void SetCancelPressWhenMove(bool flag) => unPressWhenMove = flag;

    /// <summary>Whether the ancestors hear of the moves of a drag; they hear of its begin and end either way.</summary>
    public void SetIsDragParent(bool flag) => isDragParent = flag;

    public void SetButtonSelected(bool flag)
    {
        selected = flag;
        Show(flag ? selectedSprite : nomralSprite);
    }

    /// <summary>Stops the timing of a long touch.</summary>
    public void ClearHoldInfo()
    {
        isHoldStart = false;
        holdSec = 0;
    }

    /// <summary>Switches the element between usable and greyed out.</summary>
    public void SetTouchEnable(bool flag)
    {
        if (!flag)
            BreakOffPress();
        touchEnable = flag;
        if (!button)
            button = GetComponent<Button>();
        if (button)
            button.Interactable = flag;
        if (colorGroup)
        {
            colorGroup.isColor = colorGroup.isAlpha = true;
            colorGroup.color = flag ? Color.White : disableSpriteColor;
            colorGroup.alpha = colorGroup.color.a;
            if (text)
                text.Color = flag ? nomralColor : disableColor;
        }
        ChangeSpriteByStatus(flag ? E_SpriteStatus.Normal : E_SpriteStatus.Disable);
    }

    // ---- Pointer events. Scripts may call these to play a user's part.

    public virtual void OnPointerClick(PointerEventData e)
    {
        if (!touchEnable || OnClick is null || isMoved && unClickWhenMove || isHolden)
            return;
        if (!string.IsNullOrEmpty(clickSound) && SceneUtil.IsInGame())
            SoundManager.Ins.PlaySound(MAudioType.SOUND, clickSound, false, null, null);
        Tell(OnClick, e);
    }

    public virtual void OnPointerEnter(PointerEventData e)
    {
        if (!touchEnable)
            return;
        ChangeSpriteByStatus(E_SpriteStatus.HightLight);
        Tell(OnMouseEnter, e);
    }

    public virtual void OnPointerExit(PointerEventData e)
    {
        if (!touchEnable)
            return;
        EndFeedback();
        Tell(OnMouseExit, e);
    }

    public virtual void OnPointerDown(PointerEventData e)
    {
        isMoved = false;
        if (!touchEnable)
            return;
        press = e;
        ChangeSpriteByStatus(E_SpriteStatus.Selected);
        if (Scales)
        {
            if (image)
            {
                if (!hasBeClicked)
                    lastScale = image.Transform.LocalScale;
                feedback?.Kill();
                image.Transform.LocalScale = lastScale;
                feedback = image.Transform.TweenScale(lastScale * scaleRate, FeedbackSeconds);
            }
            hasBeClicked = true;
        }
        isHolden = false;
        isHoldStart = true;
        Tell(OnMouseDown, e);
    }

    public virtual void OnPointerUp(PointerEventData e)
    {
        press = null;
        if (!touchEnable)
            return;
        EndFeedback();
        Tell(OnMouseUp, e);
    }

    public virtual void OnBeginDrag(PointerEventData e) => PassOnBegin(drag = e);

    public virtual void OnDrag(PointerEventData e)
    {
        JudgeMove(e);
        PassOnDrag(e);
    }

    public virtual void OnEndDrag(PointerEventData e)
    {
        drag = null;
        PassOnEnd(e);
    }

    /// <summary>Measures how far the pointer is from where it was pressed, whatever way it took.</summary>
    protected void JudgeMove(PointerEventData e)
    {
        RectTransformUtility.ScreenPointToLocalPointInRectangle(rectTransform, e.PressPosition, e.EnterEventCamera, out startPosition);
        RectTransformUtility.ScreenPointToLocalPointInRectangle(rectTransform, e.Position, e.EnterEventCamera, out currentPosition);
        if (Vector2.Distance(startPosition, currentPosition) > MoveThreshold)
            isMoved = true;
    }

    protected void PassOnDrag(PointerEventData e)
    {
        if (isDragParent)
            PassOn<IDragHandler>(e, static (handler, e) => handler.OnDrag(e));
    }

    private void PassOnBegin(PointerEventData e) => PassOn<IBeginDragHandler>(e, static (handler, e) => handler.OnBeginDrag(e));
    private void PassOnEnd(PointerEventData e) => PassOn<IEndDragHandler>(e, static (handler, e) => handler.OnEndDrag(e));

    private void PassOn<T>(PointerEventData e, Action<T, PointerEventData> call) where T : class
    {
        foreach (var parent in DragParentList ?? [])
        {
            if (parent is T handler and Behaviour { IsActiveAndEnabled: true })
                call(handler, e);
        }
    }

    protected void Tell(Action<UIEventListener>? callback, PointerEventData e)
    {
        if (callback is null)
            return;
        currentEventData = e;
        callback(this);
        currentEventData = null;
    }

    // ---- Feedback

    private bool Scales => actionType is E_ActionType.Scale or E_ActionType.ScaleAndChangeSprite;

    private void EndFeedback()
    {
        ChangeSpriteByStatus(E_SpriteStatus.Normal);
        if (Scales && hasBeClicked && image)
        {
            feedback?.Kill();
            feedback = image.Transform.TweenScale(lastScale, FeedbackSeconds);
        }
        ClearHoldInfo();
    }

    /// <summary>Ends a press whose release the listener will not hear of any more.</summary>
    private void BreakOffPress()
    {
        if (press is not { } e)
            return;
        press = null;
        EndFeedback();
        Tell(OnMouseUp, e);
    }

    private void ChangeSpriteByStatus(E_SpriteStatus status)
    {
        if (actionType is not (E_ActionType.ChangeSprite or E_ActionType.ScaleAndChangeSprite) && !disableSprite || !image || status == lastSpriteStatus)
            return;
        lastSpriteStatus = status;
        switch (status)
        {
            case E_SpriteStatus.Normal:
                Show(nomralSprite);
                if (text)
                    text.Color = nomralColor;
                break;
            case E_SpriteStatus.HightLight:
                Show(highLightedSprite);
                break;
            case E_SpriteStatus.Selected:
                Show(selectSprite);
                break;
            case E_SpriteStatus.Disable:
                Show(disableSprite);
                if (text)
                    text.Color = disableColor;
                break;
        }
    }

    private void Show(Sprite? sprite)
    {
        if (sprite && image)
            image.Sprite = sprite;
    }
}
