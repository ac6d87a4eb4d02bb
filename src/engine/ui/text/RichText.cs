namespace Vexa.UI;

/// <summary>A text whose tags are always read.</summary>
public class RichText : Text
{
}
