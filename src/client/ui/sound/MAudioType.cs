/*
 * Chooses the route through SoundManager.PlaySound; NONE starts nothing there.
 */
namespace Orlith;

public enum MAudioType
{
    NONE = 0,
    MUSIC = 1,
    SOUND = 2,
    VOICE = 3,
}
