public static partial class UpdateMgr
{
    /// <summary>The speed of a run over its last four seconds.</summary>
    public class SpeedInfo
    {
        private const long WindowMilliseconds = 4000;

        /// <summary>Bytes received in this run.</summary>
        public ulong curSize;

        // The newest sample.
        public ulong lastSize;
        public long lastMilliSec;

        public List<SpeedItem> speedList = [];

        public readonly record struct SpeedItem(long Time, ulong Size);

        /// <summary>Takes a sample, unless nothing has arrived since the last one.</summary>
        public void AddTime(long milliSec)
        {
            speedList.RemoveAll(item => milliSec - item.Time > WindowMilliseconds);
            if (speedList.Count > 0 && !(curSize > lastSize && milliSec > lastMilliSec))
                return;
            speedList.Add(new(milliSec, curSize));
            (lastSize, lastMilliSec) = (curSize, milliSec);
        }

        public string SpeedStr()
        {
            var speed = 0f;
            if (speedList is [var first, .., var last] && first.Time < last.Time && first.Size < last.Size)
                speed = (last.Size - first.Size) / ((last.Time - first.Time) / 1000f);
            return XKit.SpeedInfo.TextOf(speed);
        }
    }
}
