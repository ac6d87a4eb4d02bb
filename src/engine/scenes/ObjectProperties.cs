namespace Vexa;

/// <summary>
/// What a scene file can say of an object itself:
/// <code>
/// active: false        layer: UI
/// at: x, y[, z]        place: from the anchor for rectangles, else from the parent
/// turn: z  or  x, y, z    degrees
/// scale: s  or  x, y, z
/// size: w, h           pivot: x, y
/// anchor: fill | center | top left | bottom stretch | ... , or  x, y  or  x0, y0, x1, y1
/// margin: left, right, top, bottom    distances from the stretched anchors
/// </code>
/// </summary>
internal static class ObjectProperties
{
    public static bool MakesRectangle(string key) => key is "size" or "pivot" or "anchor" or "margin";

    public static bool Apply(SceneObject target, string key, string value)
    {
        var transform = target.Transform;
        var rect = transform as RectTransform;
        switch (key)
        {
            case "active":
                target.SetActive(ValueText.Read<bool>(value));
                return true;
            case "layer":
                target.Layer = int.TryParse(value, out var number) ? number : Layers.NumberOf(value);
                return true;
            case "at":
                var place = ValueText.Read<Vector3>(value);
                if (rect is not null)
                    rect.AnchoredPosition = place;
                transform.LocalPosition = rect is null ? place : new(rect.LocalPosition.x, rect.LocalPosition.y, place.z);
                return true;
            case "turn":
                transform.LocalEulerAngles = value.Contains(',') ? ValueText.Read<Vector3>(value) : new(0, 0, ValueText.Read<float>(value));
                return true;
            case "scale":
                transform.LocalScale = value.Contains(',') ? ValueText.Read<Vector3>(value) : Vector3.One * ValueText.Read<float>(value);
                return true;
            case "size":
                rect!.SizeDelta = ValueText.Read<Vector2>(value);
                return true;
            case "pivot":
                rect!.Pivot = ValueText.Read<Vector2>(value);
                return true;
            case "anchor":
                Anchor(rect!, value);
                return true;
            case "margin":
                var m = ValueText.Read<RectOffset>(value);
                var span = rect!.AnchorMax - rect.AnchorMin;
                rect.SizeDelta = new(span.x > 0 ? -m.Horizontal : rect.SizeDelta.x, span.y > 0 ? -m.Vertical : rect.SizeDelta.y);
                rect.AnchoredPosition = new(
                    span.x > 0 ? m.Left * (1 - rect.Pivot.x) - m.Right * rect.Pivot.x : rect.AnchoredPosition.x,
                    span.y > 0 ? m.Bottom * (1 - rect.Pivot.y) - m.Top * rect.Pivot.y : rect.AnchoredPosition.y);
                return true;
            default:
                return false;
        }
    }

    private static void Anchor(RectTransform rect, string value)
    {
        if (char.IsDigit(value[0]))
        {
            var numbers = value.Split(',').Select(ValueText.Read<float>).ToArray();
            rect.AnchorMin = new(numbers[0], numbers[1]);
            rect.AnchorMax = numbers.Length > 2 ? new(numbers[2], numbers[3]) : rect.AnchorMin;
            return;
        }
        var min = new Vector2(0.5f, 0.5f);
        var max = min;
        var vertical = false;
        foreach (var word in value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            switch (word)
            {
                case "fill":
                    (min, max) = (Vector2.Zero, Vector2.One);
                    break;
                case "center":
                    break;
                case "left":
                    min.x = max.x = 0;
                    break;
                case "right":
                    min.x = max.x = 1;
                    break;
                case "top":
                    min.y = max.y = 1;
                    vertical = true;
                    break;
                case "bottom":
                    min.y = max.y = 0;
                    vertical = true;
                    break;
                case "stretch":
                    // "top stretch" runs along the top edge, "left stretch" along the left one.
                    if (vertical)
                        (min.x, max.x) = (0, 1);
                    else
                        (min.y, max.y) = (0, 1);
                    break;
                default:
                    throw new FormatException($"\"{word}\" is no anchor");
            }
        }
        (rect.AnchorMin, rect.AnchorMax) = (min, max);
        rect.SizeDelta = new(min.x < max.x ? 0 : rect.SizeDelta.x, min.y < max.y ? 0 : rect.SizeDelta.y);
    }
}
