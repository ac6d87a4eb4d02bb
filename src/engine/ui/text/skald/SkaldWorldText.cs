namespace Vexa.UI;

/// <summary>
/// The rich text that cameras see in the world. Its rectangle and font size are in the object's own units, so one that is
/// written like a text of a canvas wants a scale of about 0.01.
/// </summary>
[Requires(typeof(SkaldRenderer))]
public class SkaldWorldText : SkaldText
{
    /// <summary>Its size on the screen is the camera's doing, so one size of the characters serves for all.</summary>
    private const float CharacterPixels = 64;

    public override float PixelsPerUnit => FontSize > 0 ? CharacterPixels / FontSize : 1;

    private protected override bool SnapsToPixels => false;
}
