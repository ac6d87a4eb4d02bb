/*
 * Binds the tracks of a clip to the objects below a root and sets their values for a given time.
 * The constructor resolves each track's path and property once, through SetterOf, into a curve and
 * a delegate; Show then only evaluates curves and calls delegates. AnimationState builds a pose
 * when it first shows its clip and keeps it, so objects added or renamed afterwards are not looked
 * up again.
 */
using System.Linq.Expressions;
using Vexa.UI;

namespace Vexa;

/// <summary>A clip together with the objects whose values it sets.</summary>
internal sealed class ClipPose
{
    /// <summary>Sets one value for as long as what holds it exists.</summary>
    private readonly record struct Setter(EngineObject Holder, Action<float> Set);

    private readonly List<(AnimationCurve Curve, Setter Setter)> values = [];

    public ClipPose(AnimationClip clip, SceneObject root)
    {
        foreach (var (path, property, curve) in clip.Tracks)
        {
            // An empty path means the root itself. A track without a target or setter costs a
            // warning and is left out, while the others still play.
            var target = path.Length == 0 ? root : root.Transform.Find(path)?.SceneObject;
            if (target is not null && SetterOf(target, property) is { } setter)
                values.Add((curve, setter));
            else
                EngineLog.Warning($"The clip \"{clip.Name}\" finds no \"{path} {property}\" below \"{root.Name}\".");
        }
    }

    /// <summary>Sets everything to how it is at a time.</summary>
    public void Show(float time)
    {
        foreach (var (curve, setter) in values)
        {
            // The holder may have been destroyed since the pose was built, even by a setter or
            // script earlier in the same frame.
            if (setter.Holder)
                setter.Set(curve.Evaluate(time));
        }
    }

    /// <summary>What sets one value of an object; null when it has none of that name.</summary>
    private static Setter? SetterOf(SceneObject target, string property)
    {
        var dot = property.IndexOf('.');
        // The last letter gives the axis: "at.y" has its dot at 2 and axis 1, while plain "scale"
        // has no dot and axis -1.
        var axis = dot < 0 ? -1 : "xyz".IndexOf(property[^1]);
        var place = target.Transform;
        var rect = place as RectTransform;
        switch (dot < 0 ? property : property[..dot])
        {
            // In a RectTransform x and y move the anchored position; "at.z" fails this condition
            // and goes on to the local position below.
            case "at" when axis is 0 or 1 && rect is not null:
                return new(rect, value => rect.AnchoredPosition = With(rect.AnchoredPosition, axis, value));
            case "at" when axis >= 0:
                return new(place, value => place.LocalPosition = With(place.LocalPosition, axis, value));
            case "turn":
                // Without an axis it turns about z, so "turn" and "turn.z" are the same.
                return new(place, value => place.LocalEulerAngles = With(place.LocalEulerAngles, axis < 0 ? 2 : axis, value));
            case "scale" when axis < 0:
                return new(place, value => place.LocalScale = new(value, value, value));
            case "scale":
                return new(place, value => place.LocalScale = With(place.LocalScale, axis, value));
            case "size" when axis is 0 or 1 && rect is not null:
                return new(rect, value => rect.SizeDelta = With(rect.SizeDelta, axis, value));
            // A CanvasGroup comes before the object's own colour; only without one does alpha go
            // to channel 3 of a graphic or sprite.
            case "alpha" when target.GetComponent<CanvasGroup>() is { } group:
                return new(group, value => group.Alpha = value);
            case "alpha":
                return ColorSetter(target, 3);
            case "color" when dot > 0:
                return ColorSetter(target, "rgba".IndexOf(property[^1]));
            case "active":
                // Curves give numbers in between, so a value of 0.4 switches the object off and
                // 0.5 switches it on.
                return new(target, value => target.SetActive(value >= 0.5f));
            default:
                // What is left names a component and its field: "Door.width" looks for the field
                // width on the component Door.
                return dot < 0 ? null : FieldSetter(target.GetComponent(property[..dot]), property[(dot + 1)..]);
        }
    }

    /// <summary>Only public fields: a private setting has a property that marks what depends on it.</summary>
    private static Setter? FieldSetter(Component? component, string name)
    {
        if (component?.GetType().GetField(name) is not { IsStatic: false, IsInitOnly: false } field || field.FieldType != typeof(float))
            return null;
        // Compiled into a plain assignment, since setting the field by reflection would box the
        // number each time the pose is shown.
        var value = Expression.Parameter(typeof(float));
        var assign = Expression.Assign(Expression.Field(Expression.Constant(component), field), value);
        return new(component, Expression.Lambda<Action<float>>(assign, value).Compile());
    }

    private static Setter? ColorSetter(SceneObject target, int channel)
    {
        if (target.GetComponent<Graphic>() is { } graphic)
            return new(graphic, value => graphic.Color = With(graphic.Color, channel, value));
        if (target.GetComponent<SpriteRenderer>() is { } renderer)
            return new(renderer, value => renderer.Color = With(renderer.Color, channel, value));
        return null;
    }

    /// <summary>
    /// Setters read the whole value, replace one part and write it back, so tracks for x and y of
    /// the same object don't disturb each other.
    /// </summary>
    private static Vector2 With(Vector2 vector, int axis, float value)
    {
        vector[axis] = value;
        return vector;
    }

    private static Vector3 With(Vector3 vector, int axis, float value) => axis switch
    {
        0 => vector with { x = value },
        1 => vector with { y = value },
        _ => vector with { z = value },
    };

    private static Color With(Color color, int channel, float value) => channel switch
    {
        0 => color with { r = value },
        1 => color with { g = value },
        2 => color with { b = value },
        _ => color with { a = value },
    };
}
