namespace Vexa;

/// <summary>
/// Calls code that may fail without taking its caller along: the exception is logged as "Type.step on "name"" and goes no
/// further. With a static lambda nothing is allocated until something does fail.
/// </summary>
public static class Guard
{
    /// <summary>False when the call failed.</summary>
    public static bool Run<T>(T subject, Action<T> call, string step) where T : class =>
        Run(subject, call, static (subject, call) => call(subject), step);

    /// <summary>False when the call failed.</summary>
    public static bool Run<T, TArgument>(T subject, TArgument argument, Action<T, TArgument> call, string step) where T : class
    {
        try
        {
            call(subject, argument);
            return true;
        }
        catch (Exception e)
        {
            Report(e, subject, step);
            return false;
        }
    }

    /// <summary>What the call gives, or <paramref name="fallback"/> when it failed.</summary>
    public static TResult Get<T, TArgument, TResult>(T subject, TArgument argument, Func<T, TArgument, TResult> call, string step, TResult fallback)
        where T : class
    {
        try
        {
            return call(subject, argument);
        }
        catch (Exception e)
        {
            Report(e, subject, step);
            return fallback;
        }
    }

    private static void Report(Exception exception, object subject, string step)
    {
        var type = subject.GetType();
        // A routine's type is made by the compiler; only the class around it tells whose it is.
        var where = type.DeclaringType is { } outer ? $"{outer.Name}.{type.Name}.{step}" : $"{type.Name}.{step}";
        EngineLog.Exception(exception, subject is EngineObject named ? $"{where} on \"{named.Name}\"" : where);
    }
}
