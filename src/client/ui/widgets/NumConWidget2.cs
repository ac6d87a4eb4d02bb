using Vexa;

/// <summary>The same with a coloured number beside a picture that is there only when the goal is reached.</summary>
public class NumConWidget2 : NumConWidget
{
    private static readonly Color reached = new Color32(57, 146, 57, 255);
    private static readonly Color unreached = new Color32(168, 82, 85, 255);

    public RectTransform? frame;

    public override void Awake()
    {
        if (!reachTexture)
            throw new Exception("reachTexture 没有设置");
        HasParts();
    }

    public override void SetReach(bool reach)
    {
        base.SetReach(reach);
        img!.Enabled = reach;
        label!.Color = reach ? reached : unreached;
    }

    public override void ReSetFrameSize()
    {
        var picture = img!.IsActiveAndEnabled ? img.RectTransform.Rect.width : 0;
        frame!.SetSizeWithCurrentAnchors(Axis.Horizontal, label!.RectTransform.Rect.width + 2 * Padding + picture);
    }
}
