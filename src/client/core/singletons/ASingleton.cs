namespace XCommon;

/// <summary>One instance for the whole process, made at the first use of the type, whichever thread that is on.</summary>
public class ASingleton<TClass> where TClass : class, new()
{
    public static TClass Instance { get; } = new();

    // With a static constructor the instance is made at the first use and no earlier.
    static ASingleton()
    {
    }
}
