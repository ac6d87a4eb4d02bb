using System.Security.Cryptography;
using System.Text;

namespace XKit;

// MD5 digests: 32 upper-case hexadecimal characters.
public partial class XT
{
    public static string MD5ByBytes(byte[] bs) => Convert.ToHexString(MD5.HashData(bs));

    public static string MD5ByString(string content) => MD5ByBytes(Encoding.UTF8.GetBytes(content));

    /// <summary>Of what the stream still has to give; it stays open.</summary>
    public static string MD5ByStream(Stream stream) => Convert.ToHexString(MD5.HashData(stream));

    /// <summary>For a file that can't be read it is the failure's text, which equals no digest.</summary>
    public static string MD5ByFile(string filePath)
    {
        try
        {
            using var stream = File.OpenRead(filePath);
            return MD5ByStream(stream);
        }
        catch (Exception e)
        {
            return e.ToString();
        }
    }
}
