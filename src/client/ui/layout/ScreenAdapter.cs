using Vexa;

/// <summary>Base of the components that fit something to the screen, in their first frame and whenever it has another size.</summary>
public abstract class ScreenAdapter : ScriptComponent
{
    // The size in pixels that was last fitted to.
    private float w_width;
    private float w_height;

    public override void Update()
    {
        if (w_width == Screen.Width && w_height == Screen.Height)
            return;
        (w_width, w_height) = (Screen.Width, Screen.Height);
        Adapt();
    }

    protected abstract void Adapt();
}
