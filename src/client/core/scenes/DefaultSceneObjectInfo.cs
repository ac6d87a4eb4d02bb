using Vexa;
using Vexa.Tweens;
using XKit;

/// <summary>The objects that live as long as the program: canvas with its layers, cameras, and the roots for everything else.</summary>
public static class DefaultSceneObjectInfo
{
    // Cameras show screens between these two shapes in full and leave bars on others.
    private const float MiddleAspect = 2340f / 1280;
    private const int NotchPixels = 80;

    private static readonly HashSet<string> modelsWithNotch =
    [
        "iPhone10,3", "iPhone10,6", "iPhone11,2", "iPhone11,4", "iPhone11,6", "iPhone11,8", "iPhone12,1", "iPhone12,3", "iPhone12,5",
        "iPhone13,1", "iPhone13,2", "iPhone13,3", "iPhone13,4", "iPhone14,2", "iPhone14,3", "iPhone14,4", "iPhone14,5",
    ];

    public static Transform SceneMgrTrans { get; private set; } = null!;
    public static RectTransform CanvasUITrans { get; private set; } = null!;
    public static Canvas CanvasUI { get; private set; } = null!;

    /// <summary>Holds full screens.</summary>
    public static RectTransform LayoutViewTrans { get; private set; } = null!;

    /// <summary>Holds what lies over the screens.</summary>
    public static RectTransform LayoutDialogTrans { get; private set; } = null!;

    public static Camera MainCam { get; private set; } = null!;
    public static RapidBlurEffect RapidBlur { get; private set; } = null!;
    public static Camera UICam { get; private set; } = null!;

    /// <summary>Objects go here right before they are destroyed, so that they leave their layout at once.</summary>
    public static Transform? TempTran { get; private set; }

    public static Transform? SceneRoot { get; private set; }
    public static Transform? SoundsManager { get; private set; }
    public static Transform? PlatformManager { get; private set; }

    /// <summary>The main camera's size as its author set it.</summary>
    public static float OriMainCamSize { get; private set; }

    public static bool IsApplicationQuit { get; set; }

    private static float Aspect => XT.GetScreenHeight() / XT.GetScreenWidth();

    public static void Init()
    {
        IsApplicationQuit = false;
        SceneMgrTrans = (SceneObject.Find("SceneMgr") ?? throw new NullReferenceException("The first scene has no \"SceneMgr\".")).Transform;
        CanvasUITrans = Part<RectTransform>("[Canvas:UI]");
        CanvasUI = Part<Canvas>("[Canvas:UI]");
        LayoutViewTrans = Part<RectTransform>("[Canvas:UI]/LayoutView");
        LayoutDialogTrans = Part<RectTransform>("[Canvas:UI]/LayoutDialog");
        MainCam = Part<Camera>("[Cam:main]");
        RapidBlur = Part<RapidBlurEffect>("[Cam:main]");
        UICam = Part<Camera>("[Cam:UI]");
        TempTran = SceneMgrTrans.Find("[Temp]");
        SceneRoot = SceneMgrTrans.Find("[SceneRoot]");
        SoundsManager = SceneMgrTrans.Find("[Managers]/SoundsManager");
        PlatformManager = SceneMgrTrans.Find("[Managers]/PlatformManager");
        OriMainCamSize = MainCam.OrthographicSize;
        SceneObject.KeepAcrossLoads(SceneMgrTrans.SceneObject);
        CameraInit();
        CloseBlur();
    }

    private static T Part<T>(string path) where T : Component =>
        SceneMgrTrans.Find(path)?.GetComponent<T>() ?? throw new NullReferenceException($"\"SceneMgr/{path}\" has no {typeof(T).Name}.");

    public static void CameraInit()
    {
        CameraViewLimit(MainCam);
        CameraViewLimit(UICam);
        CameraFitWithSpecialPhone(MainCam);
        CameraFitWithSpecialPhone(UICam);
    }

    /// <summary>Leaves bars on screens taller than 2340:1080 or wider than 1280:1920.</summary>
    public static void CameraViewLimit(Camera camera)
    {
        var view = camera.Rect;
        if (Aspect > MiddleAspect)
        {
            var height = Aspect * 1080;
            var cut = Math.Max(height - 2340, 0) / height;
            (view.y, view.height) = (cut * 0.5f, 1 - cut);
        }
        else if (Aspect < MiddleAspect)
        {
            var width = 1920 / Aspect;
            var cut = Math.Max(width - 1280, 0) / width;
            (view.x, view.width) = (cut * 0.5f, 1 - cut);
        }
        camera.Rect = view;
    }

    /// <summary>Keeps clear of the notch, whatever the limits above say of the height.</summary>
    public static void CameraFitWithSpecialPhone(Camera camera)
    {
        if (!modelsWithNotch.Contains(CustomSystemInfo.Instance.DeviceModel))
            return;
        var view = camera.Rect;
        (view.y, view.height) = (NotchPixels / XT.GetScreenHeight(), (XT.GetScreenHeight() - 2 * NotchPixels) / XT.GetScreenHeight());
        camera.Rect = view;
    }

    /// <summary>On tall screens the main camera shows more of the world, or what its author meant it to.</summary>
    public static void SwithMainCamScreenAdaptation(bool isOn)
    {
        if (!isOn)
            MainCam.OrthographicSize = OriMainCamSize;
        else if (Aspect > 1.7777778f)
            MainCam.OrthographicSize = Aspect * 1080 / 200;
    }

    public static void DoMainCamScreenAdaptation(float size, float duration) =>
        Animate.To(static () => MainCam.OrthographicSize, static value => MainCam.OrthographicSize = value, size, duration, MainCam).SetEase(Ease.OutQuart);

    public static void OpenBlur()
    {
        if (RapidBlur.Enabled)
            return;
        (RapidBlur.DownSampleNum, RapidBlur.BlurSpreadSize, RapidBlur.BlurIterations) = (2, 4, 2);
        RapidBlur.Enabled = true;
    }

    public static void CloseBlur()
    {
        if (!RapidBlur.Enabled)
            return;
        RapidBlur.Enabled = false;
        (RapidBlur.DownSampleNum, RapidBlur.BlurSpreadSize, RapidBlur.BlurIterations) = (0, 0, 0);
    }
}
