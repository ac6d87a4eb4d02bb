/*
 * Checks that a partial rebuild of layout and drawing gives what a full one gives. The constructor
 * starts the engine with a host that writes drawn batches down as text, then builds a canvas with
 * a masked column and a small world of sprites and a mesh. The theory takes one named change,
 * compares the picture before it with the one after, then forces a rebuild and expects the same
 * text again. A second test compares list versions, to show that changes on the canvas leave the
 * world's list alone and the other way round.
 */
using System.Text;
using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

/// <summary>After each kind of change, the next picture is another, and is the one that building everything anew gives.</summary>
public class MarksTests : CanvasWorld
{
    private sealed class Recorder : Host
    {
        /// <summary>
        /// Gathers text over as many frames as are drawn, so NextPicture clears it before the one
        /// frame it wants.
        /// </summary>
        public StringBuilder Drawn { get; } = new();
        public override int ScreenWidth => 1080;
        public override int ScreenHeight => 1920;

        /// <summary>
        /// Vertices are written through the indices, so a change in the order of triangles shows in
        /// the text as well as a change of place, texture coordinate or colour.
        /// </summary>
        public override void Draw(DrawList list, in Matrix4x4 toClip, Rect viewport, RenderTexture? target)
        {
            foreach (var batch in list.Batches)
            {
                // Textures and materials are told apart by name alone, a clip by its size and a
                // mask by its softness. A change meant to show in this line must alter one of
                // these, which is why the replacement picture in the table is named "other".
                Drawn.AppendLine($"{batch.Texture?.Name} {batch.Material?.Name} {batch.Clip?.Size} {batch.Mask?.Softness}");
                foreach (var index in list.Indices.Slice(batch.FirstIndex, batch.IndexCount))
                    Drawn.AppendLine($"{list.Vertices[index].Position} {list.Vertices[index].Texture} {(Color)list.Vertices[index].Color}");
            }
        }

        public override void Dispose() => Engine.Stop();
    }

    /// <summary>
    /// The table is static while its actions take the test instance, so an action works on the
    /// scene that the constructor has just built for that one case. A new kind of change needs only
    /// a new entry here.
    /// </summary>
    private static readonly Dictionary<string, Action<MarksTests>> changes = new()
    {
        ["a cell is reordered"] = t => t.cell.SetAsLastSibling(),
        ["a cell gets another parent"] = t => t.cell.SetParent(t.Canvas.Transform),
        ["a cell leaves the canvas"] = t => t.cell.SetParent(null),
        ["a cell is resized"] = t => t.cell.SizeDelta = new(100, 250),
        ["a cell is switched off"] = t => t.cell.SceneObject.SetActive(false),
        ["a cell is destroyed"] = t => EngineObject.Destroy(t.cell.SceneObject),
        ["a cell is cloned"] = t => EngineObject.Instantiate(t.cell, t.column.Transform),
        ["a cell stops taking part"] = t => t.cell.SceneObject.AddComponent<LayoutElement>().IgnoreLayout = true,
        ["an empty cell comes"] = t => t.Add<RectTransform>("empty", default, new(50, 50), t.column.Transform),
        ["a group's setting"] = t => t.column.Spacing = 30,
        ["a text grows"] = t => t.text.Content = "one\ntwo\nthree",
        ["an effect comes"] = t => t.text.SceneObject.AddComponent<Outline>(),
        ["a graphic is switched off"] = t => t.text.Enabled = false,
        ["a graphic is destroyed"] = t => EngineObject.Destroy(t.text),
        ["a group fades"] = t => t.cell.SceneObject.AddComponent<CanvasGroup>().Alpha = 0.5f,
        ["a mask's setting"] = t => t.mask.Softness = new(10, 10),
        ["a mask is resized"] = t => ((RectTransform)t.mask.Transform).SizeDelta = new(900, 900),
        ["a mask is destroyed"] = t => EngineObject.Destroy(t.mask),
        ["the canvas is scaled"] = t => t.Canvas.SceneObject.AddComponent<CanvasScaler>().ReferenceResolution = new(720, 1280),
        ["a material gets another picture"] = t => t.material.MainTexture = new(4, 4) { Name = "other" },
        ["a picture is destroyed"] = t => EngineObject.Destroy(t.sprite.Sprite!.Texture),
        ["a picture is loaded anew"] = t => t.sprite.Sprite!.Texture.LoadImage(new Texture(20, 20).EncodeToPng()),
        ["a renderer's parent moves"] = t => t.sprite.Transform.Parent!.Position = new(1, 0),
        ["a renderer's setting"] = t => t.sprite.Color = Color.Red,
        ["a renderer is switched off"] = t => t.sprite.Enabled = false,
        ["a renderer leaves the camera's layers"] = t => t.sprite.SceneObject.Layer = Layers.UI,
        ["a renderer's parent comes below the canvas"] = t => t.sprite.Transform.Parent!.SetParent(t.cell, false),
        ["a mesh changes"] = t => t.mesh.Colors = [Color.Red],
        ["a sprite is destroyed"] = t => EngineObject.Destroy(t.sprite.Sprite),
        ["a mesh is destroyed"] = t => EngineObject.Destroy(t.mesh),
        ["a mesh filter is destroyed"] = t => EngineObject.Destroy(t.filter),
        ["the camera's layers"] = t => t.camera.Layers = 0,
        ["the camera moves to what was out of sight"] = t => t.camera.Transform.Position = new(500, 0, -10),
    };

    private readonly Recorder recorder = new();
    /// <summary>
    /// Worn by the icon in the cell. Its name appears in the recorded text, and one of the changes
    /// gives it another main texture.
    /// </summary>
    private readonly Material material = new((Shader?)null) { Name = "shown" };
    /// <summary>
    /// A separate Mesh object, because two of the changes recolour and destroy it and must not do
    /// that to Mesh.Quad itself.
    /// </summary>
    private readonly Mesh mesh = new() { Vertices = Mesh.Quad.Vertices, Triangles = Mesh.Quad.Triangles };
    private readonly SoftMask mask;
    private readonly VerticalLayoutGroup column;
    private readonly RectTransform cell;
    private readonly Text text;
    private readonly Camera camera;
    private readonly SpriteRenderer sprite;
    private readonly MeshFilter filter;

    public MarksTests()
    {
        // The host in place is ended before the engine starts with the recorder; what is built
        // below then belongs to the engine that draws into Recorder.Draw.
        Host.Dispose();
        Engine.Start(recorder);
        Canvas = new SceneObject("Canvas").AddComponent<Canvas>();
        mask = Add<SoftMask>("mask", new(1000, 1000));
        column = Add<VerticalLayoutGroup>("column", default, new(300, 100), mask.Transform);
        // Heights stay with the children, so a cell's new SizeDelta or the text's own fitter can
        // alter how the column is laid out.
        column.ChildControlHeight = false;
        column.SceneObject.AddComponent<ContentSizeFitter>().VerticalFit = ContentSizeFitter.FitMode.PreferredSize;
        // It has no graphic of its own to speak for it.
        cell = Add<RectTransform>("cell", default, new(100, 100), column.Transform);
        Add<Image>("icon", default, new(50, 50), cell).Material = material;
        text = Add<Text>("text", default, new(100, 100), column.Transform);
        text.Content = "one";
        // Ties the text's height to its content: three lines in place of one make it taller, and
        // the image called "last" has to move.
        text.SceneObject.AddComponent<ContentSizeFitter>().VerticalFit = ContentSizeFitter.FitMode.PreferredSize;
        Add<Image>("last", default, new(100, 100), column.Transform);

        // The camera sees layer 0 alone, as Layers is a bit mask and 1 is the bit of that layer.
        // Moving the sprite to the UI layer, or setting the mask to 0, therefore takes it out of
        // the picture.
        camera = new SceneObject("Eye").AddComponent<Camera>();
        (camera.Transform.Position, camera.Layers) = (new(0, 0, -10), 1);
        sprite = new SceneObject("sprite").AddComponent<SpriteRenderer>();
        sprite.Sprite = new(new Texture(10, 10), new(0, 0, 10, 10), default);
        // The holder gives the sprite a parent, so that a change can move or rehang the parent
        // without touching the renderer.
        sprite.Transform.SetParent(new SceneObject("holder").Transform);
        // Stands at x = 500, out of the camera's sight, until the last change in the table moves
        // the camera there.
        var far = new SceneObject("far").AddComponent<SpriteRenderer>();
        (far.Sprite, far.Transform.Position) = (new(new Texture(10, 10), new(0, 0, 10, 10), default), new(500, 0));
        filter = SceneObject.CreateCube().GetComponent<MeshFilter>()!;
        // Replaces the cube's mesh by the test's own, which the changes can then alter or destroy.
        filter.Mesh = mesh;
    }

    /// <summary>
    /// Only the names go to the test runner; the test looks its action up again by that name.
    /// </summary>
    public static TheoryData<string> Changes => [.. changes.Keys];

    /// <summary>
    /// Three frames let the scene settle first, so that the difference comes from the change. The
    /// picture after it is taken from the very next frame, which means that a change showing one
    /// frame late fails here.
    /// </summary>
    [Theory]
    [MemberData(nameof(Changes))]
    public void Layout_and_picture_follow(string change)
    {
        Host.Step(3);
        var before = NextPicture();
        changes[change](this);
        var after = NextPicture();
        Assert.NotEqual(before, after);

        // The array is a snapshot, so the walk does not lean on the scene's own list while roots
        // go off and on.
        foreach (var root in Scenes.Current.Roots.ToArray())
        {
            root.SetActive(false);
            root.SetActive(true);
        }
        // Comes after the roots have been switched and before the frames that follow, so the last
        // picture is built from scratch and can serve as the measure for the earlier one.
        Marks.Everything();
        Host.Step(3);
        Assert.Equal(NextPicture(), after);
    }

    [Fact]
    public void Canvas_and_world_leave_each_other_at_rest()
    {
        Host.Step(3);
        var world = camera.Batcher.Collect(camera, camera.ToClip);
        // The number is kept, not the list: the same list is asked for its version again after the
        // canvas has changed and three frames have passed.
        var version = world.Version;
        mask.Transform.LocalPosition = new(5, 5);
        cell.SceneObject.SetActive(false);
        Host.Step(3);
        Assert.Equal(version, world.Version);

        // Read only after the canvas changes above have been drawn, so that they do not count
        // against the changes made to the sprite below.
        version = Canvas.DrawList.Version;
        sprite.Transform.Position = new(1, 1);
        sprite.SceneObject.SetActive(false);
        Host.Step();
        Assert.Equal(version, Canvas.DrawList.Version);
    }

    /// <summary>
    /// Runs one frame as a side effect, so two calls in a row give two successive frames.
    /// </summary>
    private string NextPicture()
    {
        recorder.Drawn.Clear();
        Host.Step();
        return recorder.Drawn.ToString();
    }
}
