/*
 * Pins Rand and Rand2 to fixed results for three inputs, a negative one included, so any change to
 * their arithmetic fails.
 */
using Brenn.Basic;
using Xunit;

namespace Tests;

public class RandDeceptionTests
{
    [Theory]
    [InlineData(0, 960, 0)]
    [InlineData(12345, 1925, 19534613)]
    [InlineData(-7, 1125, 938478847)]
    public void The_same_input_gives_the_same_number_for_ever(int x, int rand, int rand2)
    {
        Assert.Equal(rand, RandDeception.Rand(x));
        Assert.Equal(rand2, RandDeception.Rand2(x));
    }
}
