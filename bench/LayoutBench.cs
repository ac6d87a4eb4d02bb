using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Configs;
using Vexa;
using Vexa.UI;

namespace Bench;

/// <summary>
/// A column of 1,000 texts that fits its height to them, without a window. One text should cost a twentieth of all: in the
/// layout alone, and in a whole frame, which also builds the meshes and collects the triangles.
/// </summary>
[MemoryDiagnoser]
[GroupBenchmarksBy(BenchmarkLogicalGroupRule.ByCategory)]
public class LayoutBench
{
    private const int Texts = 1000;

    private readonly string[] lines = ["精灵 Mia 在森林里找到了 3 个四叶草", "精灵 Tom 在河边找到了 12 个贝壳"];
    private readonly string twoLines = "商队回来了：\n带回 240 金币";
    private Host host = null!;
    private RectTransform column = null!;
    private Text middle = null!;
    private int frame;

    [GlobalSetup]
    public void Fill()
    {
        host = new HeadlessHost();
        column = new SceneObject("column").AddComponent<VerticalLayoutGroup>().RectTransform;
        column.SceneObject.AddComponent<ContentSizeFitter>().VerticalFit = ContentSizeFitter.FitMode.PreferredSize;
        column.SetParent(new SceneObject("Canvas", typeof(Canvas)).Transform, false);
        (column.Pivot, column.SizeDelta) = (new(0.5f, 1), new(1000, 0));
        for (var i = 0; i < Texts; i++)
        {
            var text = new SceneObject("text").AddComponent<Text>();
            text.Content = lines[i % 2];
            text.Transform.SetParent(column, false);
        }
        middle = column.GetChild(Texts / 2).GetComponent<Text>()!;
        Engine.Frame(1 / 60.0);
    }

    [GlobalCleanup]
    public void Close() => host.Dispose();

    [Benchmark(Baseline = true), BenchmarkCategory("Layout")]
    public void LayAllOut() => LayoutRebuilder.ForceRebuildLayoutImmediate(column);

    [Benchmark, BenchmarkCategory("Layout")]
    public void LayOneOut()
    {
        middle.SetLayoutDirty();
        Engine.Frame(1 / 60.0);
    }

    [Benchmark(Baseline = true), BenchmarkCategory("Frame")]
    public void AllTextsChange()
    {
        frame++;
        for (var i = 0; i < Texts; i++)
            column.GetChild(i).GetComponent<Text>()!.Content = lines[(frame + i) % 2];
        Engine.Frame(1 / 60.0);
    }

    [Benchmark, BenchmarkCategory("Frame")]
    public void OneTextChanges() => Show(lines[frame++ % 2]);

    /// <summary>The column grows or shrinks, and half of the texts move.</summary>
    [Benchmark, BenchmarkCategory("Frame")]
    public void OneTextChangesItsHeight() => Show(frame++ % 2 == 0 ? twoLines : lines[0]);

    private void Show(string content)
    {
        middle.Content = content;
        Engine.Frame(1 / 60.0);
    }
}
