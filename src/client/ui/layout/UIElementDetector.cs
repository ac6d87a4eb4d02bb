using Vexa;

namespace Brenn.Vexa5.UI;

/// <summary>Says what kind of node an element is. To this client every one is a container.</summary>
public static class UIElementDetector
{
    public enum NodeType
    {
        nil = 0,
        c = 1,
        a = 2,
        i = 3,
        e = 4,
        tex = 5,
        btn = 6,
        input = 7,
        list = 8,
        grid = 9,
        wirec = 10,
    }

    public static NodeType GetTypeOf(Transform transform) => GetTypeOf(transform, out _);

    public static NodeType GetTypeOf(Transform transform, out Component? component)
    {
        component = null;
        return NodeType.c;
    }
}
