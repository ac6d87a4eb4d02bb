namespace Vexa.UI;

/// <summary>Says how large a rectangle would like to be. Flexible sizes are shares of what is left over; below 0 is no answer.</summary>
public interface ILayoutElement
{
    float MinWidth { get; }
    float PreferredWidth { get; }
    float FlexibleWidth { get; }
    float MinHeight { get; }
    float PreferredHeight { get; }
    float FlexibleHeight { get; }

    /// <summary>Of several on one object the highest answers.</summary>
    int LayoutPriority { get; }

    /// <summary>Computes the widths; the children have done so already.</summary>
    void CalculateLayoutInputHorizontal();

    /// <summary>Computes the heights; by now the widths are set.</summary>
    void CalculateLayoutInputVertical();
}

/// <summary>Sets the size of its own rectangle or the places of others.</summary>
public interface ILayoutController
{
    void SetLayoutHorizontal();
    void SetLayoutVertical();
}

/// <summary>A controller that arranges the children of its object.</summary>
public interface ILayoutGroup : ILayoutController;
