using System.Runtime;
using System.Runtime.CompilerServices;
using CfgGen;
using Vexa;

namespace XKit;

/// <summary>Builds on other threads, while the window opens, what would hold up the first screens for a tenth of a second each.</summary>
public static class WarmUp
{
    public static void Begin()
    {
        // The methods that the last start had to compile.
        ProfileOptimization.SetProfileRoot(Application.PersistentDataPath);
        ProfileOptimization.StartProfile("start.profile");
        // The tables' schema, which the first text asks for its language's column.
        Task.Run(static () => CfgMsgReflection.Descriptor);
        // The link text's regular expressions, which the login screen needs.
        Task.Run(static () => RuntimeHelpers.RunClassConstructor(typeof(LinkImageText).TypeHandle));
    }
}
