/*
 * Checks TextSlingshot, which spreads the glyphs of a text and bends its lines by changing the
 * text's mesh. Tests take the corners of the plain text first, then add the effect and compare.
 * The sample text has lines of four and three glyphs with four vertices each, and the line break
 * adds none, so a vertex index divided by 4 gives the glyph.
 */
using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

public class CurvedTextTests(RunningClient client) : ScreenTest(client)
{
    private (Text Text, Vector3[] Plain) AddText(TextAnchor alignment)
    {
        var text = Add<Text>(400, 200);
        (text.Content, text.Alignment) = ("abcd\nefg", alignment);
        return (text, Corners(text));
    }

    private Vector3[] Corners(Text text) => [.. MeshOf(text).Select(vertex => vertex.Position)];

    [Theory]
    [InlineData(TextAnchor.LowerLeft, new[] { 0, 10, 20, 30, 0, 10, 20 })]
    [InlineData(TextAnchor.MiddleCenter, new[] { -15, -5, 5, 15, -10, 0, 10 })]
    [InlineData(TextAnchor.UpperRight, new[] { -30, -20, -10, 0, -20, -10, 0 })]
    public void Each_line_is_spread_from_its_aligned_side(TextAnchor alignment, int[] shifts)
    {
        var (text, plain) = AddText(alignment);
        text.SceneObject.AddComponent<TextSlingshot>().HorSpacing = 10;
        // Each line counts from its own aligned side: centred, four glyphs shift by -15 to 15 and
        // three by -10 to 10.
        Assert.Equal(plain.Select((corner, i) => corner + new Vector3(shifts[i / 4], 0)), Corners(text));
    }

    [Theory]
    [InlineData(TextAnchor.MiddleLeft, -200)]
    [InlineData(TextAnchor.MiddleCenter, 0)]
    [InlineData(TextAnchor.MiddleRight, 200)]
    public void Each_vertex_turns_by_its_own_distance_from_the_pivot(TextAnchor alignment, float pivotX)
    {
        var (text, plain) = AddText(alignment);
        var effect = text.SceneObject.AddComponent<TextSlingshot>();
        // The spread corners are read before R is set, as the turn applies to positions that are
        // already spread.
        var (spread, pivot) = (Corners(text), new Vector3(pivotX, 0));
        effect.R = 90;
        // With R at 90 a vertex turns by 0.9 degrees per unit of signed distance from the pivot,
        // so one 100 units to the right turns by 90 degrees.
        Assert.All(spread.Zip(Corners(text)), pair =>
            Assert.Equal(0, Vector3.Distance(pivot + Quaternion.Euler(0, 0, 0.9f * (pair.First.x - pivotX)) * (pair.First - pivot), pair.Second), 0.01f));

        // A spacing of 0 switches the whole effect off, although R is still 90.
        effect.HorSpacing = 0;
        Assert.Equal(plain, Corners(text));
    }

    [Fact]
    public void What_scripts_set_shows_in_the_next_frame()
    {
        using var game = StartScripts();
        var (text, _) = AddText(TextAnchor.UpperLeft);
        ScriptedGame.Run("effect = Vexa.SceneObject.Find('element'):AddComponent(TextSlingshot)");
        Client.Host.Step();
        var before = text.Canvas!.DrawList.Vertices[4].Position;
        ScriptedGame.Run("effect.HorSpacing = 500 effect:OnBeforeSerialize()");
        Client.Host.Step();
        // Vertex 4 opens the second glyph, which moves by one spacing. The 299 is thus the
        // difference between the old spacing and the one now in force.
        Assert.Equal(before + new Vector3(299, 0), text.Canvas.DrawList.Vertices[4].Position);
    }

    [Fact]
    public void Scripts_call_the_hook_with_a_mesh_of_their_own()
    {
        using var game = StartScripts();
        AddText(TextAnchor.UpperLeft).Text.SceneObject.AddComponent<TextSlingshot>().HorSpacing = 10;
        // The second quad starts at x = 20 and moves by 10. The mesh has fewer quads than the text
        // has glyphs, which the hook must bear.
        Assert.Equal(30.0, ScriptedGame.Run("""
            local mesh = Vexa.UI.MeshBuilder()
            for x = 0, 20, 20 do mesh:AddQuad(Vexa.Rect(x, 0, 20, 20), Vexa.Rect(), Vexa.Color.White) end
            Vexa.SceneObject.Find('element'):GetComponent(TextSlingshot):ModifyMesh(mesh)
            return mesh:GetVertex(4).Position.x
            """));
    }

    [Fact]
    public void What_cannot_be_spread_is_left_alone_and_told_of_once()
    {
        var (text, _) = AddText(TextAnchor.UpperLeft);
        text.LineSpacing = 0.9f;
        var plain = Corners(text);
        Client.Log.Clear();
        text.SceneObject.AddComponent<TextSlingshot>();
        Add<Image>(10, 10).SceneObject.AddComponent<TextSlingshot>();
        Client.Host.Step(5);
        // Sorting makes the check independent of which component complains first. Five frames
        // would show a repeated message.
        Assert.Equal(["Error: Missing Component Text", "Warning: Component Text LineSpacing < 1 Can Not Work"], Client.Log.Order());
        Assert.Equal(plain, Corners(text));
    }
}
