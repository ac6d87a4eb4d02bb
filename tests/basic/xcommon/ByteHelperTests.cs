/*
 * Checks that WriteTo lays integers into an array from a given offset, lowest byte first, and
 * leaves the bytes around them untouched.
 */
using XCommon;
using Xunit;

namespace Tests;

public class ByteHelperTests
{
    [Fact]
    public void WriteTo_puts_the_lowest_byte_first()
    {
        var bytes = new byte[17];
        bytes.WriteTo(1, (ushort)0x0102);
        bytes.WriteTo(3, -2);
        bytes.WriteTo(7, 0x0102030405060708);
        Assert.Equal("00" + "0201" + "FEFFFFFF" + "0807060504030201" + "0000", bytes.ToHex("X2"));
    }

    /// <summary>
    /// A count of 3 drops the highest byte, 0A, and 8 still writes only four.
    /// </summary>
    [Theory]
    [InlineData(3, "0D0C0B0000")]
    [InlineData(8, "0D0C0B0A00")]
    [InlineData(0, "0000000000")]
    public void WriteTo_with_a_count_writes_at_most_four_bytes(int count, string expected)
    {
        var bytes = new byte[5];
        bytes.WriteTo(0, 0x0A0B0C0DL, count);
        Assert.Equal(expected, bytes.ToHex("X2"));
    }
}
