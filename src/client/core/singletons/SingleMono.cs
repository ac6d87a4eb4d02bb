using Vexa;
using XKit;

namespace Orlith;

/// <summary>One scene component, made when it is asked for and anew after a scene load has taken it away.</summary>
public class SingleMono<T> : ScriptComponent where T : SingleMono<T>
{
    protected static T? mInstance;

    public static T Instance => IsHasInstance() ? mInstance! : CreateInstance();

    public static T CreateInstance() => CreateInstance("Managers");

    public static T CreateInstance(string parentName)
    {
        if (IsHasInstance())
        {
            LogMgr.LogWarning("对象被重复调用: ", typeof(T));
            return mInstance!;
        }
        var parent = SceneObject.Find(parentName) ?? new SceneObject(parentName);
        var holder = new SceneObject(typeof(T).FullName!);
        holder.Transform.SetParent(parent.Transform, false);
        return mInstance = holder.AddComponent<T>();
    }

    public static bool IsHasInstance() => mInstance;
}
