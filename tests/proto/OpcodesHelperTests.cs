/*
 * Guards the mapping between numeric opcodes and protobuf message types. Reflection over the
 * Opcode constants and four schema descriptors checks that names agree and that each opcode
 * decodes to its message. Pinned numbers, unknown opcodes and a byte range cover the decoder
 * further, and the remaining tests cover the receiver sets and request-reply pairs.
 */
using Google.Protobuf.Reflection;
using Orlith;
using Xunit;

namespace Tests;

public class OpcodesHelperTests
{
    [Fact]
    public void Every_opcode_decodes_to_the_message_it_is_named_after()
    {
        // Unboxing to ushort requires each public field of Opcode to be a ushort constant; another
        // kind of field makes this line throw.
        var opcodes = typeof(Opcode).GetFields().ToDictionary(field => field.Name, field => (ushort)field.GetRawConstantValue()!);
        FileDescriptor[] schemas = [ClientStaticReflection.Descriptor, ClientReflection.Descriptor, ServerReflection.Descriptor, ManagerReflection.Descriptor];

        Assert.Equal(853, opcodes.Count);
        // Sorting both sides ignores declaration order, yet a message without an opcode, or an
        // opcode without a message, still fails.
        Assert.Equal(schemas.SelectMany(schema => schema.MessageTypes).Select(message => message.Name).Order(), opcodes.Keys.Order());
        // An empty body is a valid protobuf message with default values, so no sample data is
        // needed.
        Assert.All(opcodes, opcode => Assert.Equal(opcode.Key, OpcodesHelper.Decode(opcode.Value, [], 0, 0).Descriptor.Name));
    }

    /// <summary>
    /// Renumbering a constant together with its decoder entry would pass the name check above;
    /// these fixed pairs catch it.
    /// </summary>
    [Theory]
    [InlineData(9025, nameof(A2C_UserBrief))]
    [InlineData(9019, nameof(C2G_GMCommand))]
    [InlineData(10001, nameof(C2G_GatherToolEquip))]
    [InlineData(10211, nameof(C2G_HomeTaskData_))]
    [InlineData(10329, nameof(C2G_HomeTaskData))]
    [InlineData(10512, nameof(G2C_ElfHomeElfEndStay))]
    [InlineData(20014, nameof(VersionChange))]
    [InlineData(20027, nameof(PushAdverChange))]
    [InlineData(30070, nameof(M2D_ModifyMaintenance))]
    [InlineData(30300, nameof(M2D_DelPlayerMail))]
    public void Opcodes_stay_where_they_are(int opcode, string message) =>
        Assert.Equal(message, OpcodesHelper.Decode((ushort)opcode, [], 0, 0).Descriptor.Name);

    [Theory]
    [InlineData(0)]
    [InlineData(9017)]
    [InlineData(9018)]
    [InlineData(10513)]
    [InlineData(20015)]
    [InlineData(30071)]
    [InlineData(30078)]
    [InlineData(65535)]
    public void An_unknown_opcode_is_an_error(int opcode)
    {
        var error = Assert.ThrowsAny<Exception>(() => OpcodesHelper.Decode((ushort)opcode, [], 0, 0));
        Assert.Equal($"Opcode[{opcode}]", error.Message);
        Assert.False(OpcodesHelper.IsBindOpcode((ushort)opcode) || OpcodesHelper.Is2Client((ushort)opcode));
    }

    [Fact]
    public void Decodes_the_given_range_only()
    {
        // Offset 1 and length 3 select 0A 01 61: field 1, one byte long, "a". The surrounding FF
        // bytes would spoil the parse if they were read.
        var login = Assert.IsType<C2L_Enter>(OpcodesHelper.Decode(Opcode.C2L_Enter, [0xFF, 0x0A, 0x01, 0x61, 0xFF], 1, 3));
        Assert.Equal("a", login.Account);
    }

    [Theory]
    [InlineData(Opcode.C2A_UserBrief, "A", Opcode.A2C_UserBrief)]
    [InlineData(Opcode.A2C_UserBrief, "C", Opcode.C2A_UserBrief)]
    [InlineData(Opcode.C2L_Heartbeat, "L", Opcode.L2C_Heartbeat)]
    [InlineData(Opcode.C2G_GatherToolEquip, "G", Opcode.G2C_GatherToolEquip)]
    [InlineData(Opcode.G2C_ChangeDataNotify, "C", 0)]
    [InlineData(Opcode.L2G_Enter, "G", 0)]
    [InlineData(Opcode.G2L_Enter, "L", 0)]
    [InlineData(Opcode.C2G_UnionTaskData_, "", 0)]
    [InlineData(Opcode.G2C_SubscribeFirst_Disuse, "", 0)]
    [InlineData(Opcode.D2M_Login, "", 0)]
    [InlineData(Opcode.MessageTransfer, "", 0)]
    public void Knows_receiver_and_partner(ushort opcode, string receiver, ushort partner)
    {
        // Joins one letter per matching set, so a wrong extra receiver shows up as well as a
        // missing one.
        var receivers = (OpcodesHelper.Is2Client(opcode) ? "C" : "") + (OpcodesHelper.Is2Account(opcode) ? "A" : "")
            + (OpcodesHelper.Is2Login(opcode) ? "L" : "") + (OpcodesHelper.Is2Game(opcode) ? "G" : "");

        Assert.Equal(receiver, receivers);
        // A partner of 0 marks an opcode without a counterpart, and then the two-argument check
        // must refuse 0 too.
        Assert.Equal(partner != 0, OpcodesHelper.IsBindOpcode(opcode));
        Assert.Equal(partner != 0, OpcodesHelper.IsBindOpcode(opcode, partner));
        Assert.False(OpcodesHelper.IsBindOpcode(opcode, Opcode.C2A_Notices));
    }

    [Fact]
    public void Holds_every_live_message()
    {
        // The receiver counts add up to 515, more than the 510 bound opcodes: a notification such
        // as G2C_ChangeDataNotify has a receiver but no partner.
        Assert.Equal((256, 4, 4, 251), (OpcodesHelper.ToCOpcodes.Count, OpcodesHelper.ToAOpcodes.Count, OpcodesHelper.ToLOpcodes.Count, OpcodesHelper.ToGOpcodes.Count));
        Assert.Equal(510, OpcodesHelper.BindOpcodes.Count);
    }
}
