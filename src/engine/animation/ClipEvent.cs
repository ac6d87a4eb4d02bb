/*
 * Calls a method by name on the scripts of an object when a clip passes a certain time. Read makes
 * an event from its text, AnimationState decides when it is due, and Call goes through the
 * target's components with a delegate that CallFor finds by type. The delegates and the warning
 * flag belong to the event, so all targets it is called for share them.
 */
using System.Reflection;
using System.Text.RegularExpressions;

namespace Vexa;

/// <summary>A call at a time in a clip: of the public method of that name that takes a whole number, on every script component that has it.</summary>
internal sealed partial class ClipEvent(float time, string method, int argument)
{
    private readonly object boxedArgument = argument;
    /// <summary>
    /// Null marks a type already searched without success, so reflection runs once for each type.
    /// </summary>
    private readonly Dictionary<Type, Action<ScriptComponent>?> calls = [];
    private bool hasWarned;

    public float Time { get; } = time;

    /// <summary>"0.5:OnEvent(3)".</summary>
    public static ClipEvent Read(string text) => Form().Match(text) is { Success: true, Groups: var parts }
        ? new(ValueText.Read<float>(parts["time"].Value), parts["method"].Value, ValueText.Read<int>(parts["argument"].Value))
        : throw new FormatException($"\"{text.Trim()}\" is no event; one is written 0.5:OnEvent(3)");

    public void Call(SceneObject target)
    {
        var isHeard = false;
        // Target and count are looked at anew in each round, because the script just called may
        // have destroyed the object or changed its components.
        for (var i = 0; target && i < target.ComponentCount; i++)
        {
            if (target.ComponentAt(i) is not ScriptComponent component || CallFor(component.GetType()) is not { } call)
                continue;
            isHeard = true;
            Guard.Run(component, call, method);
        }
        if (isHeard || hasWarned)
            return;
        hasWarned = true;
        EngineLog.Warning($"No component of \"{target.Name}\" takes a clip's event {method}({boxedArgument}).");
    }

    private Action<ScriptComponent>? CallFor(Type type)
    {
        if (!calls.TryGetValue(type, out var call))
            calls[type] = call = type.GetMethod(method, BindingFlags.Public | BindingFlags.Instance, [typeof(int)]) is { } found ? CallOf(found) : null;
        return call;
    }

    private Action<ScriptComponent> CallOf(MethodInfo found)
    {
        var invoker = MethodInvoker.Create(found);
        return component => invoker.Invoke(component, boxedArgument);
    }

    [GeneratedRegex(@"^\s*(?<time>[\d.]+)\s*:\s*(?<method>\w+)\(\s*(?<argument>-?\d+)\s*\)\s*$")]
    private static partial Regex Form();
}
