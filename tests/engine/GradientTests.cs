using Vexa;
using Xunit;

namespace Tests;

public class GradientTests
{
    [Theory]
    [InlineData(0, 1, 0, 0.5f)]
    [InlineData(0.4f, 0.5f, 0.5f, 0.5f)]
    [InlineData(0.7f, 0, 1, 0.75f)]
    [InlineData(1, 0, 1, 1)]
    public void Colour_and_opacity_blend_between_keys_of_their_own(float time, float red, float green, float alpha)
    {
        var gradient = new Gradient();
        gradient.SetKeys([new(Color.Green, 0.6f), new(Color.Red, 0.2f)], [new(0.5f, 0.4f), new(1, 1)]);
        var color = gradient.Evaluate(time);
        Assert.Equal(red, color.r, 3);
        Assert.Equal(green, color.g, 3);
        Assert.Equal(alpha, color.a, 3);
    }

    [Theory]
    [InlineData("0:red, 0.5:#00ff00, 1:#0000ff00")]
    [InlineData("red, #00ff00, #0000ff00")]
    public void It_is_written_as_colours_with_or_without_times(string text)
    {
        var gradient = ValueText.Read<Gradient>(text);
        Assert.Equal(new Color(0.5f, 0.5f, 0, 1), gradient.Evaluate(0.25f));
        Assert.Equal(new Color(0, 0.5f, 0.5f, 0.5f), gradient.Evaluate(0.75f));
        Assert.Throws<FormatException>(() => ValueText.Read<Gradient>(text + ", 1:"));
    }

    [Fact]
    public void Without_keys_it_is_opaque_white()
    {
        var gradient = new Gradient();
        gradient.SetKeys([], []);
        Assert.Equal(Color.White, gradient.Evaluate(0.5f));
    }
}
