/*
 * Checks that data which is larger than it first seems is refused before it fills memory. One test
 * receives an endless web answer; the other loads bundles and a picture that are small packed and
 * huge unpacked. BundleThatClaims makes the bundles by forging sizes in a real zip archive, so no
 * large data is ever built for them.
 */
using System.IO.Compression;
using SkiaSharp;
using Vexa;
using Xunit;

namespace Tests;

public class SizeLimitTests : TestWorld
{
    [Fact]
    public void An_endless_answer_is_a_failed_one()
    {
        using var server = new FileServer(new byte[1 << 16], endless: true);
        using var request = WebRequest.Get(server.Url).Send();
        // The wait ends at 100 MiB or after 20 seconds as well, so that a missing limit fails the
        // asserts below and does not hang the run.
        SpinWait.SpinUntil(() => request.IsDone || request.BytesReceived > 100 << 20, 20_000);
        Assert.True(request.IsNetworkError);
        Assert.Contains("larger than", request.Error);
    }

    [Fact]
    public void What_unpacks_to_too_much_is_missing()
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        var bundle = AssetBundle.LoadFromMemory(BundleThatClaims(2000 << 20, 4))!;
        // Entry 0 claims 2000 MiB, which still fits an int. It alone is lost, with one line in the
        // log, and its neighbour loads.
        Assert.Single(Logged(() => Assert.Null(bundle.LoadAsset<TextAsset>("0"))));
        Assert.Equal("text", bundle.LoadAsset<TextAsset>("1")!.Text);
        // Thirty claims of 100 MiB make 3000 MiB together, more than an int can hold, and the
        // bundle is refused as a whole.
        Assert.Null(AssetBundle.LoadFromMemory(BundleThatClaims([.. Enumerable.Repeat(100 << 20, 30)])));
        // At most 10 MiB may have been allocated on this thread, so a claimed size must not become
        // a buffer.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10 << 20);

        using var picture = new SKBitmap(6000, 6000, SKColorType.Gray8, SKAlphaType.Opaque);
        picture.Erase(SKColors.Black);
        Assert.False(new Texture(1, 1).LoadImage(picture.Encode(SKEncodedImageFormat.Png, 100).ToArray()));
    }

    private static byte[] BundleThatClaims(params int[] sizes)
    {
        using var stream = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block must close before
        // the bytes are taken.
        using (var archive = new ZipArchive(stream, ZipArchiveMode.Create))
        {
            for (var i = 0; i < sizes.Length; i++)
            {
                using var entry = archive.CreateEntry($"{i}.txt").Open();
                entry.Write("text"u8);
            }
        }
        var bytes = stream.ToArray();
        var rest = bytes.AsSpan();
        // The records stand in the order in which the entries were created. Each search starts at
        // the size field of the record before, beyond that record's mark, and so finds the next
        // one.
        foreach (var size in sizes)
        {
            // The unpacked size in the file's record of the archive's directory.
            rest = rest[(rest.IndexOf("PK\u0001\u0002"u8) + 24)..];
            BitConverter.TryWriteBytes(rest, size);
        }
        return bytes;
    }
}
