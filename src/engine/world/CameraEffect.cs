namespace Vexa;

/// <summary>Changes the picture of the camera beside it before it is seen.</summary>
public abstract class CameraEffect : ScriptComponent
{
    private RenderTexture? picture;

    /// <summary>Makes another picture from the camera's own.</summary>
    public abstract Texture Change(RenderTexture source);

    /// <summary>What the camera draws into meanwhile.</summary>
    internal RenderTexture Source(int width, int height) => RenderTexture.OfSize(ref picture, width, height);

    public override void OnDisable()
    {
        DestroyImmediate(picture);
        picture = null;
    }
}
