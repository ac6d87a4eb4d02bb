using Vexa;

namespace Tests;

/// <summary>A canvas on the headless screen, and short ways to put things on it.</summary>
public abstract class CanvasWorld : TestWorld
{
    protected Canvas Canvas { get; init; }

    protected CanvasWorld() => Canvas = new SceneObject("Canvas").AddComponent<Canvas>();

    protected T Add<T>(string name, Vector2 place, Vector2 size, Transform? parent = null) where T : Component
    {
        var rect = new SceneObject(name).AddComponent<RectTransform>();
        rect.SetParent(parent ?? Canvas.Transform, false);
        rect.AnchoredPosition = place;
        rect.SizeDelta = size;
        return rect.SceneObject.AddComponent<T>();
    }

    protected T Add<T>(string name, Vector2 size) where T : Component => Add<T>(name, default, size);
}
