using System.Collections;
using Orlith;
using Vexa;
using Vexa.UI;
using XKit;

/// <summary>What the update screen shows: a tip, the loading bar, the versions, the repair button, and on one channel a video.</summary>
public class HotPatchView : ScriptComponent
{
    private const string IntroVideo = "/testserver/WebAssets/op.mp4";

    public SnailWidget widget = null!;
    public RectTransform rt_bg = null!;
    public RectTransform rt_video = null!;
    public VideoPlayer vp = null!;

    private Routine? waitPlay;

    public Text Text_ver { get; private set; } = null!;
    public UIEventListener Btn_Fix { get; private set; } = null!;

    public override void Awake()
    {
        TriggerManager.AddTrigger(E_TriggerType.on_update, OnUpdate);
        Text_ver = Transform.Find("text/version")!.GetComponent<Text>()!;
        Btn_Fix = Transform.Find("btn/fix/ResponseArea")!.GetComponent<UIEventListener>()!;
        SwitchVideo(false);
    }

    /// <summary>Makes the video as tall as the screen, in its own shape.</summary>
    public override void Start()
    {
        var height = ((RectTransform)Transform).Rect.height;
        var video = rt_video.Rect;
        if (height == video.height)
            return;
        rt_video.SetSizeWithCurrentAnchors(Axis.Vertical, height);
        rt_video.SetSizeWithCurrentAnchors(Axis.Horizontal, video.width * (height / video.height));
    }

    public override void OnDestroy() => TriggerManager.RemoveTrigger(E_TriggerType.on_update, OnUpdate);

    /// <param name="text">What is going on.</param>
    /// <param name="falseTip">It is a mistake.</param>
    public void ShowHotPatchTip(string text, bool falseTip)
    {
        widget.SetTip(text);
        widget.text_tip.Color = falseTip ? Color.Red : Color.White;
    }

    public void ShowProgress(int progress, int all) => widget.SetSnailProgress(all < 1 ? 0 : (float)progress / all);

    public void RefreshTextVersion() => Text_ver.Content = $"[Version] Code: {ConstMgr.AppCode} - App: {VersionMgr.Ins.GetAppCacheVerion()}";

    // ---- The intro video, which runs while a patch is downloaded

    /// <param name="argument">-1 when the downloads begin; anything else when they have ended.</param>
    public void OnUpdate(object? argument)
    {
        if (XT.GetChannelType() != ChannelType.CtKasto)
            return;
        var begins = (int)argument! == -1;
        if (begins)
            vp.Url = PlatformSetting.Ins.webHost + IntroVideo;
        SwitchVideo(begins);
    }

    public void SwitchVideo(bool on)
    {
        waitPlay?.Stop();
        rt_video.SceneObject.SetActive(on);
        if (on)
        {
            vp.Play();
            waitPlay = StartRoutine(WaitPlay());
        }
        else
        {
            vp.Stop();
            rt_bg.SceneObject.SetActive(true);
        }
    }

    /// <summary>The still background stays until the first picture of the video is there.</summary>
    public IEnumerator WaitPlay()
    {
        // After a retry it may have gone for a video that now starts anew.
        rt_bg.SceneObject.SetActive(true);
        while (vp.Frame == 0)
            yield return null;
        rt_bg.SceneObject.SetActive(false);
    }
}
