using Orlith;
using Vexa;

/// <summary>The volumes that the player chose, from 0 to 100. They are heard and kept at once.</summary>
public class SoundValueConfig
{
    private const float Full = 100;

    public static float MusicVolume
    {
        get => PlayerPreferences.GetFloat("MusicVolume", Full);
        set
        {
            PlayerPreferences.SetFloat("MusicVolume", value);
            SoundManager.Ins.MusicVolume = value;
        }
    }

    public static float SoundVolume
    {
        get => PlayerPreferences.GetFloat("SoundVolume", Full);
        set
        {
            PlayerPreferences.SetFloat("SoundVolume", value);
            SoundManager.Ins.SoundVolume = value;
        }
    }

    public static float VoiceVolume
    {
        get => PlayerPreferences.GetFloat("VoiceVolume", Full);
        set
        {
            PlayerPreferences.SetFloat("VoiceVolume", value);
            SoundManager.Ins.VoiceVolume = value;
        }
    }

    /// <summary>For the scripts; the preferences are written with every change.</summary>
    public static void SaveSoundData()
    {
    }
}
