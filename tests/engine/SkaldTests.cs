/*
 * Checks text that is revealed character by character, on a canvas and in the world. Both tests
 * rely on four vertices to a character in reading order, so character n begins at vertex 4n. The
 * canvas test changes one property at a time on the same text and steps the host before it reads
 * the draw list again; the world test draws through the renderer directly.
 */
using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

public class SkaldTests : CanvasWorld
{
    /// <summary>
    /// Takes the alpha of the first corner of each quad, which gives one number per character.
    /// </summary>
    private static byte[] Opacities(DrawList list) => [.. list.Vertices.ToArray().Chunk(4).Select(quad => quad[0].Color.a)];

    [Fact]
    public void Characters_appear_in_their_places_and_fade_whatever_their_colour()
    {
        var text = Add<SkaldUIText>("text", new(400, 200));
        (text.Content, text.Alignment) = ("ab\n<color=#ff000080>cd</color>", TextAnchor.MiddleCenter);
        Host.Step();
        // Vertex 8 opens the third character, the "c". The line break counts as no character here.
        var first = Canvas.DrawList.Vertices[8].Position;
        Assert.Equal(4, text.CharacterCount);
        Assert.Equal([255, 255, 128, 128], Opacities(Canvas.DrawList));

        text.MaxVisibleCharacters = 3;
        Host.Step();
        // The fourth character is hidden by alpha 0 and keeps its quad, so the centred line does
        // not shift while it appears.
        Assert.Equal([255, 255, 128, 0], Opacities(Canvas.DrawList));
        Assert.Equal(first, Canvas.DrawList.Vertices[8].Position);

        text.Alpha = 0.5f;
        Host.Step();
        // The text's alpha multiplies that of the markup: 255 and 128 become 128 and 64, and the
        // hidden character stays at 0.
        Assert.Equal([128, 128, 64, 0], Opacities(Canvas.DrawList));
    }

    [Fact]
    public void A_text_in_the_world_wraps_in_its_rectangle_and_stands_where_its_object_does()
    {
        var text = new SceneObject("sign").AddComponent<SkaldWorldText>();
        (text.Content, text.FontSize, text.Alignment) = ("精灵家园", 0.5f, TextAnchor.MiddleCenter);
        (text.RectTransform.SizeDelta, text.Transform.Position) = (new(1, 2), new(3.3f, 0, 7));
        var list = new DrawList();
        text.GetComponent<Renderer>()!.Draw(list, Vector3.Forward);

        var corners = list.Vertices.ToArray().Select(vertex => vertex.Position).ToArray();
        // Two characters of 0.5 fill the width of 1, centred on 3.3, so the corners reach from 2.8
        // to 3.8.
        Assert.Equal(2.8f, corners.Min(corner => corner.x), 0.08f);
        Assert.Equal(3.8f, corners.Max(corner => corner.x), 0.08f);
        Assert.All(corners, corner => Assert.Equal(7, corner.z));
        // Corner 8 opens the third character and corner 3 belongs to the first.
        Assert.True(corners[8].y < corners[3].y, "the third character begins a second line");
    }
}
