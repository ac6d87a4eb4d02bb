/*
 * Pins the exact bytes that messages are written as and what is understood from bytes in other
 * forms. Hex and Parse convert between messages and spaced hex text, so cases read as byte
 * strings. Further tests cover truncated input, merging, equality and hashing.
 */
using Google.Protobuf;
using Orlith;
using Xunit;

namespace Tests;

public class WireFormatTests
{
    /// <summary>
    /// A tag is the field number times 8 plus the wire type: B0 06 is 816, which is field 102 as a
    /// varint. Zero numbers are left out, also inside map entries, whereas a sub-message that is
    /// set is written even when empty, as in 52 00. A negative integer is sign-extended to 64 bits
    /// and takes ten bytes.
    /// </summary>
    public static TheoryData<IMessage, string> Encodings => new()
    {
        { new ItemData(), "" },
        { new ItemData { CfgId = 1, Num = 2 }, "08 01 10 02" },
        { new ItemData { Num = -1 }, "10 FF FF FF FF FF FF FF FF FF 01" },
        { new ErrorCode { Code = -1 }, "08 FF FF FF FF FF FF FF FF FF 01" },
        { new A2C_Login { Error = new ErrorCode() }, "52 00" },
        { new ItemDatas { Datas = { new ItemData() } }, "0A 00" },
        { new UValues { Values = { 1, 2, 300 } }, "0A 04 01 02 AC 02" },
        { new UUMap { Values = { [0] = 5, [5] = 0 } }, "0A 02 10 05 0A 02 08 05" },
        { new EnterData { TimeZone = 8, ElfHomeShop = new ElfHomeShop() }, "A0 03 08 CA 03 00" },
        { new HomelandElfData { EmojiChooses = { "a", "" } }, "5A 01 61 5A 00" },
        { new ElfData { ElfCompanionTaskMap = { [7] = new TaskData() } }, "92 01 04 08 07 12 00" },
        { new G2C_GatherQuicken { Error = new ErrorCode { Code = 1 }, AreaType = 2 }, "52 02 08 01 B0 06 02" },
        { new TestSingle { A = true, F = 1.5f, G = -2, H = "é" }, "08 01 35 00 00 C0 3F 39 00 00 00 00 00 00 00 C0 42 02 C3 A9" },
        { new TestGroup { Aaa = { true, false }, Fff = { -0f }, Ed = { [1] = -1 } }, "0A 02 01 00 32 04 00 00 00 80 5A 0D 08 01 10 FF FF FF FF FF FF FF FF FF 01" },
        { new OrderOption { Account = "" }, "0A 00" },
    };

    [Theory]
    [MemberData(nameof(Encodings))]
    public void Encodes_and_decodes(IMessage message, string bytes)
    {
        // Both directions are checked, since a mistake shared by writer and reader would survive a
        // plain round trip.
        Assert.Equal(bytes, Hex(message));
        Assert.Equal(message, Parse(message, bytes));
    }

    // What arrives in another form than the one written: the bytes that come back out tell what was understood.
    [Theory]
    [InlineData(typeof(UValues), "08 01 0A 02 02 03 08 AC 02", "0A 05 01 02 03 AC 02")] // lists, one by one and packed
    [InlineData(typeof(ItemData), "08 01 08 07", "08 07")] // the last number wins
    [InlineData(typeof(A2C_Login), "52 02 08 01 52 00", "52 02 08 01")] // records of one sub-message merge
    [InlineData(typeof(G2C_GatherOver), "1A 04 08 07 10 01 1A 04 08 07 10 04", "1A 04 08 07 10 04")] // the last map entry wins
    [InlineData(typeof(ElfData), "92 01 02 08 07", "92 01 04 08 07 12 00")] // a map entry without its message
    [InlineData(typeof(ItemData), "18 05 08 01 22 01 61", "08 01")] // undeclared fields are dropped
    [InlineData(typeof(ItemDatas), "0A 06 08 01 22 02 08 01", "0A 02 08 01")] // also inside a sub-message
    [InlineData(typeof(C2G_GatherCancel), "0A 01 05", "")] // so is a field of another wire type
    public void Understands(Type type, string received, string written) =>
        Assert.Equal(written, Hex(Parse((IMessage)Activator.CreateInstance(type)!, received)));

    /// <summary>
    /// The length byte promises 6 bytes, but only 2 follow.
    /// </summary>
    [Fact]
    public void Refuses_a_message_cut_short() =>
        Assert.Throws<InvalidProtocolBufferException>(() => Parse(new ItemDatas(), "0A 06 08 01"));

    [Fact]
    public void Merges_what_the_other_message_sets()
    {
        var player = new ZadadivData { Level = 3, IsCheckin = true, Guides = { [1] = false, [2] = true }, FoundFriends = { 5 } };
        // Level is 0 here, which counts as unset and leaves 3 in place. Map entries replace those
        // with the same key, while lists are appended, so 5 appears twice.
        player.MergeFrom(new ZadadivData { Exp = 9, Guides = { [1] = true }, FoundFriends = { 5 } });

        Assert.Equal(new ZadadivData { Level = 3, Exp = 9, IsCheckin = true, Guides = { [1] = true, [2] = true }, FoundFriends = { 5, 5 } }, player);
    }

    [Fact]
    public void Compares_fractions_as_numbers()
    {
        // The two zeros differ in their bits but are equal as numbers, and NaN is unequal even to
        // itself.
        Assert.Equal(new TestSingle { F = 0f, G = 0d }, new TestSingle { F = -0f, G = -0d });
        Assert.NotEqual(new TestSingle { F = float.NaN }, new TestSingle { F = float.NaN });
        Assert.NotEqual(new TestSingle { G = double.NaN }, new TestSingle { G = double.NaN });
        // The hash starts at 1 and is XORed with that of F; fields at their default leave it
        // unchanged.
        Assert.Equal(1 ^ BitConverter.SingleToInt32Bits(1.5f), new TestSingle { F = 1.5f }.GetHashCode());
    }

    private static string Hex(IMessage message) => BitConverter.ToString(message.ToByteArray()).Replace('-', ' ');

    /// <summary>
    /// The given message only supplies its type; the result is a new object. FromHexString accepts
    /// no spaces, so they are removed first.
    /// </summary>
    private static IMessage Parse(IMessage message, string bytes) =>
        message.Descriptor.Parser.ParseFrom(Convert.FromHexString(bytes.Replace(" ", "")));
}
