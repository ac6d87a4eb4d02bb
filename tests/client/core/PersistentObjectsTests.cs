using Vexa;
using Xunit;

namespace Tests;

public class PersistentObjectsTests(RunningClient client)
{
    [Fact]
    public void The_hierarchy_is_bound_and_outlives_scenes()
    {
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
}
