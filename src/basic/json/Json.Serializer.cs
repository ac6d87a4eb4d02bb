using System.Buffers;
using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Brenn.Basic;

public partial class Json
{
    /// <summary>Writes compact JSON in plain ASCII.</summary>
    public ref struct Serializer
    {
        private static readonly SearchValues<char> unescaped = SearchValues.Create(
            Enumerable.Range(' ', 0x7f - ' ').Select(code => (char)code).Where(c => c is not ('"' or '\\')).ToArray());

        // What interpolated texts are made with: its buffer is pooled, which matters for texts of megabytes.
        private DefaultInterpolatedStringHandler builder = new(0, 0);
        private int depth;

        public Serializer() { }

        /// <summary>The text of a node or of a plain value. Nodes must not contain themselves.</summary>
        public static string Serialize(object? obj)
        {
            var serializer = new Serializer();
            serializer.SerializeValue(obj);
            return serializer.builder.ToStringAndClear();
        }

        private void SerializeValue(object? value)
        {
            switch (value)
            {
                case null: builder.AppendLiteral("null"); break;
                case string text: SerializeString(text); break;
                case bool truth: builder.AppendLiteral(truth ? "true" : "false"); break;
                case Json node: SerializeNode(node); break;
                case int number: builder.AppendFormatted(number); break;
                case long number: builder.AppendFormatted(number); break;
                case byte or sbyte or short or ushort or uint or ulong: builder.AppendFormatted(value); break;
                case float number: SerializeReal(number, "G7", "G9"); break;
                case double number: SerializeReal(number, "G15", "G17"); break;
                case decimal number: SerializeReal((double)number, "G15", "G17"); break;
                default: SerializeString(TextForm.Of(value)); break;
            }
        }

        private void SerializeNode(Json node)
        {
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
            var separator = "{";
            foreach ((var name, var value) in node.Data)
            {
                builder.AppendLiteral(separator);
                separator = ",";
                SerializeString(name);
                builder.AppendLiteral(":");
                SerializeValue(value);
            }
            builder.AppendLiteral(node.Count == 0 ? "{}" : "}");
        }

        private void SerializeArray(Json node)
        {
            var separator = "[";
            foreach (var item in node.SeqData)
            {
                builder.AppendLiteral(separator);
                separator = ",";
                SerializeValue(item);
            }
            builder.AppendLiteral(node.Count == 0 ? "[]" : "]");
        }

        private void SerializeString(ReadOnlySpan<char> text)
        {
            builder.AppendLiteral("\"");
            while (true)
            {
                var plain = text.IndexOfAnyExcept(unescaped);
                if (plain < 0)
                    break;
                builder.AppendFormatted(text[..plain]);
                var c = text[plain];
                switch (c)
                {
                    case '\b': builder.AppendLiteral("\\b"); break;
                    case '\t': builder.AppendLiteral("\\t"); break;
                    case '\n': builder.AppendLiteral("\\n"); break;
                    case '\f': builder.AppendLiteral("\\f"); break;
                    case '\r': builder.AppendLiteral("\\r"); break;
                    case '"': builder.AppendLiteral("\\\""); break;
                    case '\\': builder.AppendLiteral("\\\\"); break;
                    default:
                        builder.AppendLiteral("\\u");
                        builder.AppendFormatted((int)c, "x4");
                        break;
                }
                text = text[(plain + 1)..];
            }
            builder.AppendFormatted(text);
            builder.AppendLiteral("\"");
        }

        /// <summary>In the short form when that reads back as the same number, else in the full one.</summary>
        private void SerializeReal<T>(T value, string shortForm, string fullForm) where T : IFloatingPoint<T>
        {
            Span<char> text = stackalloc char[32];
            value.TryFormat(text, out var length, shortForm, CultureInfo.InvariantCulture);
            if (T.Parse(text[..length], CultureInfo.InvariantCulture) != value)
                value.TryFormat(text, out length, fullForm, CultureInfo.InvariantCulture);
            builder.AppendFormatted(text[..length]);
        }
    }
}
