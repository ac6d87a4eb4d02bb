/*
 * Checks the components that recolour pictures. ColorGroup, also when driven by UIEventListener,
 * changes the colours of the graphics below it, while the masks, the dissolve control and the
 * cover work through material properties. Most changes show only after a frame, so tests set
 * fields, step the client and then read the picture or its material. Several tests also make sure
 * that filtered objects or shared materials stay as they were.
 */
using Vexa;
using Vexa.UI;
using XKit;
using Xunit;

namespace Tests;

public class ColorTests(RunningClient client) : ScreenTest(client)
{
    private static readonly Color half = new(1, 1, 1, 0.5f);

    private (ColorGroup Group, Image Picture) AddGroup(Color color)
    {
        var picture = Add<Image>(50, 50);
        // The colour is set before the group is added, as it is the one the group later gives
        // back.
        picture.Color = color;
        return (picture.SceneObject.AddComponent<ColorGroup>(), picture);
    }

    private void AssertShows(Color expected, Image picture)
    {
        Client.Host.Step();
        // Comparing the texts lets tiny rounding differences pass.
        Assert.Equal(expected.ToString(), picture.Color.ToString());
    }

    [Fact]
    public void A_group_fades_tints_and_blends_and_gives_the_colours_back()
    {
        var (group, picture) = AddGroup(half);
        (group.isAlpha, group.alpha) = (true, 0.5f);
        // The opacities multiply: 0.5 * 0.5 = 0.25.
        AssertShows(new(1, 1, 1, 0.25f), picture);
        group.isAlpha = false;
        AssertShows(half, picture);

        // The colour takes all four channels, whatever the new opacity is.
        (group.isAlpha, group.isColor, group.color) = (true, true, Color.Gray);
        AssertShows(Color.Gray, picture);
        (group.isAlpha, group.isColor) = (false, false);
        AssertShows(half, picture);

        group.color = Color.White;
        (group.isColor, group.isBlend, group.blendColor) = (true, true, new(1, 0, 0, 0.5f));
        // The blend colour's alpha of 0.5 is the share it takes in each channel: green is 1 * 0.5
        // + 0 * 0.5 = 0.5, and alpha is 1 * 0.5 + 0.5 * 0.5 = 0.75.
        AssertShows(new(1, 0.5f, 0.5f, 0.75f), picture);
        group.isBlend = false;
        AssertShows(Color.White, picture);
    }

    [Fact]
    public void Layers_lie_over_each_other_and_filtered_objects_are_left_alone()
    {
        var (group, picture) = AddGroup(Color.White);
        var other = Add<Image>(50, 50, picture.Transform);
        group.filterObjs.Add(other.SceneObject);
        // The filter was changed by hand, so the children have to be collected again for it to
        // count.
        group.CollectChildrens();
        group.SetMask(Color.Red, 2);
        // Without multiBlend, SetMask adds no layer.
        Assert.Empty(group.mask);
        group.multiBlend = group.isBlend = true;
        group.SetMask(Color.Red, 2);
        // Setting layer 2 also creates layers 0 and 1 beneath it.
        Assert.Equal(3, group.mask.Count);
        AssertShows(Color.Red, picture);
        group.mask[2].color = Color.Clear;
        group.mask[0].color = Color.Blue;
        // A clear layer covers nothing, so the blue of layer 0 shows through the two above it.
        AssertShows(Color.Blue, picture);
        Assert.Equal(Color.White, other.Color);

        // Null empties the filter, so the next mask reaches the other picture too. Filtering that
        // picture again gives it back its white.
        group.ResetFilterObjs(null);
        group.SetMask(Color.Red, 0);
        AssertShows(Color.Red, other);
        group.ResetFilterObjs(other.Transform);
        (group.isColor, group.color) = (true, Color.Black);
        group.TweenColor(Color.Blue, 0.1f);
        Client.Host.Step(9);
        Assert.Equal((Color.Blue, Color.White), (picture.Color, other.Color));
    }

    [Fact]
    public void A_listener_greys_its_group_out()
    {
        var (group, picture) = AddGroup(Color.Red);
        var listener = picture.SceneObject.AddComponent<UIEventListener>();
        listener.colorGroup = group;
        listener.text = Add<Text>(50, 50);
        listener.SetTouchEnable(false);
        AssertShows(listener.disableSpriteColor, picture);
        Assert.Equal(listener.disableColor, listener.text.Color);
        listener.SetTouchEnable(true);
        // Enabling leaves the picture white, not the red it had before the listener took over.
        AssertShows(Color.White, picture);
    }

    [Fact]
    public void A_mask_shares_one_material_copy_that_shows_its_state()
    {
        var root = Add<Image>(50, 50);
        var child = Add<Image>(50, 50, root.Transform);
        var material = new Material(new Shader("uniform vec4 _BlendColor;"));
        var mask = Add<UIColorMask>(m => m.maskMat = material);
        root.Transform.SetParent(mask.Transform);
        // The pictures were put under the mask after it was made, so it has to look for its
        // children again.
        mask.ResetChildrens();
        Assert.Same(root.Material, child.Material);
        Assert.NotSame(material, child.Material);

        mask.State = UIColorMask.CmState.Disable;
        Client.Host.Step();
        Assert.Equal(mask.DisableMask, child.Material!.GetColor("_BlendColor"));
        mask.Enabled = false;
        // Disabling the mask clears the colour at once, without a frame in between.
        Assert.Equal(Color.Clear, child.Material.GetColor("_BlendColor"));
        mask.State = (UIColorMask.CmState)7;
        // A state outside the enum falls back to Enable with a clear mask.
        Assert.Equal((UIColorMask.CmState.Enable, Color.Clear), (mask.State, mask.mask));
    }

    [Fact]
    public void An_alpha_mask_follows_its_rectangle()
    {
        var picture = Add<Image>(50, 50);
        var ignored = Add<Image>(50, 50, picture.Transform);
        var mask = Add<UIRectAlphaMask>(m => (m.Mat, m.pa_alpha, m.ignoreArr) = (new Material((Shader?)null), picture.Transform, [ignored.Transform]));
        var own = (RectTransform)mask.Transform;
        (own.Pivot, own.SizeDelta, own.LocalScale) = (Vector2.Zero, new(100, 40), new(2, 1, 1));
        Client.Host.Step();
        var material = picture.Material!;
        // The texture scale carries the centre of the rectangle and the offset its size. With the
        // pivot in the lower left corner at (540, 960) and a scaled size of 200 by 40, the centre
        // is (640, 980).
        Assert.Equal(new Vector2(540 + 100, 960 + 20), material.GetTextureScale("_AlphaTex"));
        Assert.Equal(new Vector2(200, 40), material.GetTextureOffset("_AlphaTex"));
        Assert.Null(ignored.Material);
    }

    [Fact]
    public void A_clip_dissolves_one_picture_and_not_the_others_of_its_material()
    {
        var picture = Add<Image>(50, 50);
        var shared = picture.Material = new Material((Shader?)null);
        picture.SceneObject.AddComponent<DissolveControl>().dissSize = 0.1f;
        var player = picture.SceneObject.AddComponent<Animation>();
        player.AddClip(new("DissolveControl.value: 0:0, 0.1:0.75"), "go");
        player.Play("go");
        Client.Host.Step(9);
        // The picture now has a material of its own, so the value animated to 0.75 leaves the
        // shared one at 0.
        Assert.Equal((0.75f, 0.1f, 0), (picture.Material.GetFloat("_Value"), picture.Material.GetFloat("_DissSize"), shared.GetFloat("_Value")));
        AssertFramesAllocateNothing();
    }

    [Fact]
    public void A_cover_follows_its_colour_and_outlives_the_loss_of_its_material()
    {
        var picture = Add<Image>(50, 50);
        var cover = picture.SceneObject.AddComponent<ImgPureColor>();
        (Color, bool) Covered()
        {
            Client.Host.Step();
            return (picture.Material!.GetColor("_PureColor"), picture.Material.IsKeywordEnabled("CoverEnable"));
        }
        cover.pureColor = Color.Red;
        Assert.Equal((Color.Red, true), Covered());
        picture.Material = null;
        // The lost material is replaced within one frame, with colour and keyword set again.
        Assert.Equal((Color.Red, true), Covered());
        cover.Enabled = false;
        // Disabling switches only the keyword off; the colour stays in the material.
        Assert.Equal((Color.Red, false), Covered());
    }
}
