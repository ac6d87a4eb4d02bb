using Vexa;

namespace XKit.UI;

/// <summary>
/// Follows the size of another rectangle with something added, within bounds. Where the bounds contradict each other, the
/// smallest size wins over the largest.
/// </summary>
[Requires(typeof(RectTransform))]
public class UISizeFitter : ScriptComponent
{
    /// <summary>What is followed.</summary>
    public RectTransform? quoteRectTransform;

    // Neither larger nor smaller than these.
    public RectTransform? maxRectTransform;
    public RectTransform? minRectTransform;

    // Bounds of 0 and less are none.
    public bool bHorizontal;
    public float HorizontalAdd;
    public float HorizontalMin = -1;
    public float HorizontalMax = -1;
    public bool bVertical;
    public float VerticalAdd;
    public float VerticalMin = -1;
    public float VerticalMax = -1;

    /// <summary>Follows in every frame, not only when it is asked to.</summary>
    public bool bUpdate = true;

    private RectTransform rectTransform = null!;

    public bool Valid { get; set; }
    public bool MaxRectValid { get; set; }
    public bool MinRectValid { get; set; }

    public override void Awake()
    {
        rectTransform = (RectTransform)Transform;
        Valid = true;
        MaxRectValid = maxRectTransform;
        MinRectValid = minRectTransform;
    }

    public override void LateUpdate()
    {
        if (bUpdate)
            TransformReset();
    }

    public void TransformReset()
    {
        if (!Valid || !quoteRectTransform)
            return;
        if (bHorizontal)
            Fit(Axis.Horizontal, HorizontalAdd, HorizontalMin, HorizontalMax);
        if (bVertical)
            Fit(Axis.Vertical, VerticalAdd, VerticalMin, VerticalMax);
    }

    private void Fit(Axis axis, float add, float min, float max)
    {
        var length = LengthOf(quoteRectTransform!, axis) + add;
        if (max > 0)
            length = MathF.Min(length, max);
        if (min > 0)
            length = MathF.Max(length, min);
        if (MaxRectValid && maxRectTransform)
            length = MathF.Min(length, LengthOf(maxRectTransform, axis));
        if (MinRectValid && minRectTransform)
            length = MathF.Max(length, LengthOf(minRectTransform, axis));
        if (LengthOf(rectTransform, axis) != length)
            rectTransform.SetSizeWithCurrentAnchors(axis, length);
    }

    private static float LengthOf(RectTransform rect, Axis axis) => rect.Rect.Size[(int)axis];
}
