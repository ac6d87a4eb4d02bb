/*
 * Builds protobuf messages through reflection, so that round-trip tests need no hand-written data.
 * The public Fill creates the message and a Random with a fixed seed; the private one walks the
 * fields and calls itself through Make for nested messages, with depth one lower each time. All
 * levels draw from the same Random, so any change in the order or number of draws changes every
 * later value.
 */
using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Tests;

/// <summary>Fills a message of any type down to a depth, the same each time.</summary>
public static class MessageFiller
{
    public static T Fill<T>(int depth) where T : IMessage, new()
    {
        var message = new T();
        Fill(message, depth, new Random(7));
        return message;
    }

    private static void Fill(IMessage message, int depth, Random random)
    {
        foreach (var field in message.Descriptor.Fields.InFieldNumberOrder())
        {
            if (field.IsMap)
            {
                // A map field's type is an entry message in which field 1 is the key and field 2
                // the value. Equal keys overwrite each other, so a map with bool keys ends with
                // two entries at most.
                var entry = field.MessageType.Fields;
                var map = (IDictionary)field.Accessor.GetValue(message);
                for (var i = 0; i < 3 && IsInReach(entry[2]); i++)
                    map[Make(entry[1])!] = Make(entry[2]);
            }
            else if (field.IsRepeated)
            {
                var list = (IList)field.Accessor.GetValue(message);
                for (var i = 0; i < 3 && IsInReach(field); i++)
                    list.Add(Make(field));
            }
            else if (IsInReach(field) && random.Next(4) > 0)
            {
                // Reached in three of four draws, so some fields stay absent.
                field.Accessor.SetValue(message, Make(field));
            }
        }

        // Depth limits only message fields; at depth 0 scalars are still filled, which is what
        // ends the recursion for types that contain themselves.
        bool IsInReach(FieldDescriptor field) => field.FieldType != FieldType.Message || depth > 0;

        object? Make(FieldDescriptor field)
        {
            // Picks with equal chance a number below 100, a large positive or a large negative
            // one, so short and long encodings both occur.
            var number = random.Next(3) switch { 0 => random.Next(100), 1 => random.NextInt64(), _ => -random.NextInt64() };
            switch (field.FieldType)
            {
                case FieldType.Int32: return (int)number;
                case FieldType.Int64: return number;
                case FieldType.UInt32: return (uint)number;
                case FieldType.UInt64: return (ulong)number;
                case FieldType.Bool: return number % 2 == 0;
                case FieldType.Float: return (float)number;
                case FieldType.Double: return number / 3.0;
                case FieldType.String: return $"文字 {number}";
                case FieldType.Bytes: return ByteString.CopyFrom(BitConverter.GetBytes(number));
                case FieldType.Message:
                    // The type is known only at run time, so parsing zero bytes serves to create
                    // an empty instance.
                    var inner = field.MessageType.Parser.ParseFrom(ByteString.Empty);
                    Fill(inner, depth - 1, random);
                    return inner;
                // Kinds without a case, enums among them, stop the test instead of being skipped
                // silently.
                default: throw new NotSupportedException(field.FieldType.ToString());
            }
        }
    }
}
