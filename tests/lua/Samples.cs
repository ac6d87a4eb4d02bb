/*
 * Supplies the C# types that the test scripts work on, one for each kind of member the binding has
 * to handle. LuaFixture exports them, and most methods return a text that tells which member ran
 * and with what arguments. Tests compare these texts and numbers exactly, so a changed default or
 * initial value breaks them.
 */
using System.Collections;

#pragma warning disable CA1822, CA2211, CS0067

namespace Zoo
{
    /// <summary>
    /// The gap between 0 and 7 shows whether values or mere positions are passed on.
    /// </summary>
    public enum Mood { Calm, Wild = 7 }

    public struct Point(float x, float y)
    {
        public float x = x;
        public float y = y;
        public readonly float length => MathF.Sqrt(x * x + y * y);
        /// <summary>
        /// Changes the instance it is called on. Animal.Place returns a copy, so scaling that
        /// result in C# leaves the animal as it was until the point is assigned back.
        /// </summary>
        public void Scale(float by) { x *= by; y *= by; }
        public static Point operator +(Point a, Point b) => new(a.x + b.x, a.y + b.y);
        public static Point operator -(Point a) => new(-a.x, -a.y);
        public static Point operator *(Point a, float by) => new(a.x * by, a.y * by);
        /// <summary>
        /// Forwards to the other operand order, so both give the same point.
        /// </summary>
        public static Point operator *(float by, Point a) => a * by;
        /// <summary>
        /// Drops z, so a Solid can stand where a Point is expected.
        /// </summary>
        public static implicit operator Point(Solid solid) => new(solid.x, solid.y);
        public override readonly string ToString() => $"({x}, {y})";
    }

    public struct Solid(float x, float y, float z)
    {
        public float x = x, y = y, z = z;
    }

    public class Thing
    {
        public string? Name { get; set; }
        /// <summary>
        /// The fixture's Missing function reports a Thing with this flag set as gone.
        /// </summary>
        public bool Destroyed;
        public string Describe() => $"thing {Name}";
        public void Destroy() => Destroyed = true;
    }

    public class Animal : Thing
    {
        public static int Count = 3;
        public const int Legs = 4;

        public int Age = 1;
        public ulong Id;
        public byte[]? Data;
        public Mood Mood { get; set; }
        public Point Place { get; set; }
        public Animal? Friend { get; set; }
        public List<int> Numbers = [10, 20];
        public Dictionary<string, int> Stock = new() { ["hay"] = 5 };
        /// <summary>
        /// The fixture lists this field under Hidden.
        /// </summary>
        public int Secret = 1;
        /// <summary>
        /// A plain field, so callers may replace, clear or invoke it. OnCall below is an event,
        /// which C# code outside the class can only add to or remove from.
        /// </summary>
        public Action<int>? OnFeed;
        public event Action<string>? OnCall;

        public Animal() { }
        public Animal(string name) => Name = name;

        /// <summary>
        /// Hides the inherited method instead of overriding it, so the declared type decides:
        /// through a Thing reference the same object answers "thing Kim".
        /// </summary>
        public new string Describe() => $"animal {Name}";
        public void Feed(int amount) => OnFeed?.Invoke(amount);
        public void Call(string text) => OnCall?.Invoke(text);
        public void Fail(string text) => throw new InvalidOperationException(text);

        /// <summary>
        /// Each overload returns the name of its parameter type, so a test can see which one was
        /// picked.
        /// </summary>
        public string Over(int a) => "int";
        public string Over(long a) => "long";
        public string Over(float a) => "float";
        public string Over(string a) => "string";
        public string Over(Thing a) => "thing";
        public string Over(Animal a) => "animal";
        public string Over(int a, int b) => "two";
        public string Over(Action a) => "action";
        public static int Clamp(int v, int low, int high) => Math.Clamp(v, low, high);
        public static float Clamp(float v, float low, float high) => Math.Clamp(v, low, high);

        public string Defaults(int a, int b = 5, string text = "x", Mood mood = Mood.Wild) => $"{a} {b} {text} {mood}";
        /// <summary>
        /// string.Join would write null as nothing; spelling it out keeps nulls visible, as in
        /// "a-null-2-null".
        /// </summary>
        public static string Join(string separator, params object?[] parts) => string.Join(separator, parts.Select(part => part ?? "null"));
        /// <summary>
        /// Splits at the first '=' only: "a=b=c" gives "a" and "b=c". Without one it returns false,
        /// with the whole text on the left and an empty right.
        /// </summary>
        public bool Split(string text, out string left, out string right)
        {
            var at = text.IndexOf('=');
            left = at < 0 ? text : text[..at];
            right = at < 0 ? "" : text[(at + 1)..];
            return at >= 0;
        }

        public int Sum(IReadOnlyList<int> numbers) => numbers.Sum();
        public int Total(Dictionary<string, int> stock) => stock.Values.Sum();
        public Type Kind(Type type) => type;
        public object? Same(object? value) => value;
        public T Generic<T>(T value) => value;

        public class Tag { public static string Text = "tag"; }
    }

    /// <summary>Not exported itself: scripts see what it inherits.</summary>
    public sealed class Stranger : Animal { public int Own = 1; }

    public static class AnimalExtensions
    {
        public static string Greet(this Animal animal, string to) => $"{animal.Name} greets {to}";
        /// <summary>
        /// An instance method wins over an extension of the same signature, so Animal.Describe
        /// answers instead.
        /// </summary>
        public static string Describe(this Animal animal) => "never reached";
    }

    public static class Runner
    {
        /// <summary>
        /// Runs the routine to its end before returning, so an exception from MoveNext discards the
        /// values gathered so far.
        /// </summary>
        public static List<object?> Waits(IEnumerator routine)
        {
            var waits = new List<object?>();
            while (routine.MoveNext())
                waits.Add(routine.Current);
            return waits;
        }

        public static int Apply(Func<int, int> change, int value) => change(value);
        /// <summary>
        /// Compares references because == on delegates also holds for two separate objects with the
        /// same target and method.
        /// </summary>
        public static bool Same(Action first, Action second) => ReferenceEquals(first, second);
    }
}

/// <summary>
/// Declared outside any namespace, so scripts reach it as Globe without a prefix.
/// </summary>
public static class Globe { public static int Turns = 1; }
