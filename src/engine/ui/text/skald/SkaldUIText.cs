namespace Vexa.UI;

/// <summary>The rich text of a canvas.</summary>
public class SkaldUIText : SkaldText;
