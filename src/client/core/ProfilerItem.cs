/*
 * Holds one named time in milliseconds, which ProfilerMgr stamps and works out.
 */
namespace XKit;

public class ProfilerItem(string name)
{
    public string name = name;
    public long startAtMilliSec;
    public long costMilliSec;

    public override string ToString() => $"{name} cost:{costMilliSec}ms";
}
