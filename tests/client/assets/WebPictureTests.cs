/*
 * Tests downloads against a small local web server: pictures that are cached on disk and set on
 * images, and files fetched by WWWLoader into the patched copy. The last test checks the speed
 * figures without any network. The server records paths as they arrive, so counts of requests show
 * what was retried, shared or served from the cache. Downloads advance while the client is
 * stepped, hence the StepUntil calls. The picture module is one shared instance, restarted in the
 * constructor, and its folder is deleted afterwards.
 */
using System.Runtime.InteropServices;
using System.Runtime.Versioning;
using Vexa;
using Vexa.UI;
using XKit;
using Xunit;

namespace Tests;

public sealed class WebPictureTests : IDisposable
{
    private static readonly WebAssetsModule pictures = WebAssetsModule.Instance;

    private readonly RunningClient client;
    private readonly WebStub web = new();
    /// <summary>
    /// Width and height differ, so a mix-up of the two would show.
    /// </summary>
    private readonly byte[] picture = new Texture(2, 3).EncodeToPng();

    public WebPictureTests(RunningClient client)
    {
        this.client = client;
        client.Log.Clear();
        pictures.OnAppStart();
    }

    public void Dispose()
    {
        web.Dispose();
        if (Directory.Exists(pictures.GetWebAssetsPath))
            Directory.Delete(pictures.GetWebAssetsPath, true);
    }

    private static Image NewImage() => new SceneObject("picture", typeof(RectTransform)).AddComponent<Image>();

    [Fact]
    public void One_download_serves_all_who_still_wait_and_every_later_run()
    {
        var url = web.Address + "/a.png?size=2";
        byte[]?[] answers = [null, [.. ""u8], picture];
        // A path is recorded before it is answered, so the count less one picks the answer: an
        // error first, then an empty body, then the picture. Requests for /b.png come later and
        // always fail.
        web.Answer = path => path == "/b.png" ? null : answers[web.Asked.Count - 1];
        var (first, second, gone, moved) = (NewImage(), NewImage(), NewImage(), NewImage());
        var raised = new List<object?>();
        TriggerManager.AddTrigger(E_TriggerType.on_web_asset_download, raised.Add);

        pictures.CacheWebImage(url);
        foreach (var image in (Image[])[first, second, gone, moved])
            XT.SetWebImage(image, url);
        EngineObject.DestroyImmediate(gone.SceneObject);
        client.StepUntil(() => web.Asked.Count == 3);
        // The server has the third request, but the client has not been stepped since. So the
        // picture arrives when this image already wants another one and must not be set on it.
        pictures.SetWebImage(moved, web.Address + "/b.png");
        client.StepUntil(() => pictures.Downloading.Count == 0);
        TriggerManager.RemoveTrigger(E_TriggerType.on_web_asset_download, raised.Add);

        Assert.Equal((2, 3), (first.Sprite!.Texture.Width, second.Sprite!.Texture.Height));
        Assert.Null(moved.Sprite);
        Assert.Equal([url], raised);
        // Four images and one CacheWebImage share the three attempts for /a.png, the last of which
        // succeeds. /b.png is given up after three and raises no trigger.
        Assert.Equal((3, 3), (web.Asked.Count(path => path == "/a.png"), web.Asked.Count(path => path == "/b.png")));

        // The digest covers the whole address, and the extension is kept together with its query.
        var name = XT.MD5ByString(url) + ".png?size=2";
        Assert.Equal(picture, File.ReadAllBytes(pictures.GetWebAssetsPath + "/" + name));
        // Restarting reads the folder again, so the picture now comes from disk, and the total
        // stays at 6 requests.
        pictures.OnAppStart();
        Assert.Equal([name], pictures.Downloaded);
        pictures.SetWebImage(moved, url);
        Assert.NotNull(moved.Sprite);
        XT.SetWebImage(moved, "");
        Assert.Null(moved.Sprite);
        Assert.Equal(6, web.Asked.Count);
    }

    [Fact]
    public void A_picture_that_can_not_be_stored_is_given_up_and_may_be_asked_for_again()
    {
        // The stored name keeps the extension, and 300 characters are more than common file
        // systems allow in a name, so writing fails after a good download.
        var url = web.Address + "/" + new string('x', 10) + "." + new string('y', 300);
        web.Answer = _ => picture;
        for (var round = 1; round <= 2; round++)
        {
            pictures.SetWebImage(NewImage(), url);
            client.StepUntil(() => pictures.Downloading.Count == 0);
            // The count rises by three in both rounds, so a failure is not remembered and does not
            // bar a later request.
            Assert.Equal((3 * round, 0, 0), (web.Asked.Count, pictures.Downloaded.Count, pictures.CacheImage.Count));
        }
    }

    [Fact]
    [SupportedOSPlatform("linux")]
    public void A_folder_that_can_not_be_read_fails_no_start()
    {
        const int nobody = 65534;
        var folder = new DirectoryInfo(pictures.GetWebAssetsPath);
        folder.UnixFileMode = UnixFileMode.None;
        // Root reads everything, so this thread is another member of its group meanwhile, who gets as far as the folder.
        folder.Parent!.UnixFileMode |= UnixFileMode.GroupExecute;
        folder.Parent.Parent!.UnixFileMode |= UnixFileMode.GroupExecute;
        // This changes the user for file access on the current thread alone and returns the
        // previous one. The call under test must therefore run on this same thread.
        var user = setfsuid(nobody);
        // The exception is caught and checked later, so the user and the mode are restored first.
        // The user comes back before the mode, because only the owner or root may change it, and
        // Dispose needs a readable folder.
        var failure = Record.Exception(pictures.OnAppStart);
        _ = setfsuid(user);
        folder.UnixFileMode = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        Assert.Null(failure);
        Assert.Contains(client.Log, line => line.StartsWith("Warning") && line.Contains("WebAssets"));
    }

    [DllImport("libc")]
    private static extern int setfsuid(int user);

    [Fact]
    public void The_loader_takes_one_file_after_another_and_tells_what_went_wrong()
    {
        web.Answer = path => path switch { "/bad" => null, "/slow" => WebStub.Silence, _ => WebStub.Text("file") };
        var failures = new List<WWWLoader.ErrorType>();
        var stored = "";
        // Routes are appended, not assigned, so a second success would show in the final
        // comparison.
        void Load(string path, string target, Func<byte[], bool>? validator = null) =>
            WWWLoader.Ins.CacheFile(web.Address + path, target, validator, (_, info) => stored += info.route_local, (error, _) => failures.Add(error));

        Load("/bad", "a");
        // The body is the four bytes of "file", so this validator refuses it.
        Load("/1", "b", body => body.Length == 5);
        Load("/2", "c", _ => throw new InvalidOperationException());
        Load("/3", "../d");
        Load("/4", "loaded/e");
        Assert.Equal(1, WWWLoader.Ins.Count);
        client.StepUntil(() => stored.Length > 0);

        Assert.Equal([WWWLoader.ErrorType.DownloadError, WWWLoader.ErrorType.ValidateFailed, WWWLoader.ErrorType.ValidateError, WWWLoader.ErrorType.CacheFailed], failures);
        // Only the failed download is repeated, three times after the first. A refused body, a
        // throwing validator and a target outside the patched copy are final at once.
        Assert.Equal(["/bad", "/bad", "/bad", "/bad", "/1", "/2", "/3", "/4"], web.Asked);
        Assert.Equal(("loaded/e", 0, 0), (stored, WWWLoader.Ins.Count, WWWLoader.Ins.count_of_downloader_in_work));
        Assert.Equal("file", File.ReadAllText(PatchedCopy.PathOf("loaded/e")!));
        // Four bodies of 4 bytes arrived. The three that were then rejected count as well, while
        // /bad adds nothing.
        Assert.Equal(16u, WWWLoader.Ins.TotalDownloadSize);
        File.Delete(PatchedCopy.PathOf("loaded/e")!);
    }

    [Fact]
    public void Speeds_are_taken_over_their_window()
    {
        var run = new UpdateMgr.SpeedInfo();
        foreach (var (time, size) in ((long, ulong)[])[(1000, 0), (2000, 2048), (2500, 2048), (6000, 1024 * 1024 * 3 + 2048)])
        {
            run.curSize = size;
            run.AddTime(time);
        }
        // The samples at 1000 and 2500 are gone. What remains spans 3 MB in 4 seconds, and 3072 KB
        // / 4 gives the 768 KB/s below.
        Assert.Equal([2000L, 6000], run.speedList.Select(sample => sample.Time));
        Assert.Equal("768.00 KB/s", run.SpeedStr());
        var loader = new SpeedInfo { list = [new(0, TimeUtil.NowMilliSecond - 4000), new(1000, TimeUtil.NowMilliSecond - 2000)] };
        loader.AddDownloadSize(3000);
        loader.UpdateSpeed();
        // The samples are set against the real clock, which runs on between these lines, so a
        // range is checked instead of one value.
        Assert.InRange(loader.GetSpeed(), 700, 1000);
        Assert.Equal("0.00 B/s", new UpdateMgr.SpeedInfo().SpeedStr());
        Assert.Equal(["1,023.00 B/s", "1.00 KB/s", "1.50 MB/s"], new[] { 1023f, 1024, 1024 * 1536 }.Select(SpeedInfo.TextOf));
    }
}
