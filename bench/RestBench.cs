/*
 * Measures frames in which nothing or only one image changes, beside an optional crowd of resting
 * objects. Open builds the camera, the canvas, the image that moves and the chosen crowd, then
 * steps the host so that the first work on new objects is done before measuring. Both benchmarks
 * run for each value of Crowd, so their figures can be compared from crowd to crowd.
 */
using BenchmarkDotNet.Attributes;
using Vexa;
using Vexa.UI;

namespace Bench;

/// <summary>What rests must cost nothing: a frame of the engine alone, with and without many things that don't change.</summary>
[MemoryDiagnoser]
public class RestBench
{
    private HeadlessHost host = null!;
    private RectTransform moving = null!;
    private int frame;

    public enum Crowd
    {
        None,
        ThousandIconsInAList,
        TenThousandSprites,
    }

    [ParamsAllValues]
    public Crowd Resting { get; set; }

    [GlobalSetup]
    public void Open()
    {
        host = new();
        var camera = new SceneObject("Eye").AddComponent<Camera>();
        (camera.Orthographic, camera.Transform.Position) = (true, new(0, 0, -10));
        var canvas = new SceneObject("Canvas", typeof(Canvas)).Transform;
        moving = Add<Image>(canvas).RectTransform;
        var list = Add<RectMask2D>(canvas).Transform;
        ((RectTransform)list).SizeDelta = new(500, 300);
        // The crowd is part of the condition, so for another crowd the loop ends at once. Icons
        // stand in five columns, 100 apart: icon 7 lies at 0, 0. Each gets a texture of its own,
        // while the sprites below share one.
        for (var i = 0; Resting == Crowd.ThousandIconsInAList && i < 1000; i++)
        {
            var icon = Add<Image>(list);
            (icon.Sprite, icon.RectTransform.AnchoredPosition) = (Picture(256), new(i % 5 * 100 - 200, 100 - i / 5 * 100));
        }
        var sprite = Picture(16);
        for (var i = 0; Resting == Crowd.TenThousandSprites && i < 10_000; i++)
        {
            var renderer = new SceneObject("sprite").AddComponent<SpriteRenderer>();
            (renderer.Sprite, renderer.Transform.Position) = (sprite, new(i % 100 * 0.05f - 2.5f, i / 100 * 0.05f - 2.5f));
        }
        host.Step(3);
    }

    [GlobalCleanup]
    public void Close() => host.Dispose();

    [Benchmark]
    public void Idle() => host.Step();

    [Benchmark]
    public void OneImageMoves()
    {
        // The place runs through 1 to 7 and 0, so it differs from that of the frame before and
        // there is a real change to handle.
        moving.AnchoredPosition = new(++frame % 8, 0);
        host.Step();
    }

    private static Sprite Picture(int side) => new(new Texture(side, side), new(0, 0, side, side), default);

    private static T Add<T>(Transform parent) where T : Component
    {
        var added = new SceneObject(typeof(T).Name).AddComponent<T>();
        added.Transform.SetParent(parent, false);
        return added;
    }
}
