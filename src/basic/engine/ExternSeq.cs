using Brenn.Basic;
using Vexa;

namespace Brenn.Vexa5;

/// <summary>Lists of texts used as sets, and lists of numbers read as vectors and colours.</summary>
public static class ExternSeq
{
    /// <summary>Adds the text unless the list has it.</summary>
    public static void Append(this List<string> list, string str)
    {
        if (!list.Contains(str))
            list.Add(str);
    }

    /// <summary>Puts a text in the place of the first that equals <paramref name="objfrom"/>.</summary>
    public static void Replace(this List<string> list, string objfrom, string objto)
    {
        var index = list.IndexOf(objfrom);
        if (index >= 0)
            list[index] = objto;
    }

    /// <summary>Joins the texts that are there; null for no list.</summary>
    public static string? Combine(this List<string>? list, string split) =>
        list == null ? null : string.Join(split, list.Where(text => text.Exist()));

    public static Vector3 ToVector3(this Seq<float> seq) =>
        new(seq.GetIfExist(0, 0), seq.GetIfExist(1, 0), seq.GetIfExist(2, 0));

    /// <summary>Channels from 0 to 255; missing ones are full.</summary>
    public static Color ToColor(this Seq<float> seq) =>
        new(seq.GetIfExist(0, 255) / 255, seq.GetIfExist(1, 255) / 255, seq.GetIfExist(2, 255) / 255, seq.GetIfExist(3, 255) / 255);

    /// <summary>As with numbers; a text that is none counts as 0.</summary>
    public static Color ToColor(this Seq<string> seq) => seq.Map(text => text.TryConvertToFloat(0)).ToColor();
}
