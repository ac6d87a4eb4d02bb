using System.Runtime;
using System.Runtime.CompilerServices;
using CfgGen;
using Vexa;

namespace XKit;

/// <summary>Builds on other threads, while the window opens, what would hold up the first screens for a tenth of a second each.</summary>
public static class WarmUp
{
    private const string Profile = "start.profile";

    public static void Begin()
    {
        // The methods that the last start had to compile.
        TryOnDisk(() => StartProfile(Application.PersistentDataPath));
        // The tables' schema, which the first text asks for its language's column.
        Task.Run(static () => CfgMsgReflection.Descriptor);
        // The link text's regular expressions, which the login screen needs.
        Task.Run(static () => RuntimeHelpers.RunClassConstructor(typeof(LinkImageText).TypeHandle));
    }

    /// <summary>
    /// The runtime reads the profile on a thread of its own, where a damaged one aborts the process. So a mark lies beside it until
    /// the process ends in good order, and a start that finds the mark does without the profile.
    /// </summary>
    private static void StartProfile(string folder)
    {
        var mark = Path.Combine(folder, Profile + ".in-use");
        if (File.Exists(mark))
            File.Delete(Path.Combine(folder, Profile));
        File.WriteAllBytes(mark, []);
        AppDomain.CurrentDomain.ProcessExit += (_, _) => TryOnDisk(() => File.Delete(mark));
        ProfileOptimization.SetProfileRoot(folder);
        ProfileOptimization.StartProfile(Profile);
    }

    private static void TryOnDisk(Action work)
    {
        try
        {
            work();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // It costs a start its head start and no more.
        }
    }
}
