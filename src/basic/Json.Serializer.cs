/*
 * Turns a tree of nodes and plain values into JSON text by recursion. Each call of Serialize makes
 * its own instance, whose builder and depth the whole walk shares. SerializeValue picks the form
 * by runtime type and passes nodes to the object or array writer, which call it again for their
 * children. Strings and names go through one escaping routine, and fractional numbers through one
 * that checks its result by parsing it.
 */
using System.Buffers;
using System.Globalization;
using System.Numerics;
using System.Text;

namespace Brenn.Basic;

public partial class Json
{
    /// <summary>Writes compact JSON in plain ASCII.</summary>
    public sealed class Serializer
    {
        /// <summary>
        /// The range runs from space to 0x7e, 95 characters, less the quote and the backslash.
        /// Whatever is not in this set must be escaped.
        /// </summary>
        private static readonly SearchValues<char> unescaped = SearchValues.Create(
            Enumerable.Range(' ', 0x7f - ' ').Select(code => (char)code).Where(c => c is not ('"' or '\\')).ToArray());

        private readonly StringBuilder builder = new();
        private int depth;

        private Serializer() { }

        /// <summary>The text of a node or of a plain value. Nodes must not contain themselves.</summary>
        public static string Serialize(object? obj)
        {
            var serializer = new Serializer();
            serializer.SerializeValue(obj);
            return serializer.builder.ToString();
        }

        private void SerializeValue(object? value)
        {
            switch (value)
            {
                case null: builder.Append("null"); break;
                case string text: SerializeString(text); break;
                case bool truth: builder.Append(truth ? "true" : "false"); break;
                case Json node: SerializeNode(node); break;
                case int number: builder.Append(number); break;
                case long number: builder.Append(number); break;
                case byte or sbyte or short or ushort or uint or ulong: builder.Append(value); break;
                case float number: SerializeReal(number, "G7", "G9"); break;
                case double number: SerializeReal(number, "G15", "G17"); break;
                case decimal number: SerializeReal((double)number, "G15", "G17"); break;
                // Types without a case above, such as char or an enum, end up as quoted text.
                default: SerializeString(TextForm.Of(value)); break;
            }
        }

        private void SerializeNode(Json node)
        {
            // The outermost node counts as 1, so 512 nested nodes pass and the next one throws.
            // Each normal return lowers the count again, so siblings don't add up.
            if (++depth > Nesting.Limit)
            {
                throw new JsonException($"[Json Serialize] nested deeper than {Nesting.Limit} levels");
            }
            if (node.isSeq)
            {
                SerializeArray(node);
            }
            else
            {
                SerializeObject(node);
            }
            depth--;
        }

        private void SerializeObject(Json node)
        {
            // The opening brace serves as the first separator, and a comma takes its place after
            // the first member.
            char separator = '{';
            foreach ((string name, object? value) in node.Data)
            {
                builder.Append(separator);
                separator = ',';
                SerializeString(name);
                builder.Append(':');
                SerializeValue(value);
            }
            // Without members the loop never wrote the opening brace, so both are written here.
            builder.Append(node.Count == 0 ? "{}" : "}");
        }

        private void SerializeArray(Json node)
        {
            char separator = '[';
            foreach (object? item in node.SeqData)
            {
                builder.Append(separator);
                separator = ',';
                SerializeValue(item);
            }
            builder.Append(node.Count == 0 ? "[]" : "]");
        }

        private void SerializeString(ReadOnlySpan<char> text)
        {
            builder.Append('"');
            while (true)
            {
                // Finds the next character that needs an escape, so that the plain run before it
                // is copied in one piece.
                int plain = text.IndexOfAnyExcept(unescaped);
                if (plain < 0)
                {
                    break;
                }
                builder.Append(text[..plain]);
                char c = text[plain];
                switch (c)
                {
                    case '\b': builder.Append("\\b"); break;
                    case '\t': builder.Append("\\t"); break;
                    case '\n': builder.Append("\\n"); break;
                    case '\f': builder.Append("\\f"); break;
                    case '\r': builder.Append("\\r"); break;
                    case '"': builder.Append("\\\""); break;
                    case '\\': builder.Append("\\\\"); break;
                    default: builder.Append($"\\u{(int)c:x4}"); break;
                }
                text = text[(plain + 1)..];
            }
            builder.Append(text).Append('"');
        }

        /// <summary>In the short form when that reads back as the same number, else in the full one.</summary>
        private void SerializeReal<T>(T value, string shortForm, string fullForm) where T : IFloatingPoint<T>
        {
            // The longest result, a negative double with 17 digits, point and exponent, takes 24
            // characters, so 32 are enough.
            Span<char> text = stackalloc char[32];
            value.TryFormat(text, out int length, shortForm, CultureInfo.InvariantCulture);
            // The double 0.1 + 0.2 shortens to 0.3, which parses as a different number, so
            // 0.30000000000000004 is written instead. A plain 0.1 passes and stays short.
            if (T.Parse(text[..length], CultureInfo.InvariantCulture) != value)
            {
                value.TryFormat(text, out length, fullForm, CultureInfo.InvariantCulture);
            }
            builder.Append(text[..length]);
        }
    }
}
