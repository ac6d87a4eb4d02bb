/*
 * Plays the update screen through against a stubbed web: version check, list, confirmation,
 * downloads, storing and the next start. The constructor prepares shipped files, texts and a reply
 * that offers version 5; a test then publishes files, changes the reply or single answers, opens
 * the screen and steps the client until a box or a step of the update appears. UpdateMgr,
 * VersionMgr and ConstMgr hold static state, so Dispose puts back what the constructor set up.
 * Most tests go through Open, WaitForBox and Confirm, in that order.
 */
using Brenn.Basic;
using CfgGen;
using Google.Protobuf;
using Orlith;
using Vexa;
using Vexa.UI;
using XKit;
using XKit.UI;
using Xunit;

namespace Tests;

/// <summary>The update screen with an account server and two content servers, "/a" and "/b", that are one.</summary>
public sealed class UpdateScreenTests : IDisposable
{
    /// <summary>
    /// The path under which the account server is asked for the version; Serve answers it and the
    /// tests count it.
    /// </summary>
    private const string Verification = "/account:0/9001";

    private readonly RunningClient client;
    private readonly WebStub web = new();
    /// <summary>
    /// Encoded anew for every request, so a test can change it between two attempts.
    /// </summary>
    private readonly A2C_Verification reply;
    /// <summary>
    /// What md5.txt lists. It is separate from the files themselves, so a listed file can be
    /// missing, broken or of another size.
    /// </summary>
    private readonly List<Json> serverList = [];
    /// <summary>
    /// Answers by file name for both content servers, or by full path for one of them. A null makes
    /// the request fail.
    /// </summary>
    private readonly Dictionary<string, byte[]?> files = [];
    private UpdateSceneController? screen;

    public UpdateScreenTests(RunningClient client)
    {
        this.client = client;
        // Nobody enters the game here.
        RunningClient.UseModules();
        ConstMgr.ServerAllAddress.Add(web.Address + "/account");
        ConstMgr.Language = "zh";
        WriteText(9000744, 1001, "no answer");
        WriteText(9000737, 1002, "refused");
        WriteText(9000205, 1003, "{0} files, {1} MB");
        WriteText(9001060, 1004, "failed: ");
        WriteText(9000204, 1005, "nothing to do");

        // The files the program is shipped with. They have to be there before WriteResourceList,
        // which makes the shipped list from them.
        client.Write("android/same.txt", "same");
        client.Write("android/gone.txt", "gone");
        client.Write("android/bundleresources/x.ab.manifest", "x manifest");
        client.WriteResourceList();
        // Drops what an earlier test may have downloaded, as it would count as already fetched;
        // clearing the log afterwards leaves the tests their own lines.
        VersionMgr.Ins.RemoveDownloadCache(true);
        client.Log.Clear();

        reply = new() { Error = new() { Code = ErrorSign.success }, Hotfix = new() { Enable = true, CodeVersion = 3, AppVersion = 5, Uris = { web.Address + "/a", web.Address + "/b" } } };
        web.Answer = Serve;
    }

    public void Dispose()
    {
        // The screen goes first and gets a frame to end its requests while the web server still
        // answers.
        if (screen)
            EngineObject.DestroyImmediate(screen.SceneObject);
        client.Host.Step();
        web.Dispose();
        GameInitObject.Ins.DoModuleOnExitGame();
        RunningClient.UseOwnModules();
        ConstMgr.ServerAllAddress.Clear();
        ConstMgr.Language = "";
        // The shipped files are deleted before the list is written again, so that it no longer
        // names them.
        foreach (var file in (string[])["same.txt", "gone.txt", "bundleresources/x.ab.manifest"])
            File.Delete(Application.StreamingAssetsPath + "/android/" + file);
        client.WriteResourceList();
        VersionMgr.Ins.RemoveDownloadCache(true);
    }

    private static void WriteText(uint id, uint text, string zh)
    {
        // A text is found in three steps: the id leads to a text number, stored as a string, that
        // to a translation number, and that to the words. One number serves for both middle steps
        // here.
        OtherModule.Ins.StrExtracter!.Datas[id] = new str_extracter { Text = text.ToString() };
        OtherModule.Ins.Text!.Datas[text] = new text { I18NID = (int)text };
        OtherModule.Ins.I18N!.Datas[text] = new text_i18n { Zh = zh };
    }

    private byte[]? Serve(string path)
    {
        // The order matters: an answer for the full path comes before the list and before the file
        // name, so a test can let one server fail or send something else while the other works.
        // The reply is preceded by its opcode, as the client expects it.
        if (path == Verification)
            return [.. BitConverter.GetBytes(Opcode.A2C_Verification), .. reply.ToByteArray()];
        if (files.TryGetValue(path, out var special))
            return special;
        if (path.EndsWith("/md5.txt"))
            return WebStub.Text(Json.Create().Add("filesMd5", Json.Create([.. serverList])).Serialize());
        // The name is what follows the last "android/", eight characters long; both servers
        // thereby offer the same files.
        return files.GetValueOrDefault(path[(path.LastIndexOf("android/") + 8)..]);
    }

    /// <summary>A file on the content server.</summary>
    private void Publish(string name, string md5, string? content = null, int size = 1 << 20)
    {
        // The content defaults to the name. "md5" is a mere label by which versions are compared,
        // where "1" matches the shipped files, whereas "md5x" is the real hash of the content. The
        // size is what the list claims, 1 MB by default, and not the true length.
        content ??= name;
        serverList.Add(Json.Create().Add("name", name).Add("md5", md5).Add("md5x", XT.MD5ByString(content)).Add("size", size));
        files[name] = WebStub.Text(content);
    }

    private void Open()
    {
        screen = new SceneObject("update").AddComponent<UpdateSceneController>();
        Assert.Equal(UpdateStep.Init, screen.Step);
    }

    /// <summary>
    /// Null while no box is open, which is what WaitForBox waits on and some tests assert.
    /// </summary>
    private static MessageBox? Box => DefaultSceneObjectInfo.LayoutDialogTrans.GetComponentInChildren<MessageBox>();

    private string WaitForBox()
    {
        // Any open box ends the wait, also one that was just confirmed; tests that expect a second
        // box let a frame pass first.
        client.StepUntil(() => Box is not null);
        return Box!.textContent.Content;
    }

    private static void Confirm() => Box!.OnClickConfirm(Box.btnConfirm);

    private string Tip => screen!.HotPathView.widget.text_tip.Content;

    /// <summary>
    /// Counts exact paths, so the two content servers are told apart.
    /// </summary>
    private int Asked(string path) => web.Asked.Count(asked => asked == path);

    [Fact]
    public void A_newer_version_is_fetched_checked_and_listed()
    {
        var raised = new List<object?>();
        TriggerManager.AddTrigger(E_TriggerType.on_update, raised.Add);
        // Of six listed files three are to be fetched; those marked "1" are already there as
        // shipped. z.ab is listed without a manifest and y.ab.manifest without its bundle, and
        // neither is known at the next start.
        Publish("same.txt", "1");
        Publish("Doc/new.txt", "2");
        Publish("bundleresources/x.ab", "2");
        Publish("bundleresources/x.ab.manifest", "1");
        Publish("bundleresources/y.ab.manifest", "2");
        Publish("bundleresources/z.ab", "2");
        // The list is asked of "/b" first, which fails, and then of "/a". For Doc/new.txt it is
        // "/a" that sends content not matching the listed hash, so the file is fetched again from
        // "/b".
        files["/b/android/md5.txt"] = null;
        files["/a/android/Doc/new.txt"] = WebStub.Text("broken on the way");

        Open();
        Assert.False(screen!.HotPathView.Btn_Fix.TouchEnable);
        Assert.Equal("3 files, 3.00 MB", WaitForBox());
        // The request skipped is the one to the account server.
        Assert.Equal(["/b/android/md5.txt", "/a/android/md5.txt"], web.Asked.Skip(1));
        Confirm();
        client.StepUntil(() => screen.Step == UpdateStep.Finish);
        TriggerManager.RemoveTrigger(E_TriggerType.on_update, raised.Add);

        // The trigger is raised with -1 when the update begins and with 1 when it ends.
        Assert.Equal([-1, 1], raised);
        // Three requests came before the confirmation, for the version and twice for the list. The
        // four after it are Doc/new.txt from both servers and one for each of the other two files.
        Assert.Equal((1, 1, 4 + 3), (Asked("/a/android/Doc/new.txt"), Asked("/b/android/Doc/new.txt"), web.Asked.Count));
        Assert.Equal("Doc/new.txt", FileLoader.LoadFileStringByRelativePath("Doc/new.txt"));
        Assert.True(screen.HotPathView.Btn_Fix.TouchEnable);
        Assert.Equal("[Version] Code: 3 - App: 5", screen.HotPathView.Text_ver.Content);

        // As the next start finds it.
        VersionMgr.Ins.CheckVersion(true);
        Assert.Equal((5, 3), (VersionMgr.Ins.versionInCache, VersionMgr.Ins.codeInCache));
        Assert.Equal(["Doc/new.txt", "bundleresources/x.ab", "bundleresources/x.ab.manifest", "same.txt"], VersionMgr.Ins.nameToPathInDownload.Keys.Order(StringComparer.Ordinal));
    }

    [Fact]
    public void Files_that_fail_are_tried_everywhere_and_a_retry_fetches_only_them()
    {
        Publish("good.txt", "2");
        Publish("bad.txt", "2");
        // A name that leads out of the download folder. In the request the dots are resolved, so
        // the answer has to be entered under "/a/evil.txt" and "/b/evil.txt"; it is delivered, but
        // must not be written.
        Publish("../evil.txt", "2");
        files["bad.txt"] = null;
        files["/a/evil.txt"] = files["/b/evil.txt"] = files["../evil.txt"];
        Open();
        WaitForBox();
        Confirm();
        client.Host.Step();
        Assert.StartsWith("failed: ", WaitForBox());
        // A failing file is tried four times on both servers before the update gives up, while the
        // good one is fetched once.
        Assert.Equal((4, 4, 1), (Asked("/a/android/bad.txt"), Asked("/b/android/bad.txt"), Asked("/a/android/good.txt")));
        Assert.Equal((4, false), (Asked("/a/evil.txt"), File.Exists(Application.PersistentDataPath + "/evil.txt")));
        Assert.Contains("bad.txt; state: Fail", File.ReadAllText(Application.PersistentDataPath + "/hotfix_update_log.txt"));

        // Index 2 is the evil file, the third one published. With bad.txt repaired as well, the
        // next attempt can succeed.
        serverList.RemoveAt(2);
        files["bad.txt"] = WebStub.Text("bad.txt");
        Confirm();
        client.Host.Step();
        // The good file was kept from the failed attempt, so one file remains, and its count of
        // requests stays at 1.
        Assert.Equal("1 files, 1.00 MB", WaitForBox());
        Confirm();
        client.StepUntil(() => screen!.Step == UpdateStep.Finish);
        Assert.Equal(1, Asked("/a/android/good.txt"));
    }

    private void StartDownloads()
    {
        Open();
        WaitForBox();
        Confirm();
        // Leaves the update in the middle of its downloads: the first have been started, and the
        // test decides how they go on.
        client.Host.Step();
    }

    private void Close()
    {
        EngineObject.DestroyImmediate(screen!.SceneObject);
        client.Host.Step();
    }

    /// <summary>
    /// Version 6 changes item.data, drops old.data and adds a file that never arrives. Broken off
    /// before the new list is stored, the patch must fall back to version 5 with both its files;
    /// afterwards it must stay at 6, without the file that never came.
    /// </summary>
    [Theory]
    [InlineData("its screen goes", 5)]
    [InlineData("killed while downloading", 5)]
    [InlineData("killed before the list is stored", 5)]
    [InlineData("killed after the list is stored", 6)]
    public void A_patch_that_is_broken_off_leaves_one_whole_version(string end, int version)
    {
        Publish("item.data", "5", "item 5");
        Publish("old.data", "5", "old 5");
        StartDownloads();
        client.StepUntil(() => screen!.Step == UpdateStep.Finish);
        Close();

        reply.Hotfix.AppVersion = 6;
        serverList.Clear();
        Publish("item.data", "6", "item 6");
        Publish("slow.data", "6");
        files["slow.data"] = WebStub.Silence;
        StartDownloads();
        // One file is through and the slow one is pending, so item.data has already been replaced.
        // Going back to version 5 therefore means restoring its old content.
        client.StepUntil(() => UpdateMgr.downloadCount == 1);
        Assert.Equal("item 6", FileLoader.LoadFileStringByRelativePath("item.data"));
        // Both ends that mention the list have passed the step that removes files the new list no
        // longer names, so old.data must be restorable too.
        if (end.Contains("list"))
            VersionMgr.Ins.CheckFileRemoved(UpdateMgr.remoteMd5);
        if (end.Contains("after"))
        {
            // The folder android.replaced is moved out of the way while the version is stored and
            // then put back. That gives the state of a program killed after the list was written,
            // with the replaced files still lying around.
            var (replaced, copy) = (Application.PersistentDataPath + "/android.replaced", Application.PersistentDataPath + "/copy");
            Directory.Move(replaced, copy);
            VersionMgr.Ins.SaveVersionInfoToPersistentDir(6, 3);
            Directory.Move(copy, replaced);
        }
        // A killed program gets no chance to tidy up, so the next start's version check has to do
        // it; a closed screen does it itself.
        if (end.StartsWith("killed"))
            VersionMgr.Ins.CheckVersion(true);
        else
            Close();

        Assert.Equal(version, VersionMgr.Ins.versionInCache);
        Assert.Equal(version == 5 ? ["item 5", "old 5"] : ["item 6"], VersionMgr.Ins.nameToPathInDownload.Keys.Order().Select(FileLoader.LoadFileStringByRelativePath));
        Assert.False(Directory.Exists(Application.PersistentDataPath + "/android.replaced"));
    }

    /// <summary>
    /// A file named like the list is refused, and so is one of 2 MB that is listed with 10 bytes. A
    /// listed size of 0 sets no limit, so the same 2 MB pass.
    /// </summary>
    [Theory]
    [InlineData("md5.txt", 10, 10, "cache fail")]
    [InlineData("large.data", 2 << 20, 10, "larger than")]
    [InlineData("large.data", 2 << 20, 0, null)]
    public void A_file_is_refused_that_would_replace_the_list_or_is_far_larger_than_listed(string name, int length, int listed, string? failure)
    {
        // Publish enters "md5.txt" under its bare name, which Serve looks up after the list, so
        // the screen still gets the real list until the full paths are set below.
        Publish(name, "2", new('x', length), listed);
        var stored = File.ReadAllText(VersionMgr.Ins.GetMd5PathInPersistentDir());
        Open();
        WaitForBox();
        // From here on "md5.txt" is the file, not the list.
        files["/a/android/" + name] = files["/b/android/" + name] = files[name];
        Confirm();
        client.StepUntil(() => UpdateMgr.step is HotPatchStep.Error or HotPatchStep.Finish);
        Assert.Equal(failure is null, UpdateMgr.step == HotPatchStep.Finish);
        if (failure is null)
            return;
        Assert.Contains(failure, UpdateMgr.LogStrs.ToString());
        // The stored list must be untouched, since the next start relies on it to know which files
        // are there.
        Assert.Equal(stored, File.ReadAllText(VersionMgr.Ins.GetMd5PathInPersistentDir()));
    }

    [Fact]
    public void A_start_that_fails_on_a_patched_table_is_made_again_from_the_shipped_one()
    {
        // The download itself succeeds, as the hash fits the content; it is the parser that
        // rejects the table at the next start.
        Publish("Doc/excel/text_i18n.data", "2", "\n\u007fcut");
        StartDownloads();
        client.StepUntil(() => screen!.Step == UpdateStep.Finish);
        Close();

        // From here the program's own modules start as in a real launch. The exception is logged,
        // the patch is dropped, hence version 0, and the shipped table supplies the words.
        RunningClient.UseOwnModules();
        client.Log.Clear();
        GameInitObject.Ins.StartModules();
        Assert.Contains(client.Log, line => line.StartsWith("Exception: InvalidProtocolBufferException"));
        Assert.Equal((0, "你好"), (VersionMgr.Ins.versionInCache, OtherModule.Ins.I18N!.Datas[5].Zh));
    }

    [Fact]
    public void Mistakes_in_the_screens_own_texts_keep_no_patch_out_and_the_repair_button_drops_it()
    {
        // Formatting this text fails, because it has a stray brace and asks for an argument that
        // isn't given; the entry below is no number where one is expected. The box must appear and
        // the download finish nevertheless.
        WriteText(9000205, 1003, "{0} files, {2} MB}");
        OtherModule.Ins.StrExtracter!.Datas[9000659] = new() { Text = "x" };
        Publish("item.data", "5");
        StartDownloads();
        client.StepUntil(() => screen!.Step == UpdateStep.Finish);
        OtherModule.Ins.StrExtracter.Datas.Remove(9000659);
        Assert.Equal(5, VersionMgr.Ins.versionInCache);

        screen!.OnBtnClean(screen.HotPathView.Btn_Fix);
        // Confirming the repair removes the downloaded files and starts the screen over, so it is
        // back at Init with version 0.
        Confirm();
        Assert.Equal((UpdateStep.Init, 0, false), (screen.Step, VersionMgr.Ins.versionInCache, File.Exists(PatchedCopy.PathOf("item.data"))));
    }

    /// <summary>
    /// A different code version or a missing address ends the attempt before a list is requested.
    /// Without a list the two servers are asked six times in all before the player is told.
    /// </summary>
    [Theory]
    [InlineData("other code", "new program", 0)]
    [InlineData("no address", "没有下载链接", 0)]
    [InlineData("no list", "no list: [error]. md5 download error:", 6)]
    public void The_player_is_told_why_there_is_no_patch(string why, string told, int tries)
    {
        WriteText(9000093, 1006, "new program");
        WriteText(9000118, 1007, "no list: ");
        files["/a/android/md5.txt"] = files["/b/android/md5.txt"] = null;
        if (why == "other code")
            reply.Hotfix.CodeVersion = 4;
        if (why == "no address")
            reply.Hotfix.Uris.Clear();
        Open();
        Assert.StartsWith(told, WaitForBox());
        Assert.Equal(tries, web.Asked.Count(path => path.EndsWith("md5.txt")));
    }

    /// <summary>
    /// Files that never answer show how many downloads run at once and when one is repeated.
    /// </summary>
    [Fact]
    public void A_stalled_download_is_given_up_later_each_time_and_ends_with_its_screen()
    {
        for (var i = 0; i < 6; i++)
        {
            Publish("slow" + i, "2");
            files["slow" + i] = WebStub.Silence;
        }
        Open();
        WaitForBox();
        Confirm();
        client.Host.Step();
        // One download is started per frame, up to four at a time; the other two of the six wait
        // in the queue.
        Assert.Single(UpdateMgr.downloadingList);
        client.Host.Step(9);
        Assert.Equal((4, 2), (UpdateMgr.downloadingList.Count, UpdateMgr.needUpdateFileQueue.Count));

        var item = UpdateMgr.downloadingList[0];
        // Moves the item's last sign of life into the past instead of waiting. The first try is
        // given up after 5 seconds, the second after 10: 4000 changes nothing, 5001 starts try 2,
        // another 5001 is now too short, and 10001 starts try 3.
        foreach (var (stalled, tries) in ((int, int)[])[(4000, 1), (5001, 2), (5001, 2), (10001, 3)])
        {
            item.lastTimeout = TimeUtil.NowMilliSecond - stalled;
            client.Host.Step();
            Assert.Equal(tries, item.downTimes);
        }

        // Held here because the list is emptied with the screen, and the request itself must have
        // ended as well. The steps that follow would bring out a download that still runs on.
        var request = item.updatePatchRequestAsyn!;
        EngineObject.DestroyImmediate(screen!.SceneObject);
        Assert.True(request.IsDone && UpdateMgr.downloadingList.Count == 0);
        client.Host.Step(20);

        Open();
        // Nothing of the broken-off attempt counts as fetched, so all six are offered again. A box
        // that is still open goes with its screen.
        Assert.Equal("6 files, 6.00 MB", WaitForBox());
        EngineObject.DestroyImmediate(screen.SceneObject);
        Assert.Null(Box);
    }

    /// <summary>
    /// The screen finishes without a box in all four cases. A null tip is not compared.
    /// </summary>
    [Theory]
    [InlineData("off", null)]
    [InlineData("same version", "")]
    [InlineData("no list", "nothing to do")]
    [InlineData("nothing new", "nothing to do")]
    public void Without_anything_to_fetch_the_screen_is_done(string why, string? tip)
    {
        Publish("same.txt", "1");
        reply.Hotfix.Enable = why != "off";
        if (why == "same version")
            reply.Hotfix.AppVersion = 0;
        // The server answers, but with a page instead of a list. Unlike a failed request, this
        // counts as nothing to fetch.
        if (why == "no list")
            files["/b/android/md5.txt"] = WebStub.Text("<html>");
        Open();
        client.StepUntil(() => screen!.Step == UpdateStep.Finish);
        if (tip is not null)
            Assert.Equal(tip, Tip);
        Assert.Equal(0, VersionMgr.Ins.versionInCache);
        Assert.Null(Box);
    }

    [Fact]
    public void The_player_may_ask_the_account_server_again()
    {
        // Three attempts fail in turn, for want of an address, for want of an answer and with an
        // error code, and the fourth gets a reply without patch data, which ends the update. The
        // first never reached the server, so it is asked three times.
        ConstMgr.ServerAllAddress.Clear();
        Open();
        Assert.Equal("no answer", WaitForBox());
        ConstMgr.ServerAllAddress.Add(web.Address + "/account");
        web.Answer = static _ => null;
        Confirm();
        client.Host.Step();
        Assert.Equal("no answer", WaitForBox());
        web.Answer = Serve;
        reply.Error.Code = 7;
        Confirm();
        client.Host.Step();
        Assert.Equal("refused", WaitForBox());
        reply.Error.Code = ErrorSign.success;
        reply.Hotfix = null;
        Confirm();
        client.StepUntil(() => screen!.Step == UpdateStep.Finish);
        Assert.Contains(client.Log, line => line.Contains("no hotfix data"));
        Assert.Equal(3, Asked(Verification));
    }

    [Fact]
    public void The_video_runs_behind_the_still_picture_on_its_channel()
    {
        PlatformSetting.Ins.webHost = web.Address;
        // The clip is 54 by 96 pixels, and its width of 54 is how the test recognises the video in
        // the picture below.
        files["/testserver/WebAssets/op.mp4"] = Ffmpeg.Make(".mp4", "-f lavfi -i color=blue:54x96:10:60");
        // The patch waits for its list meanwhile.
        files["/a/android/md5.txt"] = files["/b/android/md5.txt"] = WebStub.Silence;
        Open();
        client.Host.Step();
        var view = screen!.HotPathView;
        Assert.Equal(((RectTransform)view.Transform).Rect.height, view.rt_video.Rect.height);
        // Raised by hand, as the waiting update doesn't get any further. On the default channel
        // the video must not start.
        TriggerManager.Trigger(E_TriggerType.on_update, -1);
        Assert.False(view.vp.IsPlaying);
        ConstMgr.Channel = ChannelType.CtKasto;
        TriggerManager.Trigger(E_TriggerType.on_update, -1);
        // The still picture stays until the video has something to show, so that the player
        // doesn't see an empty area.
        Assert.True(view.vp.IsPlaying && view.rt_bg.SceneObject.ActiveSelf);
        client.StepUntil(() => !view.rt_bg.SceneObject.ActiveSelf);
        Assert.True(view.rt_video.GetComponent<RawImage>() is { Enabled: true, Texture.Width: 54 });
        view.vp.Stop();
        // A video that is started again goes through the same order: first the still picture, then
        // the film.
        TriggerManager.Trigger(E_TriggerType.on_update, -1);
        Assert.True(view.rt_bg.SceneObject.ActiveSelf);
        client.StepUntil(() => !view.rt_bg.SceneObject.ActiveSelf);
        // The end of the update stops the video and brings the still picture back. The channel and
        // the host are static and not among the settings Dispose clears itself, so they are set
        // back here.
        TriggerManager.Trigger(E_TriggerType.on_update, 1);
        (ConstMgr.Channel, PlatformSetting.Ins.webHost) = (0, "");
        Assert.False(view.vp.IsPlaying || view.rt_video.SceneObject.ActiveSelf);
        Assert.True(view.rt_bg.SceneObject.ActiveSelf);
    }

    [Fact]
    public void The_loading_bar_refuses_what_is_too_much_and_is_silent_once_closed()
    {
        var bar = PreGameLoader.Creator();
        for (var i = 0; i < 3; i++)
            bar.AddProgress(PreGameLoader.LoadType.LuaModule, 1f / 3 * 66, true);
        Assert.Equal("64<size=24>%</size>", bar.widget.text_progress.Content);
        // The part of OtherModule is limited to 6, so adding 7 is logged as out of bounds.
        bar.AddProgress(PreGameLoader.LoadType.OtherModule, 7, false);
        Assert.Contains(client.Log, line => line.Contains("progress is out bounds. type: OtherModule. cur: 7; hope: 6."));
        bar.EndLoad();
        // Once the loading has ended, even an amount within bounds must not open the bar again.
        bar.AddProgress(PreGameLoader.LoadType.OtherModule, 6, false);
        Assert.False(bar.isLoadScene);
    }
}
