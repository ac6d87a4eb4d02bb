/*
 * Turns whole byte arrays into DES ciphertext in CBC mode and back. The byte methods only pass on
 * to the DES ones, which make a new cipher for each call and share one key, read from the
 * streaming assets on first use and then kept in a static field.
 */
using System.Security.Cryptography;
using System.Text;
using XKit;

/// <summary>
/// The cipher of the resource files. Its key comes with the files: eight lowercase letters in "resourceKey.txt", beside
/// "appConst.txt".
/// </summary>
public static class CryptoUtil
{
    public const string KeyFile = "resourceKey.txt";
    private static byte[]? pw;

    /// <summary>
    /// A failed read throws and leaves the field null, so the next call tries the file again.
    /// </summary>
    private static byte[] Key => pw ??= ReadKey();

    public static byte[] DecryptByte(byte[] bytes) => DecryptDes(bytes);

    public static byte[] EncryptByte(byte[] bytes) => EncryptDes(bytes);

    public static byte[] DecryptDes(byte[] bytes)
    {
        using var cipher = CreateCipher();
        // The key serves as the initialisation vector too; EncryptDes does the same, and the two
        // must agree.
        return cipher.DecryptCbc(bytes, Key);
    }

    public static byte[] EncryptDes(byte[] bytes)
    {
        using var cipher = CreateCipher();
        return cipher.EncryptCbc(bytes, Key);
    }

    private static DES CreateCipher()
    {
        var cipher = DES.Create();
        cipher.Key = Key;
        return cipher;
    }

    private static byte[] ReadKey()
    {
        if (!FileLoader.IsStreamingAssetsExists(KeyFile))
            throw new InvalidOperationException($"Enciphered files need their key: there is no \"{KeyFile}\" in {FileLoaderUtil.GetStreamingPath()}.");
        var text = FileLoader.LoadFileStringFromStreamingAssetsPath(false, KeyFile).Trim();
        if (text.Length < 8 || !text.All(char.IsAsciiLetterLower))
            throw new InvalidOperationException($"\"{KeyFile}\" holds no key of eight lowercase letters.");
        // Lowercase ASCII takes one byte a letter, so this gives exactly eight bytes: "abcdefghij"
        // passes the check and yields those of "abcdefgh".
        return Encoding.UTF8.GetBytes(text[..8]);
    }
}
