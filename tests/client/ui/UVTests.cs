/*
 * Checks two effects that move the texture of a renderer's materials: UVAnimation, which steps
 * through the cells of a picture, and UVApplyer, which scrolls and stretches it. Make builds an
 * effect with two materials and one of these components, the tests advance time in quarter
 * seconds, and the scale and offset are read back from the materials. The water material starts
 * with an offset of 0.25, so a component that wrongly touches or resets it shows up.
 */
using Vexa;
using Xunit;

namespace Tests;

public class UVTests(RunningClient client) : EffectTest(client)
{
    private static readonly (string, string)[] materials = [("water.material", "_MainTex_Tiling: 1, 1, 0.25, 0"), ("stone.material", "")];

    /// <summary>
    /// The settings come on one line, and each "; " becomes a line break with the indentation of
    /// the component's fields. Spaces beyond the first stay, which is how the names in a list get
    /// indented deeper.
    /// </summary>
    private Renderer Make(string component, string settings, string renderer = "MeshRenderer") => Make<Renderer>($"""
        - Effect
          {renderer}
            materials:
              * fx/water.material
              * fx/stone.material
          {component}
            {settings.Replace("; ", "\n    ")}
        """, materials);

    /// <summary>The cell at the start and after each of five updates, with a dot once it has stopped.</summary>
    [Theory]
    [InlineData("xNum: 4; startAt: 2; endAt: 4; endType: Loop; speed: 4", "2 3 4 2 3 4")]
    [InlineData("startAt: 2; endAt: 4; endType: Loop; speed: 4", "2 3 0 2 3 0")]
    [InlineData("endAt: 3; speed: 4", "0 1 2 3 3. 3.")]
    [InlineData("endAt: 3; speed: 10", "0 2 1 1. 1. 1.")]
    [InlineData("endAt: 3; endType: FixedTime; speed: 2", "0 0 1 1 2 2.")]
    public void A_flip_book_shows_its_cells(string settings, string expected)
    {
        var renderer = Make("UVAnimation", settings);
        var book = renderer.GetComponent<UVAnimation>()!;
        Assert.Equal(new(1f / book.xNum, 0.5f), renderer.Material!.MainTextureScale);
        for (var round = 0; round < 2; round++)
        {
            for (var update = 0; update <= 5; update++)
            {
                var offset = renderer.Material.MainTextureOffset;
                // Turns the offset back into a cell number. The picture has two rows and counting
                // starts at the one with y 0.5: with four columns, (0.5, 0.5) gives cell 2 and (0,
                // 0) gives cell 4. At speed 4 one update of 0.25 seconds moves on by one cell.
                Tell($"{(offset.x + 1 - offset.y * 2) * book.xNum}{(book.active ? "" : ".")}");
                Step(1, 0.25);
            }
            AssertTold(expected);
            // The second round expects the same cells, so Reset must bring back the starting cell
            // and also a book that has stopped.
            book.Reset();
        }
    }

    [Theory]
    [InlineData("startAt: 1")]
    [InlineData("xNum: 0; endAt: 3; endType: Loop")]
    public void A_flip_book_without_cells_leaves_the_offset_alone(string settings)
    {
        var renderer = Make("UVAnimation", settings);
        Step(3, 0.25);
        // 0.25 is the material's own offset; with no cells to show, the book must neither
        // overwrite it nor divide by a count of zero.
        Assert.Equal(new(0.25f, 0), renderer.Material!.MainTextureOffset);
        Assert.Empty(Complaints);
    }

    /// <summary>Scale and offset across, of both materials, after 2.25 seconds.</summary>
    [Theory]
    [InlineData("MeshRenderer", "refreshSpan: 0.99; SizePerSecond: 0.5, 0", "2 0.25, 1 0")]
    [InlineData("MeshRenderer", "refreshSpan: 3; SizePerSecond: 0.5, 0", "1 0.25, 1 0")]
    [InlineData("MeshRenderer", "usingCurve: true; OffsetPerSecond: 2, 0", "1 0.75, 1 0")]
    [InlineData("SkinnedMeshRenderer", "OffsetPerSecond: 1, 0; fixedOffset: true; fixedTextureOffset: 0.5, 0", "1 2.75, 1 0")]
    [InlineData("SkinnedMeshRenderer", "fixedScale: true; fixedTextureScale: 3, 1; names:;   * ton;   * wood", "1 0.25, 3 0.25")]
    public void A_texture_scrolls_and_stretches(string kind, string settings, string expected)
    {
        var renderer = Make("UVApplyer", settings, kind);
        // Nine steps make 2.25 seconds. With a span of 0.99 two refreshes fit in, adding 0.5
        // apiece to the scale of 1, while a span of 3 is never reached. A fixed offset replaces
        // the material's own: 0.5 + 2.25 = 2.75. Names choose materials by a part of their name,
        // so "ton" hits stone and spares water.
        Step(9, 0.25);
        Assert.Equal(expected, string.Join(", ", renderer.Materials.Select(static m => $"{m!.MainTextureScale.x:0.##} {m.MainTextureOffset.x:0.##}")));
        // The cached material is shared by whatever uses it, so the component must work on the
        // renderer's own copies.
        var shared = XKit.PrefabCacheUtil.GetMaterialFromMap("fx/water")!;
        Assert.Equal((1, 0.25f), (shared.MainTextureScale.x, shared.MainTextureOffset.x));
    }

    [Fact]
    public void Without_a_renderer_nothing_fails_and_the_scroller_goes()
    {
        var scroller = Make<UVApplyer>("- Effect\n  UVApplyer\n  UVAnimation\n    endAt: 3");
        Step(3, 0.25);
        // The scroller removes itself after logging one line, while the flip book beside it just
        // does nothing.
        Assert.False(scroller);
        Assert.Single(Client.Log, static line => line.Contains("None render yet."));
        Assert.Empty(Complaints);
    }
}
