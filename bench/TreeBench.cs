/*
 * Times switching off and destroying a parent with many children of one kind. Fill builds a new
 * host and tree before each iteration and Close disposes that host afterwards, since either
 * benchmark uses up the tree it is given. Neither the building nor the disposal counts towards the
 * measured time.
 */
using BenchmarkDotNet.Attributes;
using Vexa;
using Vexa.UI;

namespace Bench;

/// <summary>A parent with very many children is switched off or destroyed. Four times the children should take four times as long.</summary>
public class TreeBench
{
    private Host host = null!;
    private SceneObject parent = null!;

    [Params(10_000, 40_000)]
    public int Children { get; set; }

    [Params(nameof(Image), nameof(SpriteRenderer), nameof(BoxCollider2D), nameof(Waiting))]
    public string Each { get; set; } = "";

    /// <summary>Has a routine under way.</summary>
    public class Waiting : ScriptComponent
    {
        public override void OnEnable() => StartRoutine(new[] { new WaitForSeconds(60) }.GetEnumerator());
    }

    [IterationSetup]
    public void Fill()
    {
        host = new HeadlessHost();
        var kind = new[] { typeof(Image), typeof(SpriteRenderer), typeof(BoxCollider2D), typeof(Waiting) }.Single(type => type.Name == Each);
        // Only images get a parent with a Canvas; the other kinds hang below a plain object.
        parent = kind == typeof(Image) ? new("parent", typeof(Canvas)) : new("parent");
        for (var i = 0; i < Children; i++)
            new SceneObject("child", kind).Transform.SetParent(parent.Transform, false);
        // One frame passes here, so that its work stays out of the measured time.
        Engine.Frame(1 / 60.0);
    }

    [IterationCleanup]
    public void Close() => host.Dispose();

    [Benchmark]
    public void SwitchOff() => parent.SetActive(false);

    [Benchmark]
    public void Destroy() => EngineObject.DestroyImmediate(parent);
}
