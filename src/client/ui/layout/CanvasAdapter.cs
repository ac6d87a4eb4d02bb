using Vexa;
using Vexa.UI;

/// <summary>Keeps the whole design in view: its width on a screen narrower than 9 : 16, its height on any other.</summary>
public class CanvasAdapter : ScreenAdapter
{
    private const float DesignAspect = 9f / 16;

    public void doLayout() => GetComponent<CanvasScaler>()?.MatchWidthOrHeight = (float)Screen.Width / Screen.Height < DesignAspect ? 0 : 1;

    protected override void Adapt() => doLayout();
}
