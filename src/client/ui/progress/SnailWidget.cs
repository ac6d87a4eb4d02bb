using Vexa;
using Vexa.UI;

namespace Orlith;

/// <summary>A loading bar: a snail crawls along it, eats the grass before it and leaves a trail behind.</summary>
public class SnailWidget : ScriptComponent
{
    public RectTransform rectTran_grass = null!;
    public RectTransform rectTran_mucus = null!;
    public RectTransform tran_snail = null!;
    public Text text_progress = null!;
    public Text text_tip = null!;
    private float progressWidth;
    private float initPosX;

    public override void Awake()
    {
        progressWidth = rectTran_grass.Rect.width;
        initPosX = tran_snail.LocalPosition.x;
    }

    /// <param name="value">The share that is done, from 0 to 1.</param>
    public void SetSnailProgress(float value)
    {
        var done = progressWidth * value;
        rectTran_mucus.SetSizeWithCurrentAnchors(Axis.Horizontal, done);
        rectTran_grass.SetSizeWithCurrentAnchors(Axis.Horizontal, progressWidth - done);
        var place = tran_snail.LocalPosition;
        tran_snail.LocalPosition = new(initPosX + done, place.y, place.z);
        text_progress.Content = $"{(int)MathF.Floor(value * 100)}<size=24>%</size>";
    }

    public void SetTip(string text) => text_tip.Content = text;
}
