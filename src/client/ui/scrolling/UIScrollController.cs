using Vexa;
using Vexa.UI;

/// <summary>Pins the scroll rectangle beside it to two values, which a clip or a script drives. A drag is undone in the next frame.</summary>
public class UIScrollController : ScriptComponent
{
    public bool horizontal;

    /// <summary>0 is the left end, 1 the right one.</summary>
    public float horizontalValue;

    public bool vertical;

    /// <summary>0 is the lower end, 1 the upper one.</summary>
    public float verticalValue;

    private ScrollRect? scrollRect;

    private bool up => scrollRect;

    public override void Awake() => scrollRect = GetComponent<ScrollRect>();

    public override void Update()
    {
        if (!up)
            return;
        if (horizontal && scrollRect!.HorizontalNormalizedPosition != horizontalValue)
            scrollRect.HorizontalNormalizedPosition = horizontalValue;
        if (vertical && scrollRect!.VerticalNormalizedPosition != verticalValue)
            scrollRect.VerticalNormalizedPosition = verticalValue;
    }
}
