using System.Collections;

namespace XKit;

/// <summary>Keeps a place among the modules for the set-up of libraries.</summary>
public class ThirdLibMgr : IAppModule
{
    public static ThirdLibMgr Ins { get; } = new();

    public void OnAppStart()
    {
    }

    public IEnumerator OnEnterGame()
    {
        yield return null;
        PreGameLoader.ModuleEntered();
    }

    public void OnExitGame()
    {
    }
}
