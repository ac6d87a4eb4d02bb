using System.Text.RegularExpressions;
using Vexa;
using Vexa.UI;
using XKit;

namespace App;

/// <summary>Finds what a rehearsal speaks of: a text, the id of one, or an active object by its name or path.</summary>
internal static partial class Landmark
{
    /// <summary>Null while there is none. Of several texts or objects on the canvas it is the front-most.</summary>
    public static Transform? Find(string name)
    {
        var all = Scenes.AllRoots.SelectMany(static root => root.GetComponentsInChildren<Transform>()).ToArray();
        var texts = all.Select(static place => place.GetComponent<Text>()).OfType<Text>().Where(static text => text.IsActiveAndEnabled).ToArray();
        // Before the first text is shown there are no tables to ask.
        if (texts.Length > 0 && name.Length == 7 && uint.TryParse(name, out var id))
        {
            // Anything may stand for its placeholders.
            var words = string.Join(".*", Placeholder().Split(XT.GetStrExtracter(id)).Select(Regex.Escape));
            return texts.LastOrDefault(text => Regex.IsMatch(text.Content, $"^{words}$", RegexOptions.Singleline))?.Transform;
        }
        return texts.LastOrDefault(text => text.Content == name)?.Transform
            ?? all.LastOrDefault(place => HasPath(place, name))
            ?? texts.LastOrDefault(text => text.Content.Contains(name))?.Transform;
    }

    /// <summary>Its middle, in screen pixels.</summary>
    public static Vector2 PlaceOf(Transform target)
    {
        var middle = target is RectTransform rect ? rect.TransformPoint(rect.Rect.Center) : target.Position;
        return target.GetComponentInParent<Canvas>() ? middle : DefaultSceneObjectInfo.MainCam.WorldToScreenPoint(middle);
    }

    private static bool HasPath(Transform? place, string path)
    {
        foreach (var name in path.Split('/').Reverse())
        {
            if (place?.Name != name)
                return false;
            place = place.Parent;
        }
        return true;
    }

    [GeneratedRegex(@"\{\d\}|##\d##")]
    private static partial Regex Placeholder();
}
