/*
 * Compares the loaded protobuf descriptors with fixed totals and imports, one row per schema. The
 * theory finds its schema by name in the shared Schemas array, so a new schema needs both an array
 * entry and a row. A separate test pins the field order and numbers of one answer message.
 */
using Google.Protobuf.Reflection;
using Orlith;
using Xunit;

namespace Tests;

/// <summary>Peers and stored files rely on every schema as it stands: a message or field lost by an edit shows here.</summary>
public class SchemaFilesTests
{
    [Theory]
    [InlineData("common", 317, 1080, 166, "")]
    [InlineData("client_common", 45, 143, 2, "common")]
    [InlineData("client_static", 23, 71, 1, "client_common")]
    [InlineData("client", 512, 1255, 67, "client_common")]
    [InlineData("server_common", 25, 90, 6, "common")]
    [InlineData("manager_common", 39, 181, 3, "server_common")]
    [InlineData("server", 26, 19, 0, "server_common manager_common log")]
    [InlineData("manager", 292, 530, 0, "manager_common")]
    [InlineData("log", 191, 549, 4, "common manager_common")]
    [InlineData("cfg_msg", 308, 1578, 3, "")]
    public void Holds_all_its_messages_and_fields(string name, int messages, int fields, int maps, string imports)
    {
        // Single throws if the name is missing from the array or occurs twice.
        var file = Schemas.Single(schema => schema.Name == name + ".proto");
        // MessageTypes lists top-level messages; the entry types generated for maps are nested, so
        // they add nothing to either total.
        var allFields = file.MessageTypes.SelectMany(message => message.Fields.InDeclarationOrder()).ToList();

        // A map field counts once among the fields and again among the maps.
        Assert.Equal((messages, fields, maps), (file.MessageTypes.Count, allFields.Count, allFields.Count(field => field.IsMap)));
        // Imports are compared in declaration order, with "common.proto" reduced to "common".
        Assert.Equal(imports, string.Join(' ', file.Dependencies.Select(import => Path.GetFileNameWithoutExtension(import.Name))));
        Assert.Equal(file.Dependencies, file.PublicDependencies);
    }

    [Fact]
    public void Answers_declare_the_result_before_their_payload()
    {
        var answer = G2C_GatherQuicken.Descriptor.Fields.InDeclarationOrder();

        Assert.Equal(["error", "changeData", "areaType", "quickenType", "area"], answer.Select(field => field.Name));
        // Declaration order and numbering are independent: area has number 1 but is declared last.
        Assert.Equal([10, 11, 102, 103, 1], answer.Select(field => field.FieldNumber));
    }

    private static readonly FileDescriptor[] Schemas =
    [
        CommonReflection.Descriptor, ClientCommonReflection.Descriptor, ClientStaticReflection.Descriptor,
        ClientReflection.Descriptor, ServerCommonReflection.Descriptor, ManagerCommonReflection.Descriptor,
        ServerReflection.Descriptor, ManagerReflection.Descriptor, LogReflection.Descriptor,
        CfgGen.CfgMsgReflection.Descriptor,
    ];
}
