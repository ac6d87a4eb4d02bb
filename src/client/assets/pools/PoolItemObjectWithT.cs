using Vexa;

namespace XKit;

/// <summary>An instance from a <see cref="PoolMgrWithT{T}"/> with its component.</summary>
public class PoolItemObjectWithT<T>(string poolItemName, SceneObject gameObject, T val) where T : Component
{
    public string poolItemName = poolItemName;
    public bool isPooled;
    public Transform transform = gameObject.Transform;
    public SceneObject gameObject = gameObject;
    public T val = val;
}
