using Brenn.Basic;
using Brenn.Vexa5.UI;

namespace Vexa.UI;

/// <summary>Spreads the children evenly along a row or a column, if wanted fanned like a hand of cards.</summary>
public class Arrangement : BasicLayout
{
    public Direction dir = Direction.hori;

    /// <summary>Inactive children get no place.</summary>
    public bool excludeHide = true;

    /// <summary>One step stays free before the first child.</summary>
    public bool excludeHead = true;

    /// <summary>One step stays free after the last child.</summary>
    public bool excludeTail = true;

    /// <summary>Degrees by which the outermost children are turned.</summary>
    public int fan;

    /// <summary>In a row the gaps are equal, not the steps. The children then hang on the left edge by their own left edges.</summary>
    public bool calEachWidth;

    /// <summary>With <see cref="calEachWidth"/>: no gaps at the ends.</summary>
    public bool nopadding;

    /// <summary>A child keeps its place here when it is brought to the front of its siblings.</summary>
    private Seq<RectTransform>? children;

    private float m_span;

    private bool IsRow => dir is Direction.hori or Direction.horiR;

    /// <summary>What the steps divide; a reversed row goes by the height.</summary>
    private float Length => dir == Direction.hori ? rectTransform.Rect.width : rectTransform.Rect.height;

    public override void OnEnable() => Repos();

    /// <summary>Arranges the children anew, in the order of the tree.</summary>
    public void Repos()
    {
        children?.Clear();
        SetDirty();
    }

    public override void CalculateLayoutInputHorizontal()
    {
        base.CalculateLayoutInputHorizontal();
        children ??= [];
        Collect(children);
        Measure(children.Count);
        if (SelfPreferred)
            SetAsPreferredSize();
        var steps = children.Count + (excludeHead ? 1 : 0) + (excludeTail ? 1 : 0) - 1;
        m_span = steps == 0 ? 0 : Length / steps;
    }

    public override void SetLayoutVertical()
    {
        base.SetLayoutVertical();
        if (children is null)
            return;
        if (calEachWidth && IsRow)
            PlaceByWidths(children);
        else
            PlaceEvenly(children);
    }

    private bool Takes(RectTransform child) =>
        child && child.Parent == Transform && (!excludeHide || child.SceneObject.ActiveInHierarchy);

    private void Collect(Seq<RectTransform> arranged)
    {
        for (var i = arranged.LastIndex; i >= 0; i--)
        {
            if (!Takes(arranged[i]))
                arranged.RemoveAt(i);
        }
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            if (Transform.GetChild(i) is RectTransform child && Takes(child))
                arranged.Append(Math.Min(i, arranged.Count), child);
        }
    }

    /// <summary>The sizes of hidden children count too.</summary>
    private void Measure(int count)
    {
        Vector2 largest = default, sum = default;
        Vector2? smallest = null;
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            if (Transform.GetChild(i) is not RectTransform child)
                continue;
            var size = SizeOf(child);
            largest = Vector2.Max(largest, size);
            smallest = Vector2.Min(smallest ?? size, size);
            sum += size;
        }
        var along = IsRow ? 0 : 1;
        m_TotalMinSize = m_TotalPreferredSize = m_TotalFlexibleSize = largest;
        m_TotalMinSize[along] = smallest.GetValueOrDefault()[along] * (count + 1);
        m_TotalPreferredSize[along] = sum[along];
        m_TotalFlexibleSize[along] = largest[along] * (count + 1);
    }

    private static Vector2 SizeOf(RectTransform child)
    {
        var (size, delta) = (child.Rect.Size, child.SizeDelta);
        return new(float.IsInfinity(size.x) ? delta.x : size.x, float.IsInfinity(size.y) ? delta.y : size.y);
    }

    private int RowSign => dir == Direction.horiR ? -1 : 1;

    private void PlaceEvenly(Seq<RectTransform> arranged)
    {
        var (size, pivot) = (rectTransform.Rect.Size, rectTransform.Pivot);
        var head = excludeHead ? m_span : 0;
        for (var i = 0; i < arranged.Count; i++)
        {
            var lift = Fan(arranged, i);
            arranged[i].AnchoredPosition = IsRow
                ? new(size.x * (pivot.x - 1) + head + m_span * i * RowSign, lift)
                : new(lift, size.y * pivot.y - head - m_span * i);
        }
    }

    private void PlaceByWidths(Seq<RectTransform> arranged)
    {
        var free = rectTransform.Rect.width;
        foreach (var child in arranged)
            free -= ScaledSizeOf(child).x;
        var gap = free / (arranged.Count + (nopadding ? -1 : 1));
        var x = nopadding ? 0 : gap;
        for (var i = 0; i < arranged.Count; i++)
        {
            var size = ScaledSizeOf(arranged[i]);
            arranged[i].AnchoredPosition = new(x, Fan(arranged, i) - size.y / 2);
            x += size.x * RowSign + gap;
        }
    }

    private static Vector2 ScaledSizeOf(RectTransform child) => Vector2.Scale(child.Rect.Size, child.LocalScale);

    /// <summary>Turns a child to its angle in the fan and says how far that lifts it off the line.</summary>
    private float Fan(Seq<RectTransform> arranged, int index)
    {
        if (fan == 0)
            return 0;
        var middle = (arranged.Count - 1) / 2f;
        // From 0 in the middle to 1 at the ends.
        var outward = middle == 0 ? 0 : MathF.Abs(index - middle) / middle;
        var angle = fan * outward;
        arranged[index].LocalEulerAngles = new(0, 0, index <= middle ? -angle : angle);
        return angle is 0 or 180 ? 0 : outward * Length / (2 * MathF.Tan(float.DegreesToRadians(180 - angle) / 2));
    }
}
