/*
 * Runs the patch as a chain of steps, each entered through MoveStep: compare versions, fetch the
 * server's list, compare the files, download, finish. Message boxes hold the chain until the
 * player answers, and an error offers a way back to the version check. During the download step
 * HotPatch_Update has to be called again and again; it starts DownloadItems, looks at them and
 * decides how the run ends. All state is static and belongs to the screen in sceneController, so
 * StartHotPatch must come first, and ClearData wipes the state when the run finishes or its screen
 * goes.
 */
using System.Collections;
using System.Text;
using Brenn.Basic;
using Vexa;
using XCommon;
using XKit;
using XKit.UI;

/// <summary>
/// Brings the patched files up to date with the content server: its list is compared with the local one, and what differs is
/// downloaded, checked and listed. There is one run at a time, for the update screen that started it.
/// </summary>
public static partial class UpdateMgr
{
    public const int DOWNLOAD_COUNT_PARALLEL = 4;

    /// <summary>Seconds between two looks at speed and end.</summary>
    public const float UPDATE_RATE = 0.1f;

    /// <summary>
    /// Multiplied by the number of addresses: two addresses give six tries for the list.
    /// </summary>
    private const int ListTriesPerAddress = 3;
    private const int FileTriesPerAddress = 4;
    private const float ListTimeoutSeconds = 5;
    private const string LogFile = "hotfix_update_log.txt";

    /// <summary>
    /// Null while there is no run. The steps and the downloads use it without a check.
    /// </summary>
    public static UpdateSceneController? sceneController;
    public static StringBuilder LogStrs = new();
    /// <summary>
    /// Outlives ClearData, so that MoveStep can still compare the next step with the last one.
    /// </summary>
    public static HotPatchStep step;

    /// <summary>The server's list.</summary>
    public static Map<string, VersionFileItem> remoteMd5 = [];

    /// <summary>What is still to be started.</summary>
    public static Queue<VersionFileItem> needUpdateFileQueue = new();

    /// <summary>
    /// Set when the downloads begin and kept through an error, so above zero it means that this run
    /// may have changed files.
    /// </summary>
    public static int totalCount;

    /// <summary>Files that are done, well or not.</summary>
    public static int downloadCount;

    public static List<DownloadItem> downloadingList = [];
    /// <summary>
    /// Files that have used up their tries; one failed try does not bring a file here.
    /// </summary>
    public static List<DownloadItem> failList = [];
    public static SpeedInfo speedInfo = new();
    public static float update_timer;

    private static Routine? listDownload;
    /// <summary>
    /// The question asked last, kept so that StopHotPatch can close it before its buttons act on a
    /// run that is gone.
    /// </summary>
    private static MessageBox? box;

    public static void StartHotPatch(UpdateSceneController controller)
    {
        // Has to come before the controller is set, because it clears that field too.
        ClearData();
        sceneController = controller;
        LogStrs.Append('=', 28).Append("Hotfix UpdateMgr. \n");
        MoveStep(HotPatchStep.CheckVersion);
    }

    /// <summary>The screen of a run has gone, and the run with it.</summary>
    public static void StopHotPatch(UpdateSceneController controller)
    {
        // A screen that goes late must not end the run of a newer one. After a finished run the
        // field is null, and nothing is left to stop.
        if (!ReferenceEquals(controller, sceneController))
            return;
        if (box)
            box.Close();
        // Read before ClearData sets the count back to zero.
        var hasDownloaded = totalCount > 0;
        ClearData();
        // A run stopped during the version check would otherwise block the next start, as MoveStep
        // refuses to enter the same step twice.
        step = HotPatchStep.Unknow;
        // Half a patch must not be taken for the stored version; the next start would take it back too.
        if (hasDownloaded && !Application.IsQuitting)
            VersionMgr.Ins.CheckVersion(true);
    }

    /// <summary>Forgets the run, all but its step, and ends its requests.</summary>
    public static void ClearData()
    {
        listDownload?.StopWithWaits();
        // Items are dropped without a report to OnItemDownload, so their files count neither as
        // done nor as failed.
        foreach (var item in downloadingList)
            item.updatePatchRequestAsyn?.Dispose();
        (sceneController, listDownload, box) = (null, null, null);
        (LogStrs, remoteMd5, needUpdateFileQueue, downloadingList, failList, speedInfo) = (new(), [], new(), [], [], new());
        (totalCount, downloadCount, update_timer) = (0, 0, 0);
    }

    /// <param name="to">The next step.</param>
    /// <param name="args">For "Finish" and "Error" the text to show.</param>
    public static void MoveStep(HotPatchStep to, params object?[] args)
    {
        if (to == step)
        {
            LogMgr.LogError($"[error][HotPatch]. step same. step: {to}");
            Note($"[error]. MoveStep. step same. step: {to}");
            return;
        }
        var from = step;
        LogMgr.LogDebug(Note($"[log]. MoveStep: {from} -> {to}"));
        // Set before the step's work, since that work may call MoveStep again. With equal versions
        // CheckVersion goes on to Finish before it returns, and a later assignment would overwrite
        // that.
        step = to;
        switch (to)
        {
            case HotPatchStep.CheckVersion:
                ShowTip(UpdateText.ComparingVersions);
                CheckVersion();
                break;
            case HotPatchStep.DownloadMd5:
                listDownload = GameInitObject.Ins.StartRoutine(DownLoadMd5());
                break;
            case HotPatchStep.CheckMd5:
                CheckMd5();
                break;
            case HotPatchStep.DownloadPatch:
                // Tells the listeners that the downloads begin; Finish sends 1 for their end.
                // HotPatchView starts and stops its video by this.
                TriggerManager.Trigger(E_TriggerType.on_update, -1);
                ShowTip(UpdateText.Downloading);
                (totalCount, downloadCount, update_timer) = (needUpdateFileQueue.Count, 0, 0);
                (downloadingList, failList, speedInfo) = ([], [], new());
                // A try before this one may have filled the bar.
                sceneController!.HotPathView.ShowProgress(downloadCount, totalCount);
                break;
            case HotPatchStep.Finish:
                Finish(from, args);
                break;
            case HotPatchStep.Error:
                // Stored before the question, so the log is on disk even if the player leaves the
                // game here.
                StoreLog();
                // Needs a text as first argument. A retry compares everything again, so files
                // already stored and listed are not fetched twice.
                box = UpdateSceneController.AskForRetry(args[0]!.ToString()!, static () => MoveStep(HotPatchStep.CheckVersion));
                break;
        }
    }

    private static void Finish(HotPatchStep from, object?[] args)
    {
        TriggerManager.Trigger(E_TriggerType.on_update, 1);
        var controller = sceneController!;
        // The versions are stored only on this way, after every queued file has succeeded. The
        // other ways here changed no file and just hand on their text, or null if there is none.
        if (from == HotPatchStep.DownloadPatch)
        {
            VersionMgr.Ins.CheckFileRemoved(remoteMd5);
            VersionMgr.Ins.SaveVersionInfoToPersistentDir(controller.HotfixData!.AppVersion, controller.HotfixData.CodeVersion);
            controller.MoveStep(UpdateStep.Finish);
        }
        else
        {
            controller.MoveStep(UpdateStep.Finish, [args.FirstOrDefault()]);
        }
        // Comes last, because the lines above still need the server's list and the controller's
        // data.
        ClearData();
    }

    private static void ShowTip(string text) => sceneController!.HotPathView.ShowHotPatchTip(text, false);

    private static void Quit(MessageBox _) => Application.Quit();

    // ---- The log of the run, which is kept over its retries and stored when it fails

    private static string Note(string line)
    {
        // Gives the line back, so that a caller can note and log it in one expression.
        LogStrs.Append(line).Append('\n');
        return line;
    }

    private static void StoreLog()
    {
        try
        {
            Files.WriteStringIntoFile(LogStrs.ToString(), Application.PersistentDataPath + "/" + LogFile);
        }
        catch (Exception e)
        {
            // A full disk may be the very error that the player is to be told of.
            LogMgr.LogError("The update log can not be stored:", e.Message);
        }
    }

    // ---- What differs

    public static void CheckVersion()
    {
        var data = sceneController!.HotfixData!;
        var (code, app) = (VersionMgr.Ins.GetInitialCodeVersion(), VersionMgr.Ins.GetAppCacheVerion());
        LogMgr.LogInfo(Note($"[CheckVersion]. local: {code}-{app}; remote: {data.CodeVersion}-{data.AppVersion}"));
        // A different code version can't be patched: both answers end in quitting, one of them by
        // way of the download page.
        if (code != data.CodeVersion)
        {
            box = MessageBox.Create(UpdateText.NewProgram, _ => GetNewApplication(data.Download), Quit, null, true, false)
                .SetTitle(UpdateText.PatchTitle);
        }
        else
        {
            // Any difference counts, not just a higher number, so a server that goes back to an
            // older version is followed too.
            MoveStep(app == data.AppVersion ? HotPatchStep.Finish : HotPatchStep.DownloadMd5);
        }
    }

    private static void GetNewApplication(string address)
    {
        if (address.Length > 0)
            Browser.Open(address);
        Application.Quit();
    }

    /// <summary>Fetches the server's list, from the second address on and around.</summary>
    public static IEnumerator DownLoadMd5()
    {
        var addresses = sceneController!.HotfixData!.Uris;
        if (addresses.Count == 0)
        {
            LogMgr.LogError(Note("[error] DownLoadMd5: no md5 download link"));
            MoveStep(HotPatchStep.Error, "没有下载链接");
            yield break;
        }
        // Keeps old lists in caches on the way from being served.
        var fresh = $"?r{TimeUtil.NowSecond}={RandomHelper.Random(100000, 999999)}";
        var error = "";
        // Counting from 1 makes the second address the first one asked: with two addresses the
        // order is 1, 0, 1, 0, 1, 0. With a single address the index stays 0.
        for (var tries = 1; tries <= ListTriesPerAddress * addresses.Count; tries++)
        {
            var uri = $"{addresses[tries % addresses.Count]}/{FileLoaderUtil.GetPlatformPathName()}/{VersionMgr.md5FileName}{fresh}";
            using var request = WebRequest.Get(uri);
            request.TimeoutSeconds = ListTimeoutSeconds;
            yield return request.Send();
            if (request.Error is null)
            {
                LogMgr.LogDebug("md5 download success");
                Note("[log]. md5 download success");
                remoteMd5 = VersionMgr.Ins.ParseFromMd5Str(XT.GetUTF8String(request.Body)!, out _, out _, true);
                // Runs the whole comparison, up to the question to the player, before this routine
                // ends.
                MoveStep(HotPatchStep.CheckMd5);
                yield break;
            }
            // Overwritten by each failed try, so the player and the log get the last error only.
            error = "[error]. md5 download error:" + request.Error + uri;
        }
        LogMgr.LogError(Note(error));
        MoveStep(HotPatchStep.Error, UpdateText.NoList + error);
    }

    /// <summary>Collects the files that differ and asks the player. A bundle brings its manifest along, which never comes alone.</summary>
    public static void CheckMd5()
    {
        needUpdateFileQueue = new();
        var size = 0L;
        foreach (var file in remoteMd5.Values)
        {
            var local = VersionMgr.Ins.GetMD5ByFileName(file.name);
            // The "and" binds tighter than the "or": manifests are skipped in any case, other
            // files only if a local hash is known and equal. A file without a local hash is
            // therefore downloaded.
            if (IsBundleResourceAbManifest(file.name) || local.Length > 0 && local == file.md5)
                continue;
            LogMgr.LogDebug(Note($"[log] CheckMd5: need download {file.name}; remote md5 {file.md5}; local md5: {local}"));
            if (IsBundleResourceAb(file.name))
            {
                if (!remoteMd5.TryGetValue(file.name + ".manifest", out var manifest))
                {
                    LogMgr.LogError(Note("[error] manifest not found " + file.name));
                    continue;
                }
                // Manifest and bundle count as two files in both the number and the size: one
                // changed bundle makes a queue of 2.
                needUpdateFileQueue.Enqueue(manifest);
                size += manifest.size;
            }
            needUpdateFileQueue.Enqueue(file);
            size += file.size;
        }
        LogMgr.LogInfo(Note($"[log] CheckMd5. needUpdate file_list info. {needUpdateFileQueue.Count}/{remoteMd5.Count} {size / 1024f}"));
        if (needUpdateFileQueue.Count == 0)
        {
            LogMgr.LogError(Note("[log] CheckMd5. no file need to update"));
            MoveStep(HotPatchStep.Finish, UpdateText.UpToDate);
            return;
        }
        // From bytes to mebibytes: 3145728 bytes are shown as 3.
        var question = UpdateText.Patch(needUpdateFileQueue.Count, size / 1024f / 1024f);
        // The step stays CheckMd5 until the player agrees, and HotPatch_Update does nothing in the
        // meantime.
        box = MessageBox.Create(question, static _ => MoveStep(HotPatchStep.DownloadPatch), Quit, null, true, false).SetTitle(UpdateText.PatchTitle);
    }

    public static bool IsBundleResourceAb(string name) =>
        name.EndsWith(".ab", StringComparison.Ordinal) && name.Contains("bundleresources", StringComparison.Ordinal);

    /// <summary>
    /// No name passes both tests, since one ending in ".ab.manifest" does not end in ".ab".
    /// </summary>
    public static bool IsBundleResourceAbManifest(string name) =>
        name.EndsWith(".ab.manifest", StringComparison.Ordinal) && name.Contains("bundleresources", StringComparison.Ordinal);

    // ---- The downloads

    /// <summary>Called every frame.</summary>
    public static void HotPatch_Update(float delta)
    {
        if (step != HotPatchStep.DownloadPatch)
            return;
        FillDownloadData();
        // Backwards, because Updte may remove its own item through OnItemDownload; going forwards,
        // the item after it would be skipped.
        for (var i = downloadingList.Count - 1; i >= 0; i--)
            downloadingList[i].Updte();
        update_timer += delta;
        if (update_timer < UPDATE_RATE)
            return;
        update_timer = 0;
        // The sample has to be taken before SpeedStr reads the list in the next line.
        speedInfo.AddTime(TimeUtil.NowMilliSecond);
        sceneController!.HotPathView.ShowHotPatchTip($"{speedInfo.SpeedStr()} ({downloadCount}/{totalCount})", false);
        // Failed files count as done, so the run reaches its end in any case: with one failure
        // among ten files it stands at 10/10 and goes to Error.
        if (downloadCount < totalCount)
            return;
        if (failList.Count > 0)
            MoveStep(HotPatchStep.Error, UpdateText.FileFailed + failList[0].curDownloadFile.name);
        else
            MoveStep(HotPatchStep.Finish);
    }

    /// <summary>Starts one more, as long as there are less than four.</summary>
    public static void FillDownloadData()
    {
        // The count is tested first, so no file is taken from the queue while all places are full.
        // At one start per call, four calls fill them.
        if (downloadingList.Count >= DOWNLOAD_COUNT_PARALLEL || !needUpdateFileQueue.TryDequeue(out var file))
            return;
        var item = new DownloadItem(file);
        item.Download();
        downloadingList.Add(item);
    }

    public static void OnItemDownload(DownloadItem item)
    {
        // A report that comes after the step has changed is only logged, and the counts stay as
        // they are.
        if (step != HotPatchStep.DownloadPatch)
        {
            LogMgr.LogError(Note("[error].OnItemDownload: step is wrong."));
            return;
        }
        downloadCount++;
        // Frees the place for the next file in the queue.
        downloadingList.Remove(item);
        LogMgr.LogDebug(Note($"[log][DownloadItem] curDownload: {item.curDownloadFile.name}; state: {item.downloadState}"));
        // A failure does not stop the other downloads; it is judged when all files are done.
        if (item.downloadState == DownloadItem.DownloadState.Fail)
            failList.Add(item);
        sceneController!.HotPathView.ShowProgress(downloadCount, totalCount);
    }
}
