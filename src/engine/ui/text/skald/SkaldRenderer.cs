namespace Vexa.UI;

/// <summary>Shows cameras the <see cref="SkaldWorldText"/> beside it, and holds its place among the other renderers.</summary>
public sealed class SkaldRenderer : Renderer
{
    internal override void Draw(DrawList list, Vector3 forward)
    {
        // Below a canvas the text is drawn like any other graphic.
        if (GetComponent<SkaldWorldText>() is not { IsActiveAndEnabled: true, Canvas: null } text)
            return;
        text.Rebuild();
        text.Draw(list);
    }
}
