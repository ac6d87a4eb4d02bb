using System.Collections;

namespace XKit;

/// <summary>A part of the client that comes up and goes with the program and the game.</summary>
public interface IAppModule
{
    /// <summary>Once, when the program starts.</summary>
    void OnAppStart();

    /// <summary>A routine that runs to its end each time the game is entered, before the next module's begins.</summary>
    IEnumerator OnEnterGame();

    /// <summary>Each time the player goes back to the update screen.</summary>
    void OnExitGame();
}
