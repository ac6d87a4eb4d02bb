/*
 * Checks touches on objects of the world, which a TouchRayCaster on a camera finds and reports to
 * each TouchInteractiveItem. The constructor switches off the main camera's caster, then builds a
 * camera of its own, two items and a canvas image that covers part of the view; Dispose undoes
 * this. Handlers tell words, with "other-" before those of the second item, so a test sees which
 * item was told what and in which order. The last tests go through the mouse and through scripts.
 */
using System.Runtime.CompilerServices;
using Orlith;
using Vexa;
using Vexa.UI;
using XKit;
using Xunit;
using static Tests.ScriptedGame;

namespace Tests;

/// <summary>The camera shows a unit as 100 pixels: an item is 200 wide, and the canvas covers a square 400 above the middle.</summary>
public class SceneTouchTests : ScreenTest
{
    private readonly SceneObject world = new("world");
    private readonly TouchRayCaster samplesCaster = DefaultSceneObjectInfo.MainCam.GetComponent<TouchRayCaster>()!;
    private readonly TouchRayCaster caster;
    private readonly TouchInteractiveItem item;

    public SceneTouchTests(RunningClient client) : base(client)
    {
        // With two, every touch would be told twice.
        samplesCaster.Enabled = false;
        // Half the height, 960 pixels, over a size of 9.6 gives the 100 pixels a unit that the
        // expected numbers rest on.
        caster = AddTree("""
            - Eye
              at: 0, 0, -10
              Camera
                orthographic: true
                orthographicSize: 9.6
              TouchRayCaster
            """, world.Transform).GetComponent<TouchRayCaster>()!;
        item = AddItem(0, "");
        // At 3 units with a width of 2 this item covers x from 200 to 400, and the first one -100
        // to 100.
        AddItem(3, "other-");
        Add<Image>(100, 100, name: "cover").RectTransform.AnchoredPosition = new(0, 400);
        Client.Host.Step();
    }

    public override void Dispose()
    {
        // The setting is static and would stay on for later tests if one with several fingers
        // failed halfway.
        Input.MultiTouch = false;
        EngineObject.DestroyImmediate(world);
        samplesCaster.Enabled = true;
        base.Dispose();
    }

    private TouchInteractiveItem AddItem(float x, string name)
    {
        // A scale of 2 makes the unit box 200 pixels wide and is the full size that the shrinking
        // tests come back to.
        var added = AddTree($"- {name}item\n  at: {x}, 0\n  scale: 2\n  BoxCollider\n  TouchInteractiveItem", world.Transform).GetComponent<TouchInteractiveItem>()!;
        added.OnTouchBegin += _ => Tell(name + "begin");
        added.OnTouchEnd += _ => Tell(name + "end");
        added.OnTouchCancel += _ => Tell(name + "cancel");
        added.OnTouched += _ => Tell(name + "tap");
        return added;
    }

    /// <summary>
    /// Released on an item, the touch gives "end" and "tap", and both go to the item where it
    /// began. Released over nothing it gives no "end" unless triggerEndWhenOut is set. With
    /// needTriggerCancel a release on the other item becomes "cancel", without a tap. With
    /// SetCancelClickWhenMove a way of 10 pixels still taps and one of 11 does not.
    /// </summary>
    [Theory]
    [InlineData(50, 0, "", "begin end tap")]
    [InlineData(-300, 0, "", "begin tap")]
    [InlineData(-300, 0, "whenOut", "begin end tap")]
    [InlineData(300, 0, "", "begin end tap")] // On the other item
    [InlineData(0, 400, "cancel", "begin tap")] // Over the canvas nothing is looked at
    [InlineData(300, 0, "cancel", "begin cancel")]
    [InlineData(10, 0, "still", "begin end tap")]
    [InlineData(11, 0, "still", "begin end")]
    public void A_touch_ends_by_where_it_went(float x, float y, string setting, string expected)
    {
        (item.triggerEndWhenOut, item.needTriggerCancel) = (setting == "whenOut", setting == "cancel");
        item.SetCancelClickWhenMove(setting == "still");
        Press();
        Client.Host.Step(15);
        // A held item shrinks to 0.91 of its size, 2 * 0.91 = 1.82.
        Assert.Equal(1.82f, item.Transform.LocalScale.x, 3);
        DragTo(x, y);
        Release();
        Client.Host.Step(15);
        AssertTold(expected);
        Assert.Equal(2, item.Transform.LocalScale.x, 3);
        // The begin position stays where the press was, while the current one follows the finger.
        Assert.Equal((new Vector3(540, 960), new Vector3(540 + x, 960 + y)), (item.touchEventData.touchBeginPosition, item.touchEventData.currentPosition));
    }

    [Fact]
    public void Moves_are_told_from_the_second_held_frame_even_when_nothing_else_is()
    {
        item.interactable = false;
        item.OnTouchMove += (_, position, delta) => Tell($"{position.x}+{delta.x}");
        Press();
        DragTo(5, 0);
        DragTo(12, 0);
        Release();
        // The drag to 5 is the first held frame and is not told. The next tells 540 + 12 = 552 and
        // the 7 pixels since then. The item is not interactable, so there is no begin, end or tap.
        AssertTold("552+7");
    }

    [Theory]
    [InlineData(false, "long end tap")]
    [InlineData(true, "long end")]
    public void A_long_touch_is_told_once_also_when_a_frame_ends_on_the_second(bool takesTap, string expected)
    {
        item.OnLongTouch += _ =>
        {
            Tell("long");
            return takesTap;
        };
        Press();
        // Four frames of 0.25 add up to a second without rounding, and that is not yet long; it
        // takes more than a second.
        Client.Host.Step(4, 0.25);
        AssertTold("begin");
        // The touch is held for nine more frames, and "long" must still be told once.
        Client.Host.Step(9, 0.25);
        Release();
        AssertTold(expected);
    }

    [Fact]
    public void A_touch_that_begins_on_the_canvas_reaches_no_item()
    {
        // Nor the item of a touch whose end went unseen.
        Press();
        // With the caster off the release goes unseen, so it could still hold the item of this
        // touch.
        caster.Enabled = false;
        Release();
        caster.Enabled = true;
        // Now the item lies under the cover. The new touch begins on the cover and is dragged to
        // 80, off the cover's 50 but still on the item's 100, and nothing is told for it.
        item.Transform.Position = new(0, 4);
        Press(0, 400);
        DragTo(80, 400);
        Release();
        AssertTold("begin cancel");
    }

    [Fact]
    public void Two_taps_between_two_frames_are_both_told_and_a_press_that_is_taken_away_is_none()
    {
        PointAt(0, 0);
        foreach (var step in new[] { Client.Host.Press, Client.Host.Release, Client.Host.Press, Client.Host.Release })
            step(0);
        // Both presses and releases came before this frame, so they must be kept in order and not
        // merged into one state.
        Client.Host.Step(4);
        AssertTold("begin end tap begin end tap");
        Press();
        Client.Host.LetGo();
        Client.Host.Step(15);
        // A press that is taken away gives "cancel", not "end" or "tap", and the item grows back.
        AssertTold("begin cancel");
        Assert.Equal(2, item.Transform.LocalScale.x, 3);
    }

    [Theory]
    [InlineData(0, "begin begin begin begin begin")]
    [InlineData(-300, "")] // The first finger's miss ends the pass for all
    public void Five_fingers_are_followed_in_order(float firstX, string expected)
    {
        Input.MultiTouch = true;
        // Six fingers go down, one more than are followed, so five begins are expected.
        for (var finger = 0; finger < 6; finger++)
        {
            Client.Host.MovePointer(new(540 + (finger == 0 ? firstX : 0), 960), finger);
            Client.Host.Press(finger);
        }
        Client.Host.Step(2);
        AssertTold(expected);
        // All fingers are lifted, or the next test would start with some still down.
        for (var finger = 0; finger < 6; finger++)
            Client.Host.Release(finger);
    }

    [Fact]
    public void An_item_that_goes_at_its_end_is_not_tapped()
    {
        Client.Log.Clear();
        // This runs after the handler from AddItem, so "end" is told first; the tap that would
        // follow must be left out without an error in the log.
        item.OnTouchEnd += _ => EngineObject.DestroyImmediate(item.SceneObject);
        Press();
        Release();
        AssertTold("begin end");
        Assert.Empty(Client.Log);
    }

    /// <summary>
    /// The runtime binds this to the private method by its exact name and signature, so a rename
    /// there has to be repeated here or the call fails.
    /// </summary>
    [UnsafeAccessor(UnsafeAccessorKind.Method)]
    private static extern ReadOnlySpan<Touch> CovertMouseEventToTouch(TouchRayCaster caster);

    /// <summary>No build takes this way at present.</summary>
    [Fact]
    public void The_mouse_can_stand_in_for_a_finger()
    {
        foreach (var step in new Action[] { () => Press(-300), () => DragTo(-310, 0), Release, () => Client.Host.Step() })
        {
            step();
            // The pattern matches exactly one touch. While held, the mouse gives Stationary even
            // though its position went from 240 to 230, and a frame after the release there is no
            // touch.
            Tell(CovertMouseEventToTouch(caster) is [var touch] ? $"{touch.Phase}@{touch.Position.x}" : "none");
        }
        AssertTold("Began@240 Stationary@230 Ended@230 none");
    }

    [Fact]
    public void Scripts_hear_of_touches_and_gestures_and_ask_what_lies_where()
    {
        using var game = new ScriptedGame(Client);
        // The loading bar would take every touch.
        XT.DestroyAllChild(DefaultSceneObjectInfo.LayoutDialogTrans);
        // ClearBinds takes off the handlers of AddItem, so what is noted comes from the script.
        // SetData replaces an earlier value, which the tap shows as 2.
        Run("""
            local item = Vexa.SceneObject.Find('world/item'):GetComponent(XKit.TouchInteractiveItem)
            item:ClearBinds()
            note(tostring(item:GetData('elf')))
            item:SetData('elf', 1) item:SetData('elf', 2)
            item:add_OnTouchMove(function(_, position, delta) note('move', delta.x) end)
            item.OnLongTouch = function() note('long') return false end
            item.OnTouched = function(it) note('tap', it:GetData('elf'), it.touchEventData.currentPosition.x) end
            item.SceneObject:AddComponent(Vexa.GestureManager):add_Swiped(function(gesture)
              note(tostring(gesture.Direction == Vexa.SwipeDirection.Right), gesture.Finger.Target.Name)
            end)
            """);
        Press();
        // A single frame of 1.1 seconds makes the touch long. It is also the first held frame, so
        // the move told next is the drag's whole 90.
        Client.Host.Step(1, 1.1);
        DragTo(90, 0);
        Release();
        Assert.Equal("nil, long, move 90.0, tap 2 630.0, true item", TakeCalls());

        // The point 540,1360 is the middle of the cover, 400 above the screen's. At 9,9 there is
        // nothing, and the result has no object. The point 1,-6 lies halfway along the edge, which
        // is found with 1 as the second argument and not with 2.
        Assert.Equal("cover cover nil edge nil", Run("""
            local edge = Vexa.SceneObject('edge'):AddComponent(Vexa.EdgeCollider2D)
            edge.Transform:SetParent(Vexa.SceneObject.Find('world').Transform)
            edge.Points = { Vexa.Vector2(0, -5), Vexa.Vector2(2, -7) }
            edge.SceneObject:AddComponent(Vexa.MeshCollider).Mesh = Vexa.Mesh.Quad
            local tool, covered, onEdge = Orlith.RayCastTool, Vexa.Vector3(540, 1360), Vexa.Vector3(1, -6)
            return table.concat({
              tool.GetAllRayCast(covered)[0].SceneObject.Name, tool.GetCastObjFirst(covered).Name, tostring(tool.GetCastFirst(Vexa.Vector3(9, 9)).SceneObject),
              tool.Get2DRayCastObjFirst(onEdge, 1).Name, tostring(tool.Get2DRayCastObjFirst(onEdge, 2)),
            }, ' ')
            """));
        // Moves the pointer itself onto the cover, since the next call takes no position.
        DragTo(0, 400);
        Assert.Equal("cover", RayCastTool.GetMouseCastObjFirst()!.Name);
    }
}
