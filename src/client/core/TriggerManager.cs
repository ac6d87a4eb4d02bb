using Brenn.Basic;

/// <summary>The event bus of the compiled code. Scripts hear of events through their own "call_trigger".</summary>
public static class TriggerManager
{
    public delegate void TriggerCallback(object? argument);

    public static readonly Map<E_TriggerType, Seq<TriggerCallback>> triggerList = [];

    static TriggerManager()
    {
        foreach (var type in Enum.GetValues<E_TriggerType>())
            triggerList[type] = [];
    }

    public static TriggerCallback AddTrigger(E_TriggerType type, TriggerCallback callback)
    {
        triggerList[type].Add(callback);
        return callback;
    }

    public static void RemoveTrigger(E_TriggerType type, TriggerCallback callback) => triggerList[type].RemoveItem(callback);

    /// <summary>
    /// Calls every callback of the type in order. A callback may not add or remove one of the same type: the walk then
    /// fails as soon as it returns.
    /// </summary>
    public static void Trigger(E_TriggerType type, object? argument)
    {
        foreach (var callback in triggerList[type])
            callback(argument);
    }
}
