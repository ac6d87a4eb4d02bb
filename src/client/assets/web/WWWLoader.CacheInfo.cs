namespace XKit;

public partial class WWWLoader
{
    public enum Status
    {
        Padding = 0,
        Created = 1,
        Established = 2,
        Disposed = 3,
        Downloaded = 4,
        Validated = 5,
        Cached = 6,
    }

    public enum ErrorType
    {
        None = 0,
        DownLoaderExist = 1,
        DownLoaderCreateFailed = 2,
        DownloadError = 3,
        ValidateFailed = 4,
        ValidateError = 5,
        CacheFailed = 6,
        CachedCallbackError = 7,
    }

    /// <summary>What became of one download; all costs in seconds.</summary>
    public class CacheInfo(string route_remote, string route_local)
    {
        public string route_remote = route_remote;

        /// <summary>Where it goes in the patched copy.</summary>
        public string route_local = route_local;

        public Status status;
        public bool success;
        public bool finish;
        public DateTime create_time = DateTime.Now;
        public DateTime start_time;
        public DateTime finish_time;
        public double cacheTime_cost;
        public float validate_time_cost;
        public float download_time_cost;
        public ErrorType error;
        public string? note;

        /// <summary>Bytes of the running request that have been counted.</summary>
        public ulong s_lastDownloadSize;

        public double TimeCost => (finish_time - start_time).TotalSeconds;

        public override string ToString() =>
            $"CacheInfo=> Route(Remote):{route_remote} Route(Local):{route_local} Status:{status} Success:{success} Finish:{finish}"
            + $" Time(Create):{create_time} Time(Start):{start_time} Time(Finish):{finish_time}"
            + $" Time(CacheCost):{cacheTime_cost} Time(ValidateCost):{validate_time_cost} Time(DownloadCost):{download_time_cost} Error:{error}";
    }
}
