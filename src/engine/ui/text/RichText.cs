namespace Vexa.UI;

/// <summary>A text with tags, under the name by which scripts look for it.</summary>
public class RichText : Text;
