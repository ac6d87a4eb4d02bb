/*
 * Numbers channels with sparse codes, apart from those of ChannelType: FcApple is 106 but sits at
 * index 2.
 */
namespace Orlith;

public sealed class KastoChannel : CommonEnum<KastoChannel>
{
    [CommonEnumNote("空")]
    public const int FcNull = 0;
    [CommonEnumNote("Google")]
    public const int FcGoogle = 101;
    [CommonEnumNote("Apple")]
    public const int FcApple = 106;
    [CommonEnumNote("LINE")]
    public const int FcLineGame = 107;
}
