/*
 * Checks how scripts reach C# members: overloads, defaults, extension methods, events, callbacks
 * and coroutines used as enumerators. The expected texts come from the sample types in the Zoo
 * namespace, whose methods answer with the name of the overload or with their arguments. Most
 * tests use the fixture's environment; one builds its own to narrow the callback types.
 */
using LuaBinding;
using Xunit;
using Zoo;

namespace Tests;

public class MemberTests : LuaFixture
{
    /// <summary>
    /// The overload follows the Lua value: 1 &lt;&lt; 40 does not fit an int and picks long, while
    /// 2.0 stays a float though it is whole. A nil argument takes the parameter's default, trailing
    /// nils still count as params, and out parameters follow the return value as further results.
    /// </summary>
    [Theory]
    [InlineData("a:Over(1)", "int")]
    [InlineData("a:Over(1 << 40)", "long")]
    [InlineData("a:Over(1.5)", "float")]
    [InlineData("a:Over(2.0)", "float")]
    [InlineData("a:Over('1')", "string")]
    [InlineData("a:Over(a)", "animal")]
    [InlineData("a:Over(Zoo.Thing())", "thing")]
    [InlineData("a:Over(1, 2)", "two")]
    [InlineData("a:Over(function() end)", "action")]
    [InlineData("math.type(Zoo.Animal.Clamp(5, 1, 3))", "integer")]
    [InlineData("Zoo.Animal.Clamp(5, 1, 2.5)", 2.5)]
    [InlineData("a:Defaults(1)", "1 5 x Wild")]
    [InlineData("a:Defaults(1, nil, 'y', 0)", "1 5 y Calm")]
    [InlineData("Zoo.Animal.Join('-', 'a', nil, 2, nil)", "a-null-2-null")]
    [InlineData("Zoo.Animal.Join('-')", "")]
    [InlineData("table.concat({ tostring(a:Split('k=v')), select(2, a:Split('k=v')) }, ' ')", "true k v")]
    [InlineData("a:Describe()", "animal Kim")]
    [InlineData("a:Greet('Bo')", "Kim greets Bo")]
    [InlineData("Zoo.AnimalExtensions.Greet(a, 'Bo')", "Kim greets Bo")]
    [InlineData("Zoo.Animal.Legs + Zoo.Animal.Count", 7L)]
    [InlineData("Zoo.Animal.Tag.Text", "tag")]
    [InlineData("Globe.Turns", 1L)]
    [InlineData("a.Generic", null)]
    [InlineData("a:GetType().Assembly", null)]
    [InlineData("Zoo.Point(1, 2):GetType() == Zoo.Point", true)]
    public void Calls_find_their_member(string expression, object? expected) =>
        Assert.Equal(expected, Run($"local a = ... return {expression}", new Animal("Kim")));

    [Fact]
    public void An_object_of_a_hidden_type_shows_what_it_inherits() =>
        Assert.Equal("animal Eve nil", Run("local a = ... return a:Describe() .. ' ' .. tostring(a.Own)", new Stranger { Name = "Eve" }));

    [Fact]
    public void Callbacks_are_assigned_added_and_removed()
    {
        // Feed(1) reaches both functions, Feed(2) only second, and Feed(3) none because the field
        // is nil. For the event, second is added and removed again, so '!' reaches only first; the
        // assignment then replaces first, so '?' reaches only second.
        var animal = new Animal();
        Run("""
            animal, heard = ..., {}
            function first(n) heard[#heard + 1] = 'first' .. n end
            function second(n) heard[#heard + 1] = 'second' .. n end
            animal.OnFeed = first
            animal:add_OnFeed(second)
            animal:Feed(1)
            animal:remove_OnFeed(first)
            animal:Feed(2)
            animal.OnFeed = nil
            animal:Feed(3)
            animal:add_OnCall(first)
            animal:add_OnCall(second)
            animal:remove_OnCall(second)
            animal:Call('!')
            animal.OnCall = second
            animal:Call('?')
            """, animal);
        Assert.Equal("first1 second1 second2 first! second?", Run("return table.concat(heard, ' ')"));
        // Runner.Same compares references, so one Lua function must become the very same delegate
        // each time. Removing a callback by passing its function depends on this.
        Assert.Equal(true, Run("return Zoo.Runner.Same(first, first) and not Zoo.Runner.Same(first, second)"));
    }

    [Fact]
    public void A_handle_and_an_argument_give_the_same_callback()
    {
        var animal = new Animal();
        Run("animal = ... function heard() count = (count or 0) + 1 end", animal);
        // The handle is disposed right after the subscription, yet the delegate made from it must
        // go on working.
        using (var heard = Lua.Globals.Get<LuaFunction>("heard")!)
            animal.OnFeed += heard.As<Action<int>>();
        animal.Feed(1);
        // The delegate made here from the plain argument must equal the one made through the
        // handle, or the removal would miss and count would reach 2.
        Run("animal:remove_OnFeed(heard) animal:Feed(2)");
        Assert.Equal(1L, Run("return count"));
        Assert.Null(animal.OnFeed);
    }

    [Fact]
    public void Only_listed_shapes_become_callbacks()
    {
        // Apply needs a Func<int, int>, which the listed open type covers. Same needs an Action,
        // which is not listed, so that call fails.
        using var lua = new LuaEnv(new LuaExports(typeof(Runner)) { Callbacks = [typeof(Func<,>)] });
        Assert.Equal([3L], lua.Run("return Zoo.Runner.Apply(function(n) return n + 1 end, 2)"));
        Assert.Throws<LuaException>(() => lua.Run("return Zoo.Runner.Same(print, print)"));
    }

    [Fact]
    public void A_function_serves_as_a_routine()
    {
        // Each MoveNext resumes the function up to its next yield, whose value becomes Current; a
        // bare yield gives null.
        var waits = (List<object?>)Run("""
            return Zoo.Runner.Waits(function()
              coroutine.yield()
              coroutine.yield(2)
              coroutine.yield(Globe)
              coroutine.yield('end')
            end)
            """)!;
        Assert.Equal([null, 2L, "end"], [waits[0], waits[1], waits[3]]);
        // The error comes after the first yield, so it has to travel out through a later MoveNext.
        // Level 0 keeps the position out of the message.
        var error = Assert.Throws<LuaException>(() => Run("return Zoo.Runner.Waits(function() coroutine.yield() error('late', 0) end)"));
        Assert.Equal("late", error.Message);
    }
}
