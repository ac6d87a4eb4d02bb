using System.Collections;
using Brenn.Basic;
using Vexa;

namespace XKit;

/// <summary>Downloads files into the patched copy, one after another, and keeps a record of each.</summary>
public partial class WWWLoader
{
    private const int Retries = 3;
    private const float SpeedInterval = 0.1f;

    public static readonly Seq<CacheInfo> cache_info_seq = [];

    public Map<string, WebRequest> downloader = [];
    public int count_of_downloader_in_work;
    public SpeedInfo speedInfo = new();

    public static WWWLoader Ins { get; } = new();

    public ulong TotalDownloadSize { get; set; }
    public int Count => downloader.Count;

    /// <param name="routeRemote">The address.</param>
    /// <param name="route">The file's path in the patched copy.</param>
    /// <param name="Validator">Whether what came is acceptable.</param>
    /// <param name="CachedCallback">Called once the file is stored.</param>
    /// <param name="OnFailed">Gets the kind of the failure and a text.</param>
    public bool CacheFile(string routeRemote, string route, Func<byte[], bool>? Validator, Action<byte[], CacheInfo>? CachedCallback, Action<ErrorType, string>? OnFailed)
    {
        GameInitObject.Ins.StartRoutine(Download(new CacheInfo(routeRemote, route), Validator, CachedCallback, OnFailed));
        return true;
    }

    private IEnumerator Download(CacheInfo info, Func<byte[], bool>? validator, Action<byte[], CacheInfo>? cachedCallback, Action<ErrorType, string>? onFailed)
    {
        cache_info_seq.Add(info);
        while (count_of_downloader_in_work > 0)
            yield return null;
        if (downloader.ContainsKey(info.route_remote))
        {
            Fail(info, ErrorType.DownLoaderExist, info.route_remote, onFailed);
            yield break;
        }
        info.status = Status.Created;
        count_of_downloader_in_work++;
        WebRequest request;
        for (var retries = Retries; ; retries--)
        {
            request = Create(info);
            info.status = Status.Established;
            request.Send();
            while (!request.IsDone)
            {
                CountBytes(info, request);
                yield return null;
            }
            CountBytes(info, request);
            info.status = Status.Downloaded;
            info.download_time_cost = (float)(DateTime.Now - info.start_time).TotalSeconds;
            if (request.Error is null || retries == 0)
                break;
            request.Dispose();
        }
        if (request.Error is { } error)
            Fail(info, ErrorType.DownloadError, error, onFailed);
        else if (request.Body.Length == 0)
            Fail(info, ErrorType.DownloadError, XT.ParseStr("download size = 0, ##0## ", info.route_remote)!, onFailed);
        else if (Finish(info, request.Body, validator, cachedCallback) is var (kind, message))
            Fail(info, kind, message, onFailed);
    }

    private WebRequest Create(CacheInfo info)
    {
        LogMgr.LogDebug("[CreateDownloader] " + info.route_remote);
        // What a failed try has brought doesn't count.
        TotalDownloadSize -= info.s_lastDownloadSize;
        info.s_lastDownloadSize = 0;
        info.start_time = DateTime.Now;
        var request = WebRequest.Get(info.route_remote);
        request.SizeLimit = WebRequest.LargeFileLimit;
        return downloader[info.route_remote] = request;
    }

    private void CountBytes(CacheInfo info, WebRequest request)
    {
        var added = request.BytesReceived - info.s_lastDownloadSize;
        info.s_lastDownloadSize += added;
        TotalDownloadSize += added;
        speedInfo.AddDownloadSize(added);
    }

    /// <summary>Checks and stores what came; null when all went well.</summary>
    private (ErrorType, string)? Finish(CacheInfo info, byte[] body, Func<byte[], bool>? validator, Action<byte[], CacheInfo>? cachedCallback)
    {
        var startedAt = Time.RealtimeSinceStartup;
        try
        {
            if (validator?.Invoke(body) == false)
                return (ErrorType.ValidateFailed, info.route_remote);
        }
        catch (Exception e)
        {
            return (ErrorType.ValidateError, e.Message + " " + e.StackTrace);
        }
        info.validate_time_cost = Time.RealtimeSinceStartup - startedAt;
        info.status = Status.Validated;

        startedAt = Time.RealtimeSinceStartup;
        try
        {
            Files.WriteBytesIntoFile(body, PatchedCopy.PathOf(info.route_local) ?? throw new IOException("The path is none of the patched copy."));
        }
        catch (Exception e)
        {
            return (ErrorType.CacheFailed, info.route_local + " \n" + e.Message + " " + e.StackTrace);
        }
        info.cacheTime_cost = Time.RealtimeSinceStartup - startedAt;
        info.status = Status.Cached;

        try
        {
            cachedCallback?.Invoke(body, info);
        }
        catch (Exception e)
        {
            return (ErrorType.CachedCallbackError, e.Message + " " + e.StackTrace);
        }
        info.success = true;
        Dispose(info);
        return null;
    }

    private void Fail(CacheInfo info, ErrorType error, string message, Action<ErrorType, string>? onFailed)
    {
        info.error = error;
        LogMgr.LogError(XT.ParseStr("[WWWError] ##0##(##1##), \nInfo:##2##\n\n", error, message, info));
        if (error != ErrorType.DownLoaderExist)
            Dispose(info);
        onFailed?.Invoke(error, message);
    }

    private void Dispose(CacheInfo info)
    {
        count_of_downloader_in_work--;
        downloader[info.route_remote].Dispose();
        downloader.Remove(info.route_remote);
        info.finish_time = DateTime.Now;
        info.finish = true;
        info.status = Status.Disposed;
    }

    // ---- Speed

    /// <summary>Begins to measure the speed.</summary>
    public void TryAddUpdate()
    {
        TryRemoveUpdate();
        ScheduleUtil.Default.AddSchedule(_ => speedInfo.UpdateSpeed(), this, SpeedInterval, 0, 0);
    }

    public void TryRemoveUpdate() => ScheduleUtil.Default.RemoveScheduleByTargetDelay(this);

    public void ResetSpeedInfo()
    {
        TotalDownloadSize = 0;
        speedInfo.Reset();
    }

    /// <summary>In bytes a second.</summary>
    public float GetSpeed() => speedInfo.GetSpeed();

    public string GetSpeedString() => SpeedInfo.TextOf(GetSpeed());
}
