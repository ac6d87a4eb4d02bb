namespace Orlith;

/// <summary>One instance, made when it is first asked for on the main thread.</summary>
public class Single<T> where T : class, new()
{
    protected static T? mInstance;

    public static T Instance => mInstance ?? CreateInstance();

    public static T CreateInstance() => mInstance ??= new T();

    public static bool IsHasInstance() => mInstance is not null;
}
