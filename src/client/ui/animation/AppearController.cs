using Brenn.Vexa5;
using Vexa;

/// <summary>Hides effects whenever it is switched on, and shows each after its own delay.</summary>
public class AppearController : BetterBehavior
{
    public List<SceneObject?> effects = [];

    /// <summary>Seconds, in the order of the effects; one that has none stays hidden.</summary>
    public List<float> delay = [];

    public override void OnEnable()
    {
        foreach (var effect in effects)
            Show(effect, false);
        foreach (var (effect, seconds) in effects.Zip(delay))
            WaitFor(seconds, () => Show(effect, true));
    }

    private static void Show(SceneObject? effect, bool shown)
    {
        if (effect)
            effect.SetActive(shown);
    }
}
