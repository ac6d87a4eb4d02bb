using Vexa;

namespace XKit;

/// <summary>A group of pools of scene objects, one for each template path.</summary>
public class PoolMgr
{
    public bool isValid = true;
    public SceneObject containerObject;

    public PoolMgr(string name, bool inDontDestroy)
    {
        containerObject = new SceneObject("[PoolMgr]" + name);
        if (inDontDestroy)
            SceneObject.KeepAcrossLoads(containerObject);
    }

    /// <summary>Drops the pool of a template.</summary>
    public void ClearChilds(string name)
    {
    }

    /// <summary>Ends the group with everything in it.</summary>
    public void ClearContainer()
    {
        if (!isValid)
            return;
        isValid = false;
        EngineObject.Destroy(containerObject);
    }
}
