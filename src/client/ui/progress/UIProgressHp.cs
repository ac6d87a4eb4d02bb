using Vexa;
using Vexa.UI;

namespace XKit.UI;

/// <summary>A bar of hit points: it changes the width of its image instead of filling it, and can be cut into units.</summary>
public class UIProgressHp : UIProgress
{
    private const float SameWidth = 0.01f;

    /// <summary>The cover's material already draws this many units.</summary>
    private const int UnitsOfMaterial = 10;

    /// <summary>Draw the lines between the units.</summary>
    public Image? cover;
    public Image? cover2;

    [Setting] private float m_progressScale = 1;
    private RectTransform? myTrans;

    private RectTransform Own => myTrans ??= (RectTransform)Transform;

    /// <summary>Stretches what the bar shows; the background still spans the bar.</summary>
    public float progressScale
    {
        get => m_progressScale;
        set
        {
            m_progressScale = value;
            if (progressImage)
                progressImage.Transform.LocalScale = new(value, 1, 1);
            if (!bgImage)
                return;
            bgImage.Transform.LocalScale = new(value, 1, 1);
            SetWidth(bgImage.RectTransform, Own.SizeDelta.x / value);
        }
    }

    public float currentExpectedWidth => m_currentPercent * Own.SizeDelta.x / m_progressScale;

    public float currentProgressWidth
    {
        get => progressImage!.RectTransform.SizeDelta.x;
        set => SetWidth(progressImage!.RectTransform, value);
    }

    public override void SetPercent()
    {
        if (!progressImage || MathF.Abs(currentProgressWidth - currentExpectedWidth) <= SameWidth)
            return;
        currentProgressWidth = currentExpectedWidth;
        SetDecorationPos();
    }

    /// <summary>Makes the bar longer or shorter, as a share of its present width.</summary>
    public void SetWidthPerc(float perc)
    {
        var width = Own.SizeDelta.x * perc;
        SetWidth(Own, width);
        if (bgImage)
            SetWidth(bgImage.RectTransform, width);
    }

    public void SetCoverCount(int count) => SetUnits(cover, count);
    public void SetCover2Count(int count) => SetUnits(cover2, count);

    private static void SetUnits(Image? cover, int count)
    {
        if (!cover || count == UnitsOfMaterial)
            return;
        if (count < 1)
        {
            cover.SceneObject.SetActive(false);
            return;
        }
        if (!cover.Material)
            return;
        cover.Material = new Material(cover.Material);
        cover.Material.SetFloat("_UnitCount", count);
    }

    private static void SetWidth(RectTransform rect, float width) => rect.SizeDelta = new(width, rect.SizeDelta.y);
}
