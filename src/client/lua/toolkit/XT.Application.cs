using Vexa;

namespace XKit;

public static partial class XT
{
    /// <summary>Whether an object was never set or has been destroyed.</summary>
    public static bool IsNull(EngineObject? obj) => obj == null;
}
