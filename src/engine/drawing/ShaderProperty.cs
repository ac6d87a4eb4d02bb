using System.Globalization;
using System.Text.RegularExpressions;

namespace Vexa;

/// <summary>A uniform as a shader declares it.</summary>
internal readonly partial struct ShaderProperty
{
    public ShaderProperty(string type, string defaultValue)
    {
        Components = type switch { "float" => 1, "vec2" => 2, "vec3" => 3, "vec4" => 4, _ => 0 };
        var numbers = Number().Matches(defaultValue).Select(m => float.Parse(m.Value, CultureInfo.InvariantCulture)).ToArray();
        Default = numbers.Length switch
        {
            0 => default,
            1 => new(numbers[0], numbers[0], numbers[0], numbers[0]),
            _ => new(numbers[0], numbers[1], numbers.ElementAtOrDefault(2), numbers.ElementAtOrDefault(3)),
        };
    }

    /// <summary>Numbers in the value; 0 for a texture.</summary>
    public int Components { get; }

    public Vector4 Default { get; }

    // Not the digit of "vec4(".
    [GeneratedRegex(@"(?<![\w.])-?(\d+\.?\d*|\.\d+)")]
    private static partial Regex Number();
}
