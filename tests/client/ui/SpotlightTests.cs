/*
 * Checks how CircularHollow lays a dark screen with a hole over a target, and which clicks it lets
 * through, and how IconHollow sets up its material. The constructor puts two listening images
 * under a spotlight that fills the screen, and a third far outside as its event object. Each Ear
 * reports to Tell, so AssertTold sees what was reached and in what order, while Hole reads the
 * material's values.
 */
using Vexa;
using Vexa.UI;
using XKit;
using Xunit;

namespace Tests;

public class SpotlightTests : ScreenTest
{
    private static readonly Vector3 hole = new(120, 80, 1);
    private static readonly Vector2 overTarget = new(200, 100);
    private static readonly Vector2 overOther = new(-200, 100);

    private readonly RectTransform target;
    private readonly CircularHollow spotlight;

    private sealed class Ear : ScriptComponent, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler, ISubmitHandler
    {
        public Action<string> Tell = null!;

        public void OnPointerDown(PointerEventData e) => Tell(Name + ":down");
        public void OnPointerUp(PointerEventData e) => Tell(Name + ":up");
        public void OnSubmit(PointerEventData e) => Tell(Name + ":submit");
        public void OnPointerClick(PointerEventData e) => Tell(Name + ":click");
    }

    public SpotlightTests(RunningClient client)
        : base(client)
    {
        target = AddListening("target", overTarget);
        AddListening("other", overOther);
        spotlight = Add<Image>(1080, 1920).SceneObject.AddComponent<CircularHollow>();
        // At 5000 the event object is out of the pointer's reach, so whatever it hears was passed
        // on by the spotlight.
        spotlight.EventObject = AddListening("event", new(5000, 0)).SceneObject;
    }

    private RectTransform AddListening(string name, Vector2 place)
    {
        var image = Add<Image>(100, 100, name: name);
        image.RectTransform.AnchoredPosition = place;
        image.SceneObject.AddComponent<Ear>().Tell = Tell;
        return image.RectTransform;
    }

    /// <summary>
    /// The var pattern always matches; it is there to name the vector inside an expression.
    /// </summary>
    private (Vector2 Center, float Ellipse) Hole =>
        spotlight.Material!.GetVector("_Center") is var center ? (new(center.x, center.y), spotlight.Material.GetFloat("_Ellipse")) : default;

    /// <summary>
    /// Mode 0 lets nothing through, 1 the target and then the event object, and 2 the event object
    /// wherever the click falls. Modes 3 and 4 both reach the target without the event object, but
    /// 3 also lets clicks beside it through.
    /// </summary>
    [Theory]
    [InlineData(0, "", "")]
    [InlineData(1, "target:down target:up target:submit target:click event:click", "")]
    [InlineData(2, "event:click", "event:click")]
    [InlineData(3, "target:down target:up target:submit target:click", "other:down other:up other:submit other:click")]
    [InlineData(4, "target:down target:up target:submit target:click", "")]
    public void The_mode_says_what_the_pointer_reaches(int mode, string onTarget, string beside)
    {
        spotlight.ShowTarget("target", hole, default, mode, 0);
        ClickAt(overTarget);
        AssertTold(onTarget);
        ClickAt(overOther);
        AssertTold(beside);
    }

    [Fact]
    public void A_button_fires_once_after_the_delay_and_nothing_bubbles()
    {
        EngineObject.DestroyImmediate(target.GetComponent<Ear>());
        target.SceneObject.AddComponent<UIEventListener>().OnClick += _ => Tell("fired");
        spotlight.ShowTarget("target", hole, default, 3, 60_000);
        ClickAt(overTarget);
        AssertTold("");
        // Setting the start back by the whole delay ends the wait without real time passing.
        spotlight.LastTime -= 60_000;
        ClickAt(overTarget);
        AssertTold("fired");

        // The label lies over the middle of the target and takes the click itself, which must not
        // rise to the button.
        Add<Image>(50, 50, target, "label");
        ClickAt(overTarget);
        AssertTold("");
    }

    [Fact]
    public void Scripts_hear_of_a_click_on_a_thing_in_the_world()
    {
        using var game = StartScripts("function input_click(thing) note(thing.Name) end");
        var elf = new SceneObject("elf", typeof(BoxCollider2D));
        elf.Transform.SetParent(DefaultSceneObjectInfo.SceneRoot);
        // 560 is 400 below the screen's middle at 960, so the click at -400 hits the elf, while
        // the offset of 10 puts the hole at -390.
        elf.Transform.Position = XT.SwitchPosFromUIToScene(new(540, 560)) with { z = 0 };
        // "element" is the default name in Add, which the spotlight's image kept.
        ScriptedGame.Run("""
            local spotlight = Vexa.SceneObject.Find('element'):GetComponent(CircularHollow)
            spotlight:ShowTarget('elf', Vexa.Vector3(100, 100, 1), Vexa.Vector2(0, 10), 1, 0)
            """);
        Assert.Equal(0, Vector2.Distance(new(0, -390), Hole.Center), 0.1f);
        ClickAt(new(0, -400));
        EngineObject.DestroyImmediate(elf);
        Assert.Equal("elf", ScriptedGame.TakeCalls());
        AssertTold("event:click");
    }

    [Fact]
    public void The_hole_waits_for_its_target_follows_it_and_finds_its_successor()
    {
        spotlight.RootTransform = spotlight.Transform;
        spotlight.OnTargetUpdate += center => Tell($"{center.x}");
        spotlight.ShowTarget("late", hole, new(5, 0), 1, 0);
        AssertFramesAllocateNothing();
        Assert.Equal(0, Hole.Ellipse);

        var late = AddListening("late", new(10, 20));
        late.Pivot = default;
        Client.Host.Step();
        // With its pivot in the corner, the target's middle is (10 + 50, 20 + 50), and the offset
        // adds 5 to x.
        Assert.Equal((new(65, 70), 1), Hole);
        // The spotlight has moved itself behind its new sibling in the order, so it is still drawn
        // on top.
        Assert.Equal(Root.ChildCount - 1, spotlight.Transform.SiblingIndex);
        late.AnchoredPosition += new Vector2(1, 0);
        AssertFramesAllocateNothing();
        // The centre is told when it changes, not in each frame. The move is told in the frames
        // before the measuring starts, so the text made for it doesn't count.
        AssertTold("65 66");

        EngineObject.DestroyImmediate(late.SceneObject);
        Client.Host.Step();
        // With the target gone the hole stays where it last was, until another object of that name
        // appears.
        Assert.Equal((new(66, 70), 1), Hole);
        AddListening("late", new(-100, 0));
        Client.Host.Step();
        Assert.Equal((new(-95, 0), 1), Hole);
        Assert.Equal(new Vector4(540, 960, 1, 1), spotlight.Material!.GetVector("_Canvas"));
    }

    [Fact]
    public void Steps_set_the_darkness_and_a_huge_hole_stays_in_the_middle()
    {
        // The steps share one spotlight, so their order matters: the empty name and "ALL" close
        // the hole but keep the centre of the step before. From a width of 1200 on, the hole sits
        // in the middle and the darkness is 0.7.
        spotlight.Image!.Color = new(0, 0, 0, 0.5f);
        (string Name, float Width, float Alpha, Vector2 Center, float Ellipse)[] steps =
        [
            ("target", 1199, 0.5f, overTarget, 1),
            ("", 100, 0.5f, overTarget, 0),
            ("ALL", 100, 0, overTarget, 0),
            ("target", 1200, 0.7f, default, 1),
        ];
        foreach (var (name, width, alpha, center, ellipse) in steps)
        {
            spotlight.ShowTarget(name, hole with { x = width }, default, 0, 0);
            Client.Host.Step();
            Assert.Equal((alpha, (center, ellipse)), (spotlight.Image.Color.a, Hole));
        }
    }

    [Fact]
    public void Without_an_image_it_says_so_once_and_does_nothing()
    {
        Client.Log.Clear();
        var bare = Add<CircularHollow>(10, 10);
        bare.ShowTarget("target", hole, default, 1, 0);
        Client.Host.Step(3);
        Assert.Contains("null == this.Image", Assert.Single(Client.Log));
    }

    /// <summary>
    /// The screen's height over its width is 1920 / 1080 = 1.7778. Less the sprite's 512 / 512 = 1
    /// this leaves 0.7778, which goes to y; less 512 / 128 = 4 it is -2.2222, which goes to x.
    /// Without a sprite both are 0.
    /// </summary>
    [Theory]
    [InlineData(512, 0, 0.7778f)]
    [InlineData(128, -2.2222f, 0)]
    [InlineData(0, 0, 0)]
    public void An_icon_hollow_starts_wide_open_and_knows_the_shape_of_its_sprite(int spriteWidth, float x, float y)
    {
        var shared = new Material((Shader?)null);
        var image = Add<Image>(10, 10);
        (image.Material, image.Sprite) = (shared, spriteWidth == 0 ? null : new Sprite(new(spriteWidth, 512), new(0, 0, spriteWidth, 512), default));
        // Material and sprite are set first because the component reads them as soon as it is
        // added.
        var icon = image.SceneObject.AddComponent<IconHollow>();
        var extend = image.Material.GetVector("_Extend");
        Assert.Equal(0, Vector2.Distance(new(x, y), new(extend.x, extend.y)), 0.001f);
        Assert.Equal(100, image.Material.GetFloat("_Size"));
        icon.Size = 2;
        Client.Host.Step();
        // The shared material still has 0, so the hollow writes to a material of its own and other
        // users of the shared one are not affected.
        Assert.Equal((2, 0), (image.Material.GetFloat("_Size"), shared.GetFloat("_Size")));
    }
}
