/*
 * Fixes the steps a boot object must supply; nothing here calls them, so the subclass keeps their
 * order itself.
 */
using Vexa;

namespace XKit;

/// <summary>What a boot object does, in order.</summary>
public abstract class AppEntry : ScriptComponent
{
    public abstract void OnInit();
    public abstract void AddModule();
    public abstract void OnAfterModuleAppStart();
    public abstract void OnAfterModuleEnterGame();
    public abstract void OnAfterModuleExitGame();
    public abstract void OnAppExit();
}
