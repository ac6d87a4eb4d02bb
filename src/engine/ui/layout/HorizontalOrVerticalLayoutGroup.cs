/*
 * Measures what the children ask for and then divides the group's rectangle among them, in one
 * line along its own axis and each by itself across it. The constructor's axis tells the two cases
 * apart. For each axis the measuring must come before the arranging, because the sums along the
 * group are kept in a field that Arrange reads. Both steps get a child's wish from Ask, so the
 * lengths handed out add up to the sums as long as the wishes stay the same between them.
 */
namespace Vexa.UI;

/// <summary>Puts the children in a row or a column.</summary>
public abstract class HorizontalOrVerticalLayoutGroup(Axis along) : LayoutGroup
{
    [Setting] private float spacing;
    [Setting] private bool childControlWidth = true;
    [Setting] private bool childControlHeight = true;
    [Setting] private bool childForceExpandWidth;
    [Setting] private bool childForceExpandHeight;

    /// <summary>What the children have asked for along the group.</summary>
    private LayoutSize asked;

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Whether the group gives the children their widths, from what their layout elements say.</summary>
    public bool ChildControlWidth { get => childControlWidth; set => Set(ref childControlWidth, value); }

    public bool ChildControlHeight { get => childControlHeight; set => Set(ref childControlHeight, value); }

    /// <summary>Whether the children share room that is left over, also those that ask for none.</summary>
    public bool ChildForceExpandWidth { get => childForceExpandWidth; set => Set(ref childForceExpandWidth, value); }

    public bool ChildForceExpandHeight { get => childForceExpandHeight; set => Set(ref childForceExpandHeight, value); }

    public override void CalculateLayoutInputHorizontal()
    {
        base.CalculateLayoutInputHorizontal();
        AskChildren(Axis.Horizontal);
    }

    public override void CalculateLayoutInputVertical() => AskChildren(Axis.Vertical);
    public override void SetLayoutHorizontal() => Arrange(Axis.Horizontal);
    public override void SetLayoutVertical() => Arrange(Axis.Vertical);

    private void AskChildren(Axis axis)
    {
        var together = Together(axis);
        // Kept without padding and gaps, since Arrange takes those off the room before it compares
        // the two.
        if (axis == along)
            asked = together;
        var rest = PaddingAlong(axis) + (axis == along ? Gaps : 0);
        SetTotals(axis, together.Min + rest, together.Preferred + rest, together.Flexible);
    }

    /// <summary>What the children ask for: the sum along the group, the largest across it.</summary>
    private LayoutSize Together(Axis axis)
    {
        var (min, preferred, flexible) = (0f, 0f, 0f);
        foreach (var child in Arranged)
        {
            var wish = Ask(child, axis);
            if (axis == along)
                (min, preferred, flexible) = (min + wish.Min, preferred + wish.Preferred, flexible + wish.Flexible);
            else
                (min, preferred, flexible) = (MathF.Max(min, wish.Min), MathF.Max(preferred, wish.Preferred), MathF.Max(flexible, wish.Flexible));
        }
        return new(min, preferred, flexible);
    }

    private float Gaps => spacing * Math.Max(0, Arranged.Count - 1);

    private LayoutSize Ask(RectTransform child, Axis axis)
    {
        // A child whose size the group does not control asks for its present size as both minimum
        // and preferred, so it never yields when room is short.
        var wish = Controls(axis) ? LayoutUtility.GetSizes(child, axis) : new(child.SizeDelta[(int)axis], child.SizeDelta[(int)axis], 0);
        var expand = axis == Axis.Horizontal ? childForceExpandWidth : childForceExpandHeight;
        // Expanding lifts the flexible part to at least 1; a child that asks for 2 keeps its
        // larger share.
        return expand && wish.Flexible < 1 ? wish with { Flexible = 1 } : wish;
    }

    private bool Controls(Axis axis) => axis == Axis.Horizontal ? childControlWidth : childControlHeight;

    private void Arrange(Axis axis)
    {
        var room = RectTransform.Rect.Size[(int)axis] - PaddingAlong(axis);
        if (axis != along)
        {
            // The offset for a length of 0 is the point to which all children are aligned; each
            // then steps back by its own part, 20 for a length of 40 at alignment 0.5.
            var (farthest, alignment) = (StartOffset(axis, 0), AlignmentAlong(axis));
            for (var i = 0; i < Arranged.Count; i++)
            {
                var child = Arranged[i];
                var wish = Ask(child, axis);
                // With minimum 50 and preferred 120, a room of 200 gives 120, or all 200 if the
                // child is flexible; a room of 30 still gives 50. The inner maximum keeps the
                // upper limit from falling below the lower one, at which Math.Clamp would throw.
                var own = Controls(axis) ? Math.Clamp(room, wish.Min, MathF.Max(wish.Min, wish.Flexible > 0 ? room : wish.Preferred)) : wish.Preferred;
                Place(child, axis, farthest - own * alignment, Controls(axis) ? own : null);
            }
            return;
        }

        // With a minimum of 100 and a preferred 200 in all, a room of 150 makes yielding 0.5, and
        // each child gets the length halfway between its own two sizes.
        var (min, preferred, flexible) = asked;
        // Gaps do not shrink; only the children give way.
        room -= Gaps;
        // Too little room: everyone gives way between preferred and minimum size. Too much: the flexible ones share it.
        var yielding = preferred > min ? Math.Clamp((room - min) / (preferred - min), 0, 1) : 1;
        // A room of 260 over a preferred 200 with 3 flexible parts gives 20 for each part.
        var share = flexible > 0 ? MathF.Max(0, room - preferred) / flexible : 0;
        // Once flexible children share the surplus, the block fills the whole room and alignment
        // has nothing left to move. The gaps taken off above belong to the block's length again
        // here.
        var offset = StartOffset(axis, (share > 0 ? room : min + (preferred - min) * yielding) + Gaps);
        for (var i = 0; i < Arranged.Count; i++)
        {
            var child = Arranged[i];
            var wish = Ask(child, axis);
            var length = wish.Min + (wish.Preferred - wish.Min) * yielding + wish.Flexible * share;
            // An uncontrolled child is not given a length but is aligned within its slot: one of
            // 60 in a slot of 100 starts 20 further on at alignment 0.5.
            if (Controls(axis))
                Place(child, axis, offset, length);
            else
                Place(child, axis, offset + (length - wish.Preferred) * AlignmentAlong(axis), null);
            // Advances by the slot, not by the child's own size, so the next child keeps its place
            // even when this one does not fill its slot.
            offset += length + spacing;
        }
    }
}

public class HorizontalLayoutGroup() : HorizontalOrVerticalLayoutGroup(Axis.Horizontal);

public class VerticalLayoutGroup() : HorizontalOrVerticalLayoutGroup(Axis.Vertical);
