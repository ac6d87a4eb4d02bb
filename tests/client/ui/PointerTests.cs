/*
 * Checks how presses and drags become events, first on interface listeners and then in the input
 * manager. Handlers write a word with Tell in the order they are called, and AssertTold compares
 * the words since its last use, so the order of events is part of each test. Positions are pixels
 * from the middle of the screen, where the elements stand unless they are moved. The input manager
 * is one shared instance, so its actions are cleared at the end.
 */
using Orlith;
using Vexa;
using Vexa.UI;
using XKit;
using Xunit;

namespace Tests;

public class PointerTests(RunningClient client) : ScreenTest(client)
{
    /// <summary>
    /// The element is 200 by 200, so a pointer within 100 pixels of its middle is on it. Drag tests
    /// pass a UIDragListener as T and get the same three handlers.
    /// </summary>
    private T AddListener<T>(Transform? parent = null) where T : UIEventListener
    {
        var listener = Add<Image>(200, 200, parent).SceneObject.AddComponent<T>();
        listener.image = listener.GetComponent<Image>();
        listener.OnMouseDown += _ => Tell("down");
        listener.OnMouseUp += _ => Tell("up");
        listener.OnClick += _ => Tell("click");
        return listener;
    }

    /// <summary>A list that can be scrolled up and down, and a listener in it.</summary>
    private (RectTransform Content, T Listener) AddListWith<T>() where T : UIEventListener
    {
        var list = Add<ScrollRect>(400, 400);
        // The content is 1600 higher than its list, which leaves room to scroll, and without
        // inertia it stops with the finger.
        list.Content = Add<RectTransform>(400, 2000, list.Transform);
        (list.Horizontal, list.Inertia) = (false, false);
        var listener = AddListener<T>(list.Content);
        Client.Host.Step();
        return (list.Content, listener);
    }

    /// <summary>
    /// One frame is too short for a long touch and 40 are enough. A handler that returns true uses
    /// up the click. A way of 20 pixels still counts as standing still; at 40 both the long touch
    /// and the click are lost.
    /// </summary>
    [Theory]
    [InlineData(1, 0, false, "down up click")]
    [InlineData(40, 0, false, "down long up click")]
    [InlineData(40, 0, true, "down long up")]
    [InlineData(40, 20, false, "down long up click")]
    [InlineData(40, 40, false, "down up")]
    public void A_press_gives_a_click_unless_it_was_long_or_moved(int frames, float way, bool takesClick, string expected)
    {
        var listener = AddListener<UIEventListener>();
        listener.OnLongTouch += _ =>
        {
            Tell("long");
            return takesClick;
        };
        Client.Host.Step();
        Press();
        DragTo(way / 2, 0);
        DragTo(way, 0);
        Client.Host.Step(frames);
        Release();
        AssertTold(expected);
    }

    [Fact]
    public void A_pressed_picture_shrinks_and_always_comes_back_to_its_size()
    {
        var listener = AddListener<UIEventListener>();
        // A long touch told after its press has ended would throw and fail the test.
        listener.OnLongTouch += _ => throw new InvalidOperationException("The press has ended.");
        var picture = listener.Transform;
        picture.LocalScale = new(2, 2, 1);
        for (var i = 0; i < 3; i++)
        {
            // Three short presses break off the shrinking half way. If one of them took the size
            // of that moment as the full one, the next check would find less than 2 * 0.91 = 1.82.
            Press();
            Client.Host.Step(3);
            Release();
        }
        Press();
        Client.Host.Step(12);
        Assert.Equal(1.82f, picture.LocalScale.x, 3);
        AssertTold("down up click down up click down up click down");

        listener.SetTouchEnable(false);
        Client.Host.Step(30);
        Assert.Equal(2, picture.LocalScale.x, 3);
        Release();
        Press();
        Release();
        // Since the listener was switched off there was a single "up", which ends the press begun
        // before; the press made while it was off tells nothing.
        AssertTold("up");

        listener.SetTouchEnable(true);
        Press();
        // Hiding the element in the middle of a press has to end it too, with an "up", no click
        // and the full size restored.
        listener.SceneObject.SetActive(false);
        listener.SceneObject.SetActive(true);
        Client.Host.Step(30);
        Assert.Equal(2, picture.LocalScale.x, 3);
        AssertTold("down up");
        Release();
    }

    [Fact]
    public void A_list_scrolls_under_its_buttons()
    {
        var (content, listener) = AddListWith<UIEventListener>();
        float Drag()
        {
            var before = content.AnchoredPosition.y;
            Press(0, 0);
            DragTo(0, 30);
            DragTo(0, 60);
            Release();
            return content.AnchoredPosition.y - before;
        }
        // Some of the 60 pixels may be spent before the list takes the movement for a drag, hence
        // the range.
        Assert.InRange(Drag(), 25, 60);
        AssertTold("down up");
        listener.SetTouchEnable(false);
        Assert.InRange(Drag(), 25, 60);
        listener.SetIsDragParent(false);
        // Now the drag is no longer handed on to the list, which stays where it is.
        Assert.Equal(0, Drag());
    }

    /// <summary>
    /// The sign does not matter, and along the named direction 33 pixels are too few and 40 enough.
    /// A pull that goes mostly across does not count at once: 300,100 stays in, though 400,130
    /// leaves. With "all" the 30,30 is enough, about 42 pixels in length; with "none" no distance
    /// is.
    /// </summary>
    [Theory]
    [InlineData(E_DragOutType.vertical, 0, 40, true)]
    [InlineData(E_DragOutType.vertical, 0, -40, true)]
    [InlineData(E_DragOutType.vertical, 0, 33, false)]
    [InlineData(E_DragOutType.vertical, 300, 100, false)]
    [InlineData(E_DragOutType.vertical, 400, 130, true)]
    [InlineData(E_DragOutType.horizontal, -40, 10, true)]
    [InlineData(E_DragOutType.horizontal, 40, 100, false)]
    [InlineData(E_DragOutType.all, 30, 30, true)]
    [InlineData(E_DragOutType.none, 0, 400, false)]
    public void An_element_leaves_its_list_when_it_is_pulled_out(E_DragOutType type, float x, float y, bool isOut)
    {
        var (content, listener) = AddListWith<UIDragListener>();
        // Takes off the handlers for down, up and click, so that the drag events alone are told.
        listener.ClearBinds();
        listener.SetActionTypeNone();
        listener.SetDragOutTypeByInt((int)type);
        listener.OnDragBegin = _ => Tell("begin");
        listener.OnDragOut = _ => Tell("out");
        listener.OnDragEnd = _ => Tell("end");
        Press();
        DragTo(x, y);
        var before = content.AnchoredPosition.y;
        // One more pixel shows who has the drag: a list that still has it scrolls along, and one
        // whose element has left stays still.
        DragTo(x, y + 1);
        Assert.Equal(isOut, listener.hasGoOut);
        Assert.Equal(isOut, content.AnchoredPosition.y == before);
        // Hiding the element ends the drag without a release, and "end" is told before the pointer
        // is let go.
        listener.SceneObject.SetActive(false);
        AssertTold(isOut ? "begin out end" : "begin end");
        Release();
    }

    [Fact]
    public void A_sender_stands_in_for_its_listener_which_shows_its_sprites()
    {
        var listener = AddListener<UIDragListener>();
        // The listener is moved out of the pointer's reach, so what it tells must have come
        // through the sender in the middle.
        listener.Transform.LocalPosition = new(0, 600);
        listener.OnDragBegin = _ => Tell("begin");
        listener.OnDragEnd = _ => Tell("end");
        listener.actionType = UIEventListener.E_ActionType.ChangeSprite;
        Sprite[] looks = [.. Enumerable.Range(0, 4).Select(static _ => new Sprite(Texture.White, new(0, 0, 1, 1), default))];
        (listener.nomralSprite, listener.highLightedSprite, listener.selectSprite, listener.disableSprite) = (looks[0], looks[1], looks[2], looks[3]);
        // The pointer starts off the sender, so that the first step is an entry.
        DragTo(300, 0);
        var sender = Add<Image>(200, 200).SceneObject.AddComponent<UIEventSender>();
        (sender.reciver, sender.layoutElement, sender.minHeight) = (listener, sender.SceneObject.AddComponent<LayoutElement>(), 90);
        foreach (var step in new Action[] { () => DragTo(0, 0), () => Press(), () => DragTo(15, 0), Release, () => listener.SetTouchEnable(false) })
        {
            step();
            Tell(Array.IndexOf(looks, listener.image!.Sprite).ToString());
        }
        // After each step the index of the shown sprite is noted: 1 on entry, 2 while held or
        // dragged, 0 after the release and 3 when switched off. The 15 pixels begin a drag and
        // still leave the click.
        AssertTold("1 down 2 begin 2 up click end 0 3");
        Assert.Equal((60, 90), (sender.layoutElement.MinWidth, sender.layoutElement.MinHeight));
    }

    [Fact]
    public void The_input_manager_tells_taps_long_presses_and_moves_apart()
    {
        var input = InputManager.Ins;
        input.AddDownAction(() => Tell("down"), true);
        input.AddUpAction(() => Tell("up"), true);
        input.AddLongPressAction(_ => Tell("long"), true);
        input.AddMoveAction(way => Tell("move" + way.x), true);
        // Both calls below pass the same method, and the second must not add it again: one tap
        // tells one click.
        void Click() => Tell("click");
        input.AddClickAction(Click, true);
        input.AddClickAction(Click, true);

        // Puts the pointer in place a frame earlier, so that the first press is not a move as
        // well.
        PointAt(0, 0);
        Client.Host.Step();
        Press();
        Release();
        AssertTold("down click up");

        Press();
        Client.Host.Step(1, 0.09);
        // Two frames of 0.09 and 0.05 seconds, 0.14 together, make a long press, and its release
        // then gives no click.
        Client.Host.Step(1, 0.05);
        Assert.Equal(InputManager.InputState.LongPress, input.InputSta);
        Release();
        AssertTold("down long up");

        Press();
        Client.Host.LetGo();
        Release();
        // A press that is taken away ends with "up" but without a click, and the later release
        // adds nothing.
        AssertTold("down up");

        // One fast move makes every further frame a move.
        Press();
        DragTo(4, 0);
        Assert.Equal(InputManager.InputState.Down, input.InputSta);
        DragTo(10, 0);
        Assert.Equal(InputManager.InputState.Retention, input.InputSta);
        DragTo(30, 0);
        DragTo(30, 0);
        Assert.Equal(InputManager.InputState.Move, input.InputSta);
        Release();
        // Each move tells the way since the frame before, 4, 6, 20 and 0, also while the state is
        // still Down or Retention.
        AssertTold("down move4 move6 move20 move0 up");

        input.ClearAction([InputManager.InputState.Down, InputManager.InputState.Up]);
        Press();
        Release();
        // Clearing two kinds of action leaves the others in place.
        AssertTold("click");
        // The instance outlives the test, and its actions would go on telling words in the next
        // one.
        input.ClearAllAction();
    }
}
