/*
 * Turns a Json tree or a single plain value into compact JSON text. Write resets the counters and
 * hands the value to SerializeValue, which picks a writer by runtime type; nodes recurse through
 * SerializeNode back into SerializeValue. The pieces end up in Append, which collects them in one
 * rented buffer that Write turns into a string and gives back. Buffer and counters belong to the
 * instance, so it can't serve two texts at once.
 */
using System.Buffers;
using System.Globalization;
using System.Numerics;

namespace Brenn.Basic;

public partial class Json
{
    /// <summary>Writes compact JSON in plain ASCII.</summary>
    public sealed class Serializer
    {
        /// <summary>
        /// Printable ASCII from space to '~', without the quote and the backslash; DEL and
        /// everything beyond it need an escape.
        /// </summary>
        private static readonly SearchValues<char> unescaped = SearchValues.Create(
            Enumerable.Range(' ', 0x7f - ' ').Select(code => (char)code).Where(c => c is not ('"' or '\\')).ToArray());

        // From the pool, which matters for texts of megabytes.
        private char[] builder = [];
        /// <summary>
        /// How many characters of the buffer are filled; what lies behind them has no meaning.
        /// </summary>
        private int length;
        private int depth;

        /// <summary>A shared writer, for one text at a time.</summary>
        public static Serializer PublicInstance => field ??= new Serializer();

        /// <inheritdoc cref="Write"/>
        public static string Serialize(object? obj) => new Serializer().Write(obj);

        /// <summary>The text of a node or of a plain value. Nodes must not contain themselves.</summary>
        public string Write(object? obj)
        {
            (length, depth) = (0, 0);
            SerializeValue(obj);
            // The string copies the characters, so it must be made before the array goes back.
            // From then on the pool may lend the array to others, hence the reference is dropped
            // too.
            var text = new string(builder, 0, length);
            ArrayPool<char>.Shared.Return(builder);
            builder = [];
            return text;
        }

        private void Append(ReadOnlySpan<char> text)
        {
            if (text.Length > builder.Length - length)
            {
                // At least doubling keeps the copying cheap for long texts. A first piece of 4
                // characters asks for max(0, 0 + 4 + 256) = 260.
                var larger = ArrayPool<char>.Shared.Rent(System.Math.Max(2 * builder.Length, length + text.Length + 256));
                builder.AsSpan(0, length).CopyTo(larger);
                ArrayPool<char>.Shared.Return(builder);
                builder = larger;
            }
            text.CopyTo(builder.AsSpan(length));
            length += text.Length;
        }

        private void AppendNumber(long number, string? format = null)
        {
            // Room for the longest case, long.MinValue with 19 digits and a sign.
            Span<char> digits = stackalloc char[20];
            number.TryFormat(digits, out var count, format, CultureInfo.InvariantCulture);
            Append(digits[..count]);
        }

        private void SerializeValue(object? value)
        {
            switch (value)
            {
                case null: Append("null"); break;
                case string text: SerializeString(text); break;
                case bool truth: Append(truth ? "true" : "false"); break;
                case Json node: SerializeNode(node); break;
                case int number: AppendNumber(number); break;
                case long number: AppendNumber(number); break;
                // Taken as text because a ulong above long.MaxValue doesn't fit AppendNumber.
                case byte or sbyte or short or ushort or uint or ulong: Append(value.ToString()); break;
                case float number: SerializeReal(number, "G7", "G9"); break;
                case double number: SerializeReal(number, "G15", "G17"); break;
                case decimal number: SerializeReal((double)number, "G15", "G17"); break;
                default: SerializeString(TextForm.Of(value)); break;
            }
        }

        private void SerializeNode(Json node)
        {
            // Also ends the recursion for a node that contains itself. The count stays raised
            // after the exception, until the reset in Write.
            if (++depth > Nesting.Limit)
                throw new JsonException($"[Json Serialize] nested deeper than {Nesting.Limit} levels");
            if (node.isSeq)
                SerializeArray(node);
            else
                SerializeObject(node);
            depth--;
        }

        private void SerializeObject(Json node)
        {
            // The first member brings the brace, later ones a comma. With no members the loop
            // writes neither, so the last line writes both braces.
            var separator = "{";
            foreach ((var name, var value) in node.Data)
            {
                Append(separator);
                separator = ",";
                SerializeString(name);
                Append(":");
                SerializeValue(value);
            }
            Append(node.Count == 0 ? "{}" : "}");
        }

        private void SerializeArray(Json node)
        {
            var separator = "[";
            foreach (var item in node.SeqData)
            {
                Append(separator);
                separator = ",";
                SerializeValue(item);
            }
            Append(node.Count == 0 ? "[]" : "]");
        }

        private void SerializeString(ReadOnlySpan<char> text)
        {
            Append("\"");
            while (true)
            {
                // Copies whole runs between escapes: a"b gives a, then \", then b from the Append
                // after the loop.
                var plain = text.IndexOfAnyExcept(unescaped);
                if (plain < 0)
                    break;
                Append(text[..plain]);
                var c = text[plain];
                switch (c)
                {
                    case '\b': Append("\\b"); break;
                    case '\t': Append("\\t"); break;
                    case '\n': Append("\\n"); break;
                    case '\f': Append("\\f"); break;
                    case '\r': Append("\\r"); break;
                    case '"': Append("\\\""); break;
                    case '\\': Append("\\\\"); break;
                    default:
                        Append("\\u");
                        AppendNumber(c, "x4");
                        break;
                }
                text = text[(plain + 1)..];
            }
            Append(text);
            Append("\"");
        }

        /// <summary>In the short form when that reads back as the same number, else in the full one.</summary>
        private void SerializeReal<T>(T value, string shortForm, string fullForm) where T : IFloatingPoint<T>
        {
            Span<char> text = stackalloc char[32];
            // 0.1 stays 0.1 with G15. The sum 0.1 + 0.2 shortens to 0.3, which reads back as
            // another number, so G17 writes 0.30000000000000004.
            value.TryFormat(text, out var count, shortForm, CultureInfo.InvariantCulture);
            if (T.Parse(text[..count], CultureInfo.InvariantCulture) != value)
                value.TryFormat(text, out count, fullForm, CultureInfo.InvariantCulture);
            Append(text[..count]);
        }
    }
}
