/*
 * Brings one listed file from the content server into the patched copy. Download sends a request,
 * and Updte, called from HotPatch_Update, watches it until it is done. Take then checks the bytes,
 * stores them and enters them in the local list. A failed try leads straight to the next one
 * inside Updte, so OnItemDownload hears of the file once, with its final state. The bytes received
 * go into the speedInfo that all items of the run share.
 */
using Brenn.Basic;
using Vexa;
using XKit;

public static partial class UpdateMgr
{
    /// <summary>One file on its way, over all its tries; each goes to the next address.</summary>
    public class DownloadItem(VersionFileItem file)
    {
        public enum DownloadState
        {
            Waiting = 0,
            Downloading = 1,
            Success = 2,
            Fail = 3,
        }

        private const long StallMilliseconds = 5000;

        public VersionFileItem curDownloadFile = file;
        public DownloadState downloadState;
        /// <summary>
        /// Null whenever no try is running. ClearData disposes of it when the run ends early.
        /// </summary>
        public WebRequest? updatePatchRequestAsyn;

        /// <summary>Tries that have been started.</summary>
        public int downTimes;

        public ulong lastDownloadedBytes;

        /// <summary>When something last arrived, in milliseconds.</summary>
        public long lastTimeout;

        private static IList<string> Addresses => sceneController!.HotfixData!.Uris;

        /// <summary>Far more than the list says; a list that is a little off keeps no sound file out.</summary>
        private long SizeLimit => curDownloadFile.size > 0 ? 2L * curDownloadFile.size + (1 << 20) : WebRequest.LargeFileLimit;

        /// <summary>
        /// Needs the request of the try before to be cleared, which Updte does before it calls this
        /// again.
        /// </summary>
        public void Download()
        {
            if (updatePatchRequestAsyn is not null)
            {
                EngineLog.Error("updatePatchRequestAsyn != null");
                return;
            }
            lastDownloadedBytes = 0;
            downloadState = DownloadState.Downloading;
            lastTimeout = TimeUtil.NowMilliSecond;
            // downTimes still counts only the earlier tries here, so with two addresses the tries
            // use 0, 1, 0, 1 and so on.
            var address = Addresses[downTimes % Addresses.Count];
            updatePatchRequestAsyn = WebRequest.Get($"{address}/{FileLoaderUtil.GetPlatformPathName()}/{curDownloadFile.name}");
            updatePatchRequestAsyn.SizeLimit = SizeLimit;
            updatePatchRequestAsyn.Send();
            downTimes++;
        }

        /// <summary>Looks at the running try.</summary>
        public void Updte()
        {
            if (updatePatchRequestAsyn is not { } request)
                return;
            // Comes before the look at IsDone, so that the last bytes of a finished request still
            // count for the speed.
            WatchProgress(request);
            if (!request.IsDone)
                return;
            var failure = Take(request);
            downloadState = failure is null ? DownloadState.Success : DownloadState.Fail;
            // Cleared before the retry below, as Download refuses to start while a request is
            // held. Disposal waits until Take has read the body and the error.
            updatePatchRequestAsyn = null;
            request.Dispose();
            if (failure is not null)
            {
                EngineLog.Warning(Note(failure));
                // With two addresses a file gets 4 * 2 = 8 tries before it counts as failed.
                if (downTimes < FileTriesPerAddress * Addresses.Count)
                {
                    Download();
                    return;
                }
                EngineLog.Error(failure);
            }
            OnItemDownload(this);
        }

        /// <summary>Gives up a try that has stalled: the first after 5 seconds, the next after 10, and so on.</summary>
        private void WatchProgress(WebRequest request)
        {
            var received = request.BytesReceived;
            var now = TimeUtil.NowMilliSecond;
            if (received != lastDownloadedBytes)
            {
                // Bytes of failed tries count too: this measures the traffic, not the finished
                // files.
                speedInfo.curSize += received - lastDownloadedBytes;
                lastTimeout = now;
            }
            else if (!request.IsDone && now - lastTimeout > downTimes * StallMilliseconds)
            {
                // Only aborts. The try is judged in Updte once the request is done, like any
                // other.
                request.Abort();
                LogMgr.LogWarning($"DownloadItem.Updte [{request.Url}] timeout[{now - lastTimeout}][{downTimes}] Abort");
            }
            lastDownloadedBytes = received;
        }

        /// <summary>Checks, stores and lists what has come; gives what went wrong.</summary>
        private string? Take(WebRequest request)
        {
            // The order matters: bytes with a wrong hash never reach the disk, and the new hash is
            // listed only after the file is written. A failure on the way leaves the old entry, so
            // a later comparison finds the file again.
            var head = $"[error][DownloadItem.Updte] downTimes[{downTimes}] ";
            if (request.Error is { } error)
                return $"{head}download[{request.Url}] error: {error}";
            if (request.Body.Length == 0)
                return $"{head}download's size == 0.\nurl: {request.Url}";
            if (!Patch_Valid(request.Body))
                return $"{head}valid fail.\nurl: {request.Url}";
            if (!Patch_Cache(request.Body))
                return $"{head}cache fail.\nurl: {request.Url}";
            var file = curDownloadFile;
            return VersionMgr.Ins.SetNewFileInfo(file.name, file.md5, file.md5x!, file.size)
                ? null
                : $"{head}change md5 fail.\nurl: {request.Url};\nmdx: {file.md5x}";
        }

        public bool Patch_Valid(byte[] bytes) => XT.MD5ByBytes(bytes) == curDownloadFile.md5x;

        public bool Patch_Cache(byte[] bytes)
        {
            var path = PatchedCopy.PathOf(curDownloadFile.name);
            if (path is null)
                return false;
            // An exception becomes a failed try, which can be repeated, instead of breaking off
            // the update loop.
            try
            {
                ReplacedFiles.Change(curDownloadFile.name, () => Files.WriteBytesIntoFile(bytes, path));
                return true;
            }
            catch (Exception e)
            {
                LogMgr.LogError(Note($"[error][DownloadItem.Patch_Cache] cache error. path_local: {path}; message: {e.Message}; StackTrace: {e.StackTrace}"));
                return false;
            }
        }
    }
}
