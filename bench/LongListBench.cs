/*
 * Measures one scrolling frame of three recycling views, with few and with many entries. Fill runs
 * before each combination of Kind and Entries: it opens the view through Open, hands it a callback
 * that leads to Provide, and moves it to its end and back to the middle. Scroll then moves the
 * content and runs one engine frame, so the work of refilling items falls into the measured time.
 */
using BenchmarkDotNet.Attributes;
using Vexa;
using Vexa.UI;

namespace Bench;

/// <summary>
/// A frame, without a window, in which a long list scrolls on by 40 units; it runs to and fro over its whole length. Each item
/// is a picture with a text. 100,000 entries should cost what 100 do.
/// </summary>
[MemoryDiagnoser]
public class LongListBench
{
    private readonly string[] names = [.. Enumerable.Range(0, 100).Select(i => $"精灵 {i}")];
    private Host host = null!;
    private ScrollRect view = null!;
    /// <summary>
    /// Kept between calls of Scroll, so the list goes on in one direction until it reaches an end.
    /// </summary>
    private float step = 40;

    [Params(nameof(ListView), nameof(GridView), nameof(StaggeredGrid))]
    public string Kind { get; set; } = "";

    [Params(100, 100_000)]
    public int Entries { get; set; }

    [GlobalSetup]
    public void Fill()
    {
        host = new HeadlessHost();
        if (Kind == nameof(ListView))
        {
            var list = Open<ListView, ListItem>();
            list.Init(Entries, index => Provide(list, index, uneven: true));
        }
        else if (Kind == nameof(GridView))
        {
            var grid = Open<GridView, GridItem>();
            // The cells have one fixed size, so the items of this view are provided with uneven
            // set to false. The cells are set before Init.
            grid.Cells = new() { Size = new(500, 150) };
            grid.Init(Entries, index => Provide(grid, index, uneven: false));
        }
        else
        {
            var grid = Open<StaggeredGrid, StaggeredItem>();
            grid.Init(Entries, index => Provide(grid, index, uneven: true));
        }
        // Warm: it has been to its end, and sets out from the middle.
        view.VerticalNormalizedPosition = 0;
        view.VerticalNormalizedPosition = 0.5f;
    }

    /// <summary>
    /// Builds the view under a canvas of its own, with the template added before the caller runs
    /// Init. It also stores the view as a plain ScrollRect, which lets Scroll treat the three kinds
    /// alike.
    /// </summary>
    private TView Open<TView, TItem>() where TView : RecyclingView<TItem> where TItem : RecycledItem
    {
        var opened = new SceneObject("view", typeof(RectMask2D)).AddComponent<TView>();
        opened.Transform.SetParent(new SceneObject("Canvas", typeof(Canvas)).Transform, false);
        opened.Viewport.SizeDelta = new(1000, 1600);
        var template = new SceneObject("item", typeof(Image));
        new SceneObject("name", typeof(Text)).Transform.SetParent(template.Transform, false);
        opened.AddTemplate(template);
        view = opened;
        return opened;
    }

    private TItem Provide<TItem>(RecyclingView<TItem> from, int index, bool uneven) where TItem : RecycledItem
    {
        var item = from.Take();
        // The item may have shown another entry before, so its text is set anew. The names repeat
        // after 100: index 250 shows name 50.
        item.GetComponentInChildren<Text>()!.Content = names[index % names.Length];
        // Heights go 100, 150, 200 and round again, so index 5 gets 200.
        if (uneven)
            item.RectTransform.SetSizeWithCurrentAnchors(Axis.Vertical, 100 + index % 3 * 50);
        return item;
    }

    [GlobalCleanup]
    public void Close() => host.Dispose();

    [Benchmark]
    public void Scroll()
    {
        // The direction changes only at an end: at 0 or below the content moves back by -40, at 1
        // or above by 40.
        if (view.VerticalNormalizedPosition is var place and (<= 0 or >= 1))
            step = place <= 0 ? -40 : 40;
        view.Content!.AnchoredPosition += new Vector2(0, step);
        Engine.Frame(1 / 60.0);
    }
}
