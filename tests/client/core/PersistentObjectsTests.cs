/*
 * Checks the objects that DefaultSceneObjectInfo keeps across scene changes: the canvas and its
 * layers, the managers, the cameras and the blur. The camera tests resize the host's screen, let
 * the adaptation compute viewport and size, and read the result from the cameras. As these objects
 * are shared by the whole run, each test returns them to their usual state.
 */
using System.Runtime.CompilerServices;
using Vexa;
using Xunit;

namespace Tests;

public class PersistentObjectsTests(RunningClient client)
{
    [Fact]
    public void The_hierarchy_is_bound_and_outlives_scenes()
    {
        // Engine objects convert to bool, so this fails for a destroyed object as well as for one
        // that was not bound.
        Assert.True(DefaultSceneObjectInfo.CanvasUI && DefaultSceneObjectInfo.LayoutDialogTrans && DefaultSceneObjectInfo.LayoutViewTrans);
        Assert.True(DefaultSceneObjectInfo.TempTran && DefaultSceneObjectInfo.SceneRoot && DefaultSceneObjectInfo.SoundsManager && DefaultSceneObjectInfo.PlatformManager);
        Assert.Equal(DefaultSceneObjectInfo.MainCam.OrthographicSize, DefaultSceneObjectInfo.OriMainCamSize);
        client.Host.Step();
        Assert.Equal(new Rect(0, 0, 1, 1), DefaultSceneObjectInfo.MainCam.Rect);
    }

    [Fact]
    public void The_blur_keeps_its_settings_only_while_on()
    {
        DefaultSceneObjectInfo.OpenBlur();
        var blur = DefaultSceneObjectInfo.RapidBlur;
        Assert.Equal((true, 2, 4f, 2), (blur.Enabled, blur.DownSampleNum, blur.BlurSpreadSize, blur.BlurIterations));
        DefaultSceneObjectInfo.CloseBlur();
        Assert.Equal((false, 0, 0f, 0), (blur.Enabled, blur.DownSampleNum, blur.BlurSpreadSize, blur.BlurIterations));
    }

    /// <summary>
    /// Bars are fractions of the screen on each side. At 1080x2400 a bar of 0.0125 is 30 pixels and
    /// leaves 2340; at 1536x2048 a bar of 0.0556 leaves a width of about 1365, two thirds of the
    /// height. Tall sizes follow 5.4 * height / width, so 2400 / 1080 gives 12. A size of 0 means
    /// the camera keeps its original one.
    /// </summary>
    [Theory]
    [InlineData(1080, 2400, "", 0, 0.0125f, 12)]
    [InlineData(1080, 2160, "", 0, 0, 10.8f)]
    [InlineData(1080, 1920, "", 0, 0, 0)]
    [InlineData(1536, 2048, "", 0.0556f, 0, 0)]
    [InlineData(1080, 2400, "iPhone12,1", 0, 0.0333f, 12)]
    public void Cameras_leave_bars_on_odd_screens_and_show_more_on_tall_ones(int width, int height, string model, float barX, float barY, float tallSize)
    {
        var camera = DefaultSceneObjectInfo.MainCam;
        client.Host.Resize(width, height);
        DeviceModel(CustomSystemInfo.Instance) = model;
        DefaultSceneObjectInfo.CameraInit();
        DefaultSceneObjectInfo.SwithMainCamScreenAdaptation(true);
        var (view, uiView, size) = (camera.Rect, DefaultSceneObjectInfo.UICam.Rect, camera.OrthographicSize);
        // Screen, model and cameras are restored before anything is asserted, so a failing case
        // does not spoil the next.
        client.Host.Resize(1080, 1920);
        DeviceModel(CustomSystemInfo.Instance) = "";
        camera.Rect = DefaultSceneObjectInfo.UICam.Rect = new(0, 0, 1, 1);
        DefaultSceneObjectInfo.SwithMainCamScreenAdaptation(false);

        Assert.Equal(view, uiView);
        Assert.Equal(
            [barX, barY, 1 - 2 * barX, 1 - 2 * barY, tallSize > 0 ? tallSize : DefaultSceneObjectInfo.OriMainCamSize],
            [view.x, view.y, view.width, view.height, size],
            static (float a, float b) => Math.Abs(a - b) < 0.001f);
    }

    /// <summary>
    /// Returns a reference to the private field, which lets a test assign the model directly. The
    /// field is bound by its name at run time, so renaming it breaks this only when the test runs.
    /// </summary>
    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_deviceModel")]
    private static extern ref string DeviceModel(CustomSystemInfo device);

    [Fact]
    public void The_main_camera_glides_to_a_size_fast_at_first()
    {
        var (camera, start) = (DefaultSceneObjectInfo.MainCam, DefaultSceneObjectInfo.OriMainCamSize);
        DefaultSceneObjectInfo.DoMainCamScreenAdaptation(start + 16, 1);
        client.Host.Step(30);
        // Thirty steps cover about 15 of the 16 units and the next 32 only the last one, after
        // which the size must be exact.
        Assert.Equal(start + 15, camera.OrthographicSize, 0.2f);
        client.Host.Step(32);
        Assert.Equal(start + 16, camera.OrthographicSize);
        DefaultSceneObjectInfo.SwithMainCamScreenAdaptation(false);
        Assert.Equal(start, camera.OrthographicSize);
    }
}
