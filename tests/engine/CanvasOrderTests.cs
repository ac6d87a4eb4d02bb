/*
 * Checks what lies over what on canvases, and which material, mask or group applies to each thing
 * drawn. Tests build a small tree, draw it with Show and read single pixels, with (0, 0) in the
 * middle of the window. Where something is added or switched after a first Show, the point is that
 * the change reaches a canvas already drawn. TwoHalves and Flat provide shapes whose colours tell
 * which texture or material was used.
 */
using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

public class TwoHalves : Graphic
{
    public Texture? Right;
    public Material? RightMaterial;

    protected override void FillMesh(MeshBuilder mesh)
    {
        mesh.AddQuad(new(-20, -20, 20, 40), new(0, 0, 1, 1), Color.Red);
        // Use applies to the quads added after it, so the red square keeps the default and only
        // the right half gets the other texture or material. White leaves the texture's colour as
        // it is.
        mesh.Use(Right, RightMaterial);
        mesh.AddQuad(new(0, -20, 20, 40), new(0, 0, 1, 1), Color.White);
    }
}

public class CanvasOrderTests : WindowWorld
{
    /// <summary>
    /// The colour is pasted into the shader's source, so it must be three numbers with commas, as
    /// in "0, 0, 1".
    /// </summary>
    private static Material Flat(string color) => new(new Shader($"void main() {{ result = vec4({color}, 1); }}"));

    [Fact]
    public void A_renderer_lies_over_the_panel_and_under_the_dialog_inside_masks_and_groups()
    {
        Add<Image>("panel", new(200, 200)).Color = Color.Blue;
        var mask = Add<RectMask2D>("mask", new(100, 100));
        mask.SceneObject.AddComponent<CanvasGroup>().Alpha = 0.5f;
        Add<SpriteRenderer>("sparks", default, default, mask.Transform).Sprite = Paint(160, Color.Red);
        Add<Image>("dialog", new(20, 20)).Color = Color.Green;
        Show();
        AssertSeen(Color.Green, 0, 0);
        // Half transparent red over blue gives about (127, 0, 128). The sprite would reach to 80,
        // but the mask ends at 50, so blue shows at 60.
        AssertSeen(new(127, 0, 128, 255), 30, 0);
        AssertSeen(Color.Blue, 60, 0);
    }

    [Fact]
    public void One_thing_draws_with_several_textures_and_materials()
    {
        var plain = Add<TwoHalves>("plain", new(0, 100), new(40, 40));
        plain.Right = Paint(8, Color.Green).Texture;
        plain.SceneObject.AddComponent<Outline>();
        Add<TwoHalves>("shaded", new(40, 40)).RightMaterial = Flat("0, 0, 1");

        var solid = Add<MeshRenderer>("mesh", new(0, -100), default);
        // The quad's six indices are split at 3, making each triangle a part with its own
        // material: the upper left one red, the lower right one green.
        solid.SceneObject.AddComponent<MeshFilter>().Mesh = new() { Vertices = Mesh.Quad.Vertices, Triangles = Mesh.Quad.Triangles, SubMeshStarts = [3] };
        (solid.Transform.LocalScale, solid.SharedMaterials) = (new(40, 40, 1), [Flat("1, 0, 0"), Flat("0, 1, 0")]);
        Show();
        AssertSeen(Color.Red, -10, 100);
        AssertSeen(Color.Green, 10, 100);
        AssertSeen(Color.Red, -10, 0);
        AssertSeen(Color.Blue, 10, 0);
        AssertSeen(Color.Red, -10, -90);
        AssertSeen(Color.Green, 10, -110);
    }

    [Fact]
    public void A_groups_material_reaches_all_below_that_have_none_also_those_that_come_later()
    {
        var outer = Add<CanvasGroup>("outer", new(100, 100));
        var inner = Add<CanvasGroup>("inner", default, default, outer.Transform);
        outer.Material = Flat("0, 0, 1");
        // The groups are drawn once while empty, so the children below arrive after the material
        // was set and have to pick it up through the inner group.
        Show();
        Add<Image>("plain", new(-50, 0), new(20, 20), inner.Transform);
        Add<SpriteRenderer>("sprite", default, default, inner.Transform).Sprite = Paint(20, Color.Red);
        Add<Image>("own", new(50, 0), new(20, 20), inner.Transform).Material = Flat("0, 1, 0");
        Show();
        AssertSeen(Color.Blue, -50, 0);
        AssertSeen(Color.Blue, 0, 0);
        AssertSeen(Color.Green, 50, 0);
        // Once the group's material is destroyed, the sprite falls back to its own look.
        EngineObject.Destroy(outer.Material);
        Show();
        AssertSeen(Color.Red, 0, 0);
    }

    [Fact]
    public void Soft_masks_fade_texts_shaders_and_children_that_come_later()
    {
        var edges = Add<SoftMask>("edges", new(200, 300));
        // The edges fade over 40 pixels inwards from x = -100 and 100, so 80 is half visible; up
        // and down there is no fading.
        edges.Softness = new(40, 0);
        Show();
        Add<Image>("shaded", new(0, 100), new(300, 40), edges.Transform).Material = Flat("1, 0, 0");
        var text = Add<Text>("text", default, new(300, 60), edges.Transform);
        (text.Content, text.FontSize, text.Alignment, text.Wraps) = ("███████", 40, TextAnchor.MiddleCenter, false);
        var picture = Add<SoftMask>("picture", new(0, -100), new(200, 40), edges.Transform);
        // This inner mask takes its strength from the picture's opacity: nothing on the left, half
        // on the right.
        picture.Sprite = Paint(16, (x, _) => new(0, 0, 0, (byte)(x < 8 ? 0 : 128)));
        Add<SpriteRenderer>("sprite", default, default, picture.Transform).Sprite = Paint(300, Color.Green);
        Show();
        AssertSeen(Color.Red, 0, 100);
        AssertSeen(new(128, 0, 0, 255), 80, 100, tolerance: 8);
        AssertSeen(Color.Black, 110, 100);
        AssertSeen(Color.White, 0, 0);
        AssertSeen(new(128, 128, 128, 255), -80, 0, tolerance: 8);
        AssertSeen(Color.Black, -30, -100);
        AssertSeen(new(0, 128, 0, 255), 30, -100);
        // Both masks multiply: half from the picture and half from the outer edge leave a quarter
        // of the green, 64.
        AssertSeen(new(0, 64, 0, 255), 80, -100, tolerance: 8);
    }

    [Fact]
    public void Canvases_keep_the_order_of_the_tree_and_one_that_is_off_draws_nothing()
    {
        Add<Image>("below", new(100, 100)).Color = Color.Red;
        var upper = new SceneObject("Upper").AddComponent<Canvas>();
        var inner = Add<Canvas>("inner", default, default, upper.Transform);
        Add<Image>("above", default, new(50, 50), inner.Transform).Color = Color.Green;
        Show();
        // Switching the lower canvas off and on must not move it to the top; the order comes from
        // the tree, not from the time of activation.
        Canvas.SceneObject.SetActive(false);
        Canvas.SceneObject.SetActive(true);
        Show();
        AssertSeen(Color.Green, 0, 0);
        inner.Enabled = false;
        Show();
        AssertSeen(Color.Red, 0, 0);
        inner.Enabled = true;
        // As first sibling the upper canvas is drawn before the other one, so the red image now
        // covers the green.
        upper.Transform.SetAsFirstSibling();
        Show();
        AssertSeen(Color.Red, 0, 0);
    }
}
