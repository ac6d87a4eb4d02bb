namespace Vexa.Tweens;

/// <summary>Ways to steer a tween that is not killed, beyond its own play, pause and jump.</summary>
public static class TweenControls
{
    /// <summary>Goes from the start again.</summary>
    public static void Restart(this Tween tween)
    {
        tween.Rewind();
        tween.Play();
    }

    /// <summary>Shows the start and stands there.</summary>
    public static void Rewind(this Tween tween)
    {
        tween.Pause().Head(backwards: false);
        tween.Goto(0);
    }

    public static void PlayForward(this Tween tween)
    {
        tween.Head(backwards: false);
        tween.Play();
    }

    public static void PlayBackwards(this Tween tween)
    {
        tween.Head(backwards: true);
        tween.Play();
    }

    /// <summary>Plays the other way from where it is.</summary>
    public static void Reverse(this Tween tween)
    {
        tween.Head(!tween.IsBackwards);
        tween.Play();
    }

    public static Tween TogglePause(this Tween tween) => tween.IsPlaying ? tween.Pause() : tween.Play();
}
