/*
 * Walks the descriptors of the table schema and the management schema to check naming, order and
 * numbering. Both schemas lay their messages out in pairs, so position decides the role: container
 * then row, or request then reply.
 */
using CfgGen;
using Google.Protobuf.Reflection;
using Orlith;
using Xunit;

namespace Tests;

/// <summary>Rules that a schema keeps throughout, so that a slip while editing one of its messages shows.</summary>
public class SchemaRulesTests
{
    [Fact]
    public void Every_table_is_a_container_followed_by_its_row()
    {
        var messages = CfgMsgReflection.Descriptor.MessageTypes;
        // Index starts at 0, so rows sit at the odd positions.
        var names = messages.Where(message => message.Index % 2 == 1).Select(row => row.Name).ToList();

        // Ordinal order compares character codes, independent of the machine's culture.
        Assert.Equal(names.Order(StringComparer.Ordinal), names);
        Assert.Equal(names.SelectMany(name => new[] { name + "_list", name }), messages.Select(message => message.Name));
        Assert.All(names, name =>
        {
            var datas = CfgMsgReflection.Descriptor.FindTypeByName<MessageDescriptor>(name + "_list").FindFieldByNumber(1);
            // A map field's own message type is its generated key-value entry, so the row type is
            // found one step further, in the entry's value field.
            var rows = datas.IsMap ? datas.MessageType.FindFieldByName("value") : datas;
            Assert.Equal(name, rows.MessageType.Name);
            Assert.Equal(name is "text" or "text_i18n" or "str_extracter", datas.IsMap);
        });
    }

    [Fact]
    public void Every_row_has_a_key_and_plain_columns_without_gaps()
    {
        Assert.All(CfgMsgReflection.Descriptor.MessageTypes.Where(message => message.Index % 2 == 1), row =>
        {
            var columns = row.Fields.InDeclarationOrder();
            Assert.Equal(Enumerable.Range(1, columns.Count), columns.Select(column => column.FieldNumber));
            Assert.Equal(FieldType.UInt32, columns[0].FieldType);
            Assert.All(columns.Skip(1), column => Assert.True(column.FieldType is FieldType.Int64 or FieldType.String or FieldType.Float));
        });
    }

    [Fact]
    public void Every_management_request_is_followed_by_its_reply()
    {
        // An odd number of messages leaves a last chunk of one, and pair[1] then throws.
        var pairs = ManagerReflection.Descriptor.MessageTypes.Chunk(2).ToList();

        Assert.All(pairs, pair => Assert.Equal(("D2M_", "M2D_" + pair[0].Name[4..]), (pair[0].Name[..4], pair[1].Name)));
        // FindFieldByName gives null for a reply without errorCode, and OfType drops it; only
        // replies that have the field must number it 10.
        Assert.All(pairs.Select(pair => pair[1].FindFieldByName("errorCode")).OfType<FieldDescriptor>(), result => Assert.Equal(10, result.FieldNumber));
    }
}
