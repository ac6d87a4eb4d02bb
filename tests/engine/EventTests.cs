using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

public class Pressed : ScriptComponent, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler
{
    public void OnPointerDown(PointerEventData e) => TestWorld.Steps.Add("down:" + Name);
    public void OnPointerUp(PointerEventData e) => TestWorld.Steps.Add("up:" + Name);
    public void OnPointerClick(PointerEventData e) => TestWorld.Steps.Add("click:" + Name);
}

public class Dragged : Pressed, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    public void OnPotentialDrag(PointerEventData e) => TestWorld.Steps.Add("potential:" + Name);
    public void OnBeginDrag(PointerEventData e) => TestWorld.Steps.Add("begin:" + Name);
    public void OnDrag(PointerEventData e) => TestWorld.Steps.Add("drag:" + Name);
    public void OnEndDrag(PointerEventData e) => TestWorld.Steps.Add("end:" + Name);
}

public class Hovered : ScriptComponent, IPointerEnterHandler, IPointerExitHandler
{
    public void OnPointerEnter(PointerEventData e) => TestWorld.Steps.Add("enter:" + Name);
    public void OnPointerExit(PointerEventData e) => TestWorld.Steps.Add("exit:" + Name);
}

public class EventTests : CanvasWorld
{
    private string Do(params Action[] actions)
    {
        foreach (var action in actions)
        {
            action();
            Host.Step();
        }
        return TakeSteps();
    }

    private Action To(float x, float y) => () => Host.MovePointer(new(540 + x, 960 + y));

    private void Down() => Host.Press();
    private void Up() => Host.Release();

    [Fact]
    public void A_dragged_object_still_gets_its_click_before_the_end_of_the_drag()
    {
        Add<Image>("list", new(400, 400)).SceneObject.AddComponent<Dragged>();
        Assert.Equal("down:list potential:list up:list click:list", Do(To(0, 0), Down, To(5, 0), Up));
        Assert.Equal("down:list potential:list begin:list drag:list drag:list up:list click:list end:list",
            Do(Down, To(50, 0), To(60, 0), () => { }, Up));
    }

    [Fact]
    public void A_control_loses_its_press_when_the_list_around_it_is_dragged()
    {
        var list = Add<Image>("list", new(400, 400));
        list.SceneObject.AddComponent<Dragged>();
        var button = Add<Image>("button", default, new(100, 100), list.Transform);
        button.SceneObject.AddComponent<Pressed>();
        Assert.Equal("down:button potential:list up:button click:button", Do(To(0, 0), Down, Up));
        Assert.Equal("down:button potential:list begin:list up:button drag:list end:list", Do(Down, To(20, 0), Up));
        Assert.Equal("down:button potential:list", Do(To(0, 0), Down, () => button.SceneObject.SetActive(false), Up));
    }

    [Fact]
    public void Enter_and_exit_go_to_the_whole_line_of_ancestors()
    {
        var list = Add<Image>("list", new(400, 400));
        list.SceneObject.AddComponent<Hovered>();
        var item = Add<Image>("item", default, new(100, 100), list.Transform);
        item.SceneObject.AddComponent<Hovered>();
        Assert.Equal("", Do(To(500, 0)));
        Assert.Equal("enter:list", Do(To(100, 0)));
        Assert.Equal("enter:item", Do(To(0, 0)));
        Assert.Equal("exit:item", Do(To(100, 0)));
        Assert.Equal("exit:list", Do(() => list.RectTransform.AnchoredPosition = new(1000, 0)));
    }

    private class Vengeful : ScriptComponent, IPointerExitHandler
    {
        public void OnPointerExit(PointerEventData e) => DestroyImmediate(e.PointerEnter);
    }

    [Fact]
    public void An_exit_handler_may_destroy_what_is_being_entered()
    {
        Add<Image>("left", new(100, 100)).SceneObject.AddComponent<Vengeful>();
        Add<Image>("behind", new(200, 0), new(100, 100)).SceneObject.AddComponent<Hovered>();
        Add<Image>("entered", new(200, 0), new(100, 100)).SceneObject.AddComponent<Hovered>();
        Assert.Equal("enter:behind", Do(To(0, 0), To(200, 0), () => { }));
    }

    [Fact]
    public void What_can_not_be_seen_or_is_switched_off_is_not_hit()
    {
        var hits = new List<RaycastResult>();
        var back = Add<Image>("back", new(400, 400));
        var mask = Add<RectMask2D>("mask", new(100, 100));
        var wide = Add<Image>("wide", default, new(400, 400), mask.Transform);
        string At(float x)
        {
            EventSystem.RaycastAll(new(540 + x, 960), hits);
            return string.Join(" ", hits.Select(h => h.SceneObject!.Name));
        }
        Assert.Equal("wide back", At(0));
        Assert.Equal("back", At(100));
        mask.Transform.LocalScale = new(1, 1, 0);
        Assert.Equal("wide back", At(0));
        mask.Transform.LocalScale = new(0, 1, 1);
        Assert.Equal("back", At(0));
        mask.Transform.LocalScale = Vector3.One;
        wide.RaycastTarget = false;
        Assert.Equal("back", At(0));
        back.SceneObject.AddComponent<CanvasGroup>().BlocksRaycasts = false;
        Assert.Equal("", At(0));
        Assert.Null(default(RaycastResult).SceneObject);

        new SceneObject("camera", typeof(Camera)).Transform.Position = new(0, 0, -10);
        new SceneObject("far", typeof(BoxCollider)).Transform.Position = new(0, 0, 5);
        _ = new SceneObject("near", typeof(BoxCollider2D));
        back.GetComponent<CanvasGroup>()!.BlocksRaycasts = true;
        Assert.Equal("back near far", At(0));
    }
}
