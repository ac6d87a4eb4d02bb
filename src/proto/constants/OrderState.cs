/*
 * Numbers order results; OsCancelled and OsFailed are separate, so testing one misses the other.
 */
namespace Orlith;

public sealed class OrderState : CommonEnum<OrderState>
{
    public const int OsNull = 0;
    public const int OsCompleted = 1;
    public const int OsCancelled = 2;
    public const int OsFailed = 3;
}
