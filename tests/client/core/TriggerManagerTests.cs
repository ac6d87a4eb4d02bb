/*
 * Pins how TriggerManager treats its registrations when callbacks are added twice, removed or
 * changed during a call. The registry is static, so each test leaves no callback behind.
 */
using Xunit;

namespace Tests;

public class TriggerManagerTests
{
    private const E_TriggerType Type = E_TriggerType.on_view_replace_begin;
    private int calls;

    private void Count(object? argument) => calls += (int)argument!;

    private void RemoveItself(object? argument) => TriggerManager.RemoveTrigger(Type, RemoveItself);

    [Fact]
    public void An_equal_callback_removes_one_registration()
    {
        TriggerManager.AddTrigger(Type, Count);
        TriggerManager.AddTrigger(Type, Count);
        TriggerManager.Trigger(Type, 1);
        TriggerManager.RemoveTrigger(Type, Count);
        TriggerManager.Trigger(Type, 10);
        TriggerManager.RemoveTrigger(Type, Count);
        TriggerManager.Trigger(Type, 100);
        // Two registrations give 1 + 1, the remaining one adds 10 and the last trigger reaches
        // nobody: 12.
        Assert.Equal(12, calls);
    }

    [Fact]
    public void A_change_of_the_same_type_ends_the_trigger()
    {
        TriggerManager.AddTrigger(Type, RemoveItself);
        // The removal itself succeeds, so the second trigger finds no callback and stays quiet,
        // whereas a type without any entry throws.
        Assert.Throws<InvalidOperationException>(() => TriggerManager.Trigger(Type, null));
        TriggerManager.Trigger(Type, null);
        Assert.Throws<KeyNotFoundException>(() => TriggerManager.Trigger((E_TriggerType)11, null));
    }
}
