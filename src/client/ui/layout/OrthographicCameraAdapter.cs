using Vexa;

namespace XKit;

/// <summary>Keeps a camera without perspective at a hundred pixels to a unit of the world.</summary>
public class OrthographicCameraAdapter : ScreenAdapter
{
    private const float PixelsPerUnit = 100;

    public void DoAdapt() => GetComponent<Camera>()?.OrthographicSize = Screen.Height / (2 * PixelsPerUnit);

    protected override void Adapt() => DoAdapt();
}
