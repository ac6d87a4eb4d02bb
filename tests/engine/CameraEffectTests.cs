/*
 * Checks that a camera effect replaces the camera's picture while it is enabled, and that
 * switching it off and on again takes effect in the next frame. Negative inverts the colours, so
 * the red background must appear as cyan.
 */
using Vexa;
using Xunit;

namespace Tests;

public class CameraEffectTests : WindowWorld
{
    private sealed class Negative : CameraEffect
    {
        private readonly Material material = new(new Shader("void main() { result = vec4(1.0 - texture(_MainTex, uv).rgb, 1.0); }"));
        private RenderTexture? changed;

        public override Texture Change(RenderTexture source)
        {
            // The target is kept between frames through the ref. It has half the size of the
            // source, so the result must also be stretched back over the view.
            RenderTexture.OfSize(ref changed, source.Width / 2, source.Height / 2).Cover(source, material);
            return changed!;
        }
    }

    [Fact]
    public void An_effect_changes_the_cameras_picture_whenever_it_is_on()
    {
        var camera = new SceneObject("camera").AddComponent<Camera>();
        (camera.Clear, camera.Background) = (CameraClear.Color, Color.Red);
        var effect = camera.SceneObject.AddComponent<Negative>();
        foreach (var on in new[] { true, false, true })
        {
            effect.Enabled = on;
            Show();
            AssertSeen(on ? new Color(0, 1, 1, 1) : Color.Red, 0, 0);
        }
    }
}
