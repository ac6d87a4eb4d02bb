/*
 * Checks that scripts survive the cipher in both directions: random bytes encrypted by CryptoUtil
 * must come back through FileLoader, and ciphertext made by openssl must decrypt to its known
 * text. A second test pins the digest and text conversions of EncodeTools, including how they
 * treat incomplete input.
 */
using System.Security.Cryptography;
using XKit;
using Xunit;

namespace Tests;

public class CipherTests(RunningClient client)
{
    [Fact]
    public void Scripts_are_read_with_the_key_that_came_with_them()
    {
        Assert.Contains(CryptoUtil.KeyFile, Assert.IsType<InvalidOperationException>(client.FailureWithoutKey).Message);
        foreach (var length in new[] { 0, 7, 8 })
        {
            // The lengths surround one 8-byte block. Padding adds 1 to 8 bytes, so 0 and 7 bytes
            // give 8, while a full block of 8 gives 16.
            var plain = RandomNumberGenerator.GetBytes(length);
            var enciphered = CryptoUtil.EncryptByte(plain);
            Assert.Equal(length / 8 * 8 + 8, enciphered.Length);
            client.Write("android/a.lua", enciphered);
            Assert.Equal(plain, FileLoader.LoadFileByRelativePath("a.lua"));
        }
        // What "openssl enc -des-cbc" makes of "print(1)" with this key.
        Assert.Equal("print(1)"u8.ToArray(), CryptoUtil.DecryptByte(Convert.FromHexString("cefe6ea0692715a5c7784a970faae30b")));
        Assert.Throws<CryptographicException>(() => CryptoUtil.DecryptByte(new byte[7]));
    }

    [Fact]
    public void Digests_and_escapes()
    {
        Assert.Equal("D41D8CD98F00B204E9800998ECF8427E", EncodeTools.MD5(""));
        // An escape needs four digits: the first becomes a character, the second has three and
        // stays as written.
        Assert.Equal("中\\u4e2", EncodeTools.UnicodeToGB("\\u4e2d\\u4e2"));
        Assert.Throws<FormatException>(() => EncodeTools.UnicodeToGB("\\uzzzz"));
        Assert.Equal("a", EncodeTools.BytesToString([0xef, 0xbb, 0xbf, 0x61]));
    }
}
