namespace XKit;

/// <summary>The way in which an element is pulled out of its list.</summary>
public enum E_DragOutType
{
    none = 0,
    horizontal = 1,
    vertical = 2,
    all = 3,
}
