/*
 * Runs short Lua scripts against bound .NET objects and checks what comes back. Each theory row
 * passes its script to Run with a fresh Animal, which the script reads as `...`. The first
 * returned Lua value is compared with a .NET value or a LuaException is expected.
 */
using LuaBinding;
using Xunit;
using Zoo;

namespace Tests;

public class ValueTests : LuaFixture
{
    /// <summary>
    /// Lua integers return as long and floats as double, so the expected type counts as well as the
    /// number. A float with a whole value fits an integer member: 10 / 2 is stored in Age as
    /// integer 5. Lists keep zero-based indexes: entries 10 and 7 sum to (0 + 10) + (100 + 7) =
    /// 117.
    /// </summary>
    [Theory]
    [InlineData("return 5, math.type(5)", 5L)]
    [InlineData("return 10 / 4", 2.5)]
    [InlineData("return 'Größe 中文'", "Größe 中文")]
    [InlineData("return nil", null)]
    [InlineData("return (...):Same(1 << 62)", 1L << 62)]
    [InlineData("local a = ... a.Id = -2 return a.Id", -2L)]
    [InlineData("local a = ... a.Age = 10 / 2 return math.type(a.Age) .. a.Age", "integer5")]
    [InlineData("local a = ... a.Mood = Zoo.Mood.Wild return a.Mood", 7L)]
    [InlineData("local a = ... a.Data = 'a\\0\\xff' return #a.Data", 3L)]
    [InlineData("local a = ... a.Name = 12 return a.Name", "12")]
    [InlineData("local a = ... a.Friend = a return a.Friend == a and ({ [a] = 1 })[a.Friend]", 1L)]
    [InlineData("local a = ... return a.Nothing == nil and Zoo.Animal.Nothing == nil and a.Numbers.Nothing == nil", true)]
    [InlineData("local a = ... return a.Numbers[0] + #a.Numbers + #a.Stock", 13L)]
    [InlineData("local a, s = ..., 0 a.Numbers[1] = 7 for i, n in pairs(a.Numbers) do s = s + i * 100 + n end return s", 117L)]
    [InlineData("local a, s = ..., '' a.Stock.corn = 2 for k, n in pairs(a.Stock) do s = s .. k .. n end return s", "hay5corn2")]
    [InlineData("local a = ... return a:Sum({ 1, 2, 3 }) + a:Total({ x = 4, y = 5 })", 15L)]
    [InlineData("local a = ... return a:Kind(Zoo.Animal) == Zoo.Animal", true)]
    [InlineData("local l = Zoo.Numbers() l:Add(4) return l[0]", 4L)]
    public void Values_cross_the_border(string script, object? expected) => Assert.Equal(expected, Run(script, new Animal()));

    /// <summary>
    /// Reading Place hands the script a copy, so setting x to 9 on it leaves the stored 1. To
    /// change a member, a script must assign a whole vector.
    /// </summary>
    [Theory]
    [InlineData("local p = Zoo.Point(3, 4) p.x = 6 return tostring(p + Zoo.Point(1, 1) * 2)", "(8, 6)")]
    [InlineData("return tostring(-(2 * Zoo.Point(1, 2)))", "(-2, -4)")]
    [InlineData("return Zoo.Point(3, 4).length", 5.0)]
    [InlineData("local p = Zoo.Point(3, 4) p:Scale(2) return p == Zoo.Point(6, 8) and p ~= Zoo.Point()", true)]
    [InlineData("local a = ... a.Place = Zoo.Point(1, 2) a.Place.x = 9 return a.Place.x", 1.0)]
    [InlineData("local a = ... a.Place = Zoo.Solid(5, 6, 7) return a.Place.y", 6.0)]
    public void Vectors_are_copies_with_their_operators(string script, object expected) => Assert.Equal(expected, Run(script, new Animal()));

    /// <summary>
    /// Numbers has two elements, so index 2 is already past its end.
    /// </summary>
    [Theory]
    [InlineData("(...).Age = 1.5")]
    [InlineData("(...).Age = 1 << 40")]
    [InlineData("(...).Age = 'x'")]
    [InlineData("(...).Place = nil")]
    [InlineData("(...).Friend = Zoo.Thing()")]
    [InlineData("(...).Nothing = 1")]
    [InlineData("Zoo.Animal.Nothing = 1")]
    [InlineData("(...).Secret = 1")]
    [InlineData("return (...).Numbers[2]")]
    public void What_does_not_fit_is_an_error(string script) => Assert.Throws<LuaException>(() => Run(script, new Animal()));

    [Fact]
    public void A_destroyed_object_stays_a_value_until_it_is_used()
    {
        // The script stores the object in the global a, which the later Run calls read without
        // being passed it.
        var animal = new Animal("Kim");
        Run("a = ... a:Destroy()", animal);
        Assert.Same(animal, Run("return a ~= nil and Zoo.Animal('x'):Same(a)"));
        Assert.Equal("the thing is gone", Assert.Throws<LuaException>(() => Run("return a.Age")).Message);
    }
}
