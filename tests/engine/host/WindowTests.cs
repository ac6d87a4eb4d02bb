using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

/// <summary>Opens a window; ./test gives it a display.</summary>
public class WindowTests
{
    [Fact]
    public void What_is_drawn_stands_where_it_belongs()
    {
        Assert.SkipWhen(string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")), "there is no display");
        using var host = new DesktopHost("test", 90, 160);
        var camera = new SceneObject("Eye").AddComponent<Camera>();
        (camera.Orthographic, camera.OrthographicSize, camera.Background) = (true, 80, Color.Blue);
        camera.Transform.Position = new(45, 80, -10);

        // Red below, green above, 20 pixels wide, its lower left corner in that of the screen.
        var texture = new Texture(2, 2);
        new byte[] { 255, 0, 0, 255, 255, 0, 0, 255, 0, 255, 0, 255, 0, 255, 0, 255 }.CopyTo(texture.Pixels, 0);
        texture.Changed();
        new SceneObject("Flag").AddComponent<SpriteRenderer>().Sprite = new(texture, new(0, 0, 2, 2), default, pixelsPerUnit: 0.1f);

        // Made later but standing farther away, so the flag covers it.
        var behind = new SceneObject("Behind").AddComponent<SpriteRenderer>();
        behind.Sprite = new(Texture.White, new(0, 0, 1, 1), default, pixelsPerUnit: 0.05f);
        behind.Transform.Position = new(0, 0, 5);

        // A shader of its own, with a keyword and a value.
        var cube = SceneObject.CreateCube();
        cube.Transform.Position = new(70, 20);
        cube.Transform.LocalScale = new(20, 20, 0);
        var shader = new Shader("""
            uniform float _Blue;
            void main()
            {
                result = vec4(0, 0, _Blue, 1);
            #ifdef WITH_RED
                result.r = 1;
            #endif
            }
            """);
        var material = new Material(shader);
        material.SetFloat("_Blue", 1);
        material.EnableKeyword("WITH_RED");
        cube.GetComponent<MeshRenderer>()!.Material = material;

        // Its twin shares the material, but has a value of its own.
        var twin = EngineObject.Instantiate(cube).GetComponent<MeshRenderer>()!;
        twin.Transform.Position = new(70, 50);
        var block = new MaterialPropertyBlock();
        block.SetFloat("_Blue", 0);
        twin.SetPropertyBlock(block);

        // The block again, now to show only the flag's upper half on what was white.
        var half = EngineObject.Instantiate(behind);
        half.Transform.Position = new(0, 110);
        block.SetFloat("_Blue", 1);
        block.SetTexture("_MainTex", texture);
        block.SetVector("_MainTex_Tiling", new(1, 0, 0, 0.75f));
        half.SetPropertyBlock(block);

        // An image on a canvas, of which a mask leaves the left half.
        var canvas = new SceneObject("Canvas", typeof(Canvas));
        var mask = new SceneObject("Mask", typeof(RectTransform), typeof(RectMask2D));
        mask.Transform.SetParent(canvas.Transform, false);
        ((RectTransform)mask.Transform).AnchoredPosition = new(-10, 0);
        ((RectTransform)mask.Transform).SizeDelta = new(20, 20);
        var image = new SceneObject("Image", typeof(RectTransform), typeof(Image));
        image.Transform.SetParent(mask.Transform, false);
        ((RectTransform)image.Transform).SizeDelta = new(40, 20);
        ((RectTransform)image.Transform).AnchoredPosition = new(10, 0);

        // The same world once more, into a texture.
        var copy = new RenderTexture(90, 160);
        var (screen, texels) = (new Texture(90, 160), new Texture(90, 160));
        host.FrameDrawn += () =>
        {
            screen.ReadPixels(new(0, 0, 90, 160), 0, 0);
            camera.TargetTexture = RenderTexture.Active = copy;
            camera.Render();
            texels.ReadPixels(new(0, 0, 90, 160), 0, 0);
            RenderTexture.Active = null;
            Application.Quit();
        };
        host.Run();

        (string What, int X, int Y, Color Expected)[] samples =
        [
            ("the background", 5, 150, Color.Blue),
            ("the flag's lower half", 3, 3, Color.Red),
            ("the flag's upper half", 3, 17, Color.Green),
            ("beside the flag", 22, 3, Color.Blue),
            ("the cube in its own shader", 70, 20, new(1, 0, 1)),
            ("the twin with its block", 70, 50, Color.Red),
            ("the sprite with a block's texture", 3, 113, Color.Green),
            ("the image inside its mask", 40, 80, Color.White),
            ("the image outside its mask", 50, 80, Color.Blue),
        ];
        foreach (var (what, x, y, expected) in samples)
            Assert.True(expected == screen.GetPixel(x, y), $"{what} is {screen.GetPixel(x, y)}");
        Assert.Equal((Color.Red, Color.Green, Color.Blue), (texels.GetPixel(3, 3), texels.GetPixel(3, 17), texels.GetPixel(40, 80)));
    }
}
