/*
 * Turns an animation curve into text and refills an existing curve from it; both directions depend
 * on one field order, so a change to either needs its match in the other.
 */
using Brenn.Basic;
using Brenn.Basic.Helper;
using Vexa;

namespace Brenn.Vexa5;

/// <summary>Curves to and from text: "time,value,0,inTangent,outTangent" for each key, with "|" between the keys.</summary>
public static class ExternAnimationCurve
{
    public static string Serialize(this AnimationCurve curve)
    {
        var text = SGen.New;
        for (var i = 0; i < curve.Length; i++)
        {
            var key = curve[i];
            if (i > 0)
                text.Append('|');
            text.Append(key.Time).Append(',').Append(key.Value).Append(",0,").Append(key.InTangent).Append(',').Append(key.OutTangent);
        }
        return text.End;
    }

    /// <summary>Replaces the keys of the curve.</summary>
    public static void Deserialize(this AnimationCurve curve, string code)
    {
        var keys = code.Split('|');
        while (curve.Length > 0)
            curve.RemoveKey(0);
        // An empty text splits into one empty item, not into none, so without this return the loop
        // would try to read that item as a key.
        if (code == "")
            return;

        foreach (var key in keys)
        {
            var fields = key.Split(',');
            // Field 2 is skipped because Serialize writes a constant 0 there, which puts the
            // tangents at 3 and 4.
            curve.AddKey(new Keyframe(Number(0), Number(1), Number(3), Number(4)));

            float Number(int field) => fields[field].TryConvertToFloat(0);
        }
    }
}
