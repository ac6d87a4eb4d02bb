/*
 * Names the runtimes as strings, matched by exact case: "ios" does not find PrIOS.
 */
namespace Orlith;

public sealed class PlatformRuntime : CommonEnum<PlatformRuntime>
{
    public const string PrNull = "Null";
    public const string PrEditor = "Editor";
    public const string PrIOS = "iOS";
    public const string PrAndroid = "Android";
}
