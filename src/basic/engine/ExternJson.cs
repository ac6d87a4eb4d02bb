using Brenn.Basic;
using Vexa;

namespace Brenn.Vexa5;

/// <summary>A vector in a JSON node, as three numbers whose names end in _x, _y and _z.</summary>
public static class ExternJson
{
    public static Vector3 ToVector3(this Json d, string propertyName) =>
        new(d.Float(propertyName + "_x"), d.Float(propertyName + "_y"), d.Float(propertyName + "_z"));

    public static void FromVector3(this Json d, string propertyName, Vector3 v)
    {
        d.Add(propertyName + "_x", v.x);
        d.Add(propertyName + "_y", v.y);
        d.Add(propertyName + "_z", v.z);
    }
}
