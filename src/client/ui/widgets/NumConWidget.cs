using Vexa;
using Vexa.UI;
using XKit;
using XKit.UI;

/// <summary>A number in a frame that grows with it and shows whether a goal is reached.</summary>
public class NumConWidget : ScriptComponent
{
    public Sprite? reachTexture;
    public Sprite? unReachTexture;
    public UIImage? img;
    public UIText? label;
    public ContentSizeFitter? labelSizeFilter;
    public float Padding = 20;

    /// <summary>The frame is never narrower than its template.</summary>
    protected float imgOriWidth;

    public override void Awake()
    {
        if (!HasParts())
            return;
        label!.Transform.LocalPosition = new(0, label.Transform.LocalPosition.y, 0);
        imgOriWidth = img!.RectTransform.Rect.width;
        if (!reachTexture)
            reachTexture = img.Sprite;
    }

    /// <summary>Names the first part that is missing.</summary>
    protected bool HasParts()
    {
        if (img && label)
            return true;
        LogMgr.LogError(img ? "label 未赋值" : "img 未赋值");
        return false;
    }

    public virtual void SetReach(bool reach) => img!.Sprite = reach ? reachTexture : unReachTexture;

    public void SetLabel(string text)
    {
        label!.SetText(text);
        labelSizeFilter!.SetLayoutHorizontal();
        ReSetFrameSize();
    }

    public virtual void ReSetFrameSize() =>
        img!.RectTransform.SetSizeWithCurrentAnchors(Axis.Horizontal, MathF.Max(imgOriWidth, label!.RectTransform.Rect.width + Padding));
}
