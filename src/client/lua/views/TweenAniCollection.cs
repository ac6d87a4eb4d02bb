using Vexa;
using Vexa.Tweens;

/// <summary>Tweens of a view that play together under one name.</summary>
[Setting]
public class TweenAniCollection
{
    /// <summary>That of the first tween's object when its author gave none.</summary>
    public string TweenColName = "";

    public List<TweenAnimation> tweens = [];

    /// <summary>The longest tween's seconds, without delays and further rounds.</summary>
    [Transient] public float Time;

    /// <summary>Shows how the view opens; it is played backwards for closing.</summary>
    [Transient] public bool IsOpenTween;

    /// <summary>Makes the tweens stand ready at their start.</summary>
    public TweenAniCollection Init(bool isOpen)
    {
        if (string.IsNullOrEmpty(TweenColName))
            TweenColName = tweens[0].Name;
        for (var i = 0; i < tweens.Count; i++)
        {
            var tween = tweens[i];
            tween.Id = TweenColName + i;
            tween.AutoPlay = tween.AutoKill = false;
            tween.Enabled = true;
            tween.Prepare();
            Time = MathF.Max(Time, tween.Duration);
        }
        IsOpenTween = isOpen;
        return this;
    }

    /// <summary>Forward from the start, or backwards from wherever each of them is.</summary>
    public void PlayAllAni(float speed, bool playForward)
    {
        foreach (var tween in tweens)
        {
            tween.Tween?.SetTimeScale(speed);
            if (playForward)
                tween.Tween?.Restart();
            else
                tween.Tween?.PlayBackwards();
        }
    }

    public void StayBegain() => tweens.ForEach(static tween => tween.Tween?.Rewind());
    public void StayComplete() => tweens.ForEach(static tween => tween.Tween?.Complete());
    public bool IsPlaying() => tweens.Exists(static tween => tween.Tween is { IsPlaying: true });
}
