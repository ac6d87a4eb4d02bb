/*
 * Checks the string extensions one by one: encoding, digit tests, hex, end points, number parsing,
 * hashing and joining. The cases dwell on empty, null and malformed text, where the methods differ
 * between returning a value and throwing.
 */
using System.Net;
using XCommon;
using Xunit;

namespace Tests;

public class StringHelperTests
{
    /// <summary>
    /// The emoji is two chars in a string; encoded one by one they would not give these four UTF-8
    /// bytes. Spaces stay as they are.
    /// </summary>
    [Theory]
    [InlineData("a b", "a b")]
    [InlineData("a/b?中", "a%2Fb%3F%E4%B8%AD")]
    [InlineData("😀", "%F0%9F%98%80")]
    [InlineData("", "")]
    [InlineData(null, null)]
    public void UrlEncodeUpper_encodes_whole_characters(string? text, string? encoded) =>
        Assert.Equal(encoded, text.UrlEncodeUpper());

    /// <summary>
    /// The ½ counts because Unicode classes it as a number, though it is no digit, so a text that
    /// passes may still fail to parse.
    /// </summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("12a", false)]
    [InlineData("12½", true)]
    public void IsNumbers_takes_every_number_character(string text, bool expected) =>
        Assert.Equal(expected, text.IsNumbers());

    [Fact]
    public void StylePhoneNumber_has_eleven_digits()
    {
        Assert.True("13800138000".StylePhoneNumber());
        Assert.False("1380013800".StylePhoneNumber());
    }

    [Fact]
    public void HexToBytes_reads_pairs()
    {
        Assert.Equal([0x0A, 0xFF], "0aFF".HexToBytes());
        Assert.Equal("The binary key cannot have an odd number of digits: abc",
            Assert.Throws<ArgumentException>(() => "abc".HexToBytes()).Message);
        Assert.Throws<FormatException>(() => "zz".HexToBytes());
    }

    /// <summary>
    /// Cutting at the last colon lets "::1:80" work without brackets. A text with no colon needs
    /// the port as an argument.
    /// </summary>
    [Fact]
    public void ToIPEndPoint_takes_the_port_after_the_last_colon()
    {
        Assert.Equal(new IPEndPoint(IPAddress.Parse("10.0.0.1"), 9000), "10.0.0.1:9000".ToIPEndPoint());
        Assert.Equal(new IPEndPoint(IPAddress.IPv6Loopback, 80), "::1:80".ToIPEndPoint());
        Assert.Equal(IPAddress.Loopback, "localhost".ToIPEndPoint(1)?.Address);
        Assert.Throws<ArgumentOutOfRangeException>(() => "10.0.0.1".ToIPEndPoint());
    }

    [Fact]
    public void Numbers_read_empty_text_as_zero_and_raise_on_bad_text()
    {
        Assert.Equal(0, "".ToInt32());
        Assert.Equal(1.5f, "1.5".ToFloat());
        Assert.Throws<FormatException>(() => "x".ToInt64());
        Assert.Throws<OverflowException>(() => "70000".ToUInt16());
    }

    /// <summary>
    /// Empty text is not hashed, though MD5 has a digest for it.
    /// </summary>
    [Fact]
    public void ToMD5_of_no_text_is_empty()
    {
        Assert.Equal("", "".ToMD5("x2"));
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", "abc".ToMD5("x2"));
    }

    /// <summary>
    /// The sum is 0.30000000000000004 as a double, so it is rounded when written.
    /// </summary>
    [Fact]
    public void ListToString_ends_with_a_comma() => Assert.Equal("1,0.3,", new object[] { 1, 0.1 + 0.2 }.ListToString());
}
