namespace Vexa;

/// <summary>Shows one state of its controller at a time, beginning with the first each time the object is switched on.</summary>
public sealed class Animator : AnimationPlayer
{
    [Setting] private AnimatorController? controller;
    private AnimationState? current;

    public float Speed = 1;

    /// <summary>Another one begins with its first state; without one the object stays as it is.</summary>
    public AnimatorController? Controller
    {
        get => controller ? controller : null;
        set
        {
            controller = value;
            current = null;
            Begin();
        }
    }

    public override void OnEnable() => Begin();

    private void Begin()
    {
        if (controller && controller.States.Count > 0)
            Play(controller.States[0].State);
    }

    /// <summary>
    /// Goes to a state, named itself or by its clip, at its beginning or, with 1, at its end. False when there is none of that name.
    /// </summary>
    public bool Play(string state, float normalizedTime = 0)
    {
        if (Controller?.Find(state) is not var (name, clip))
            return false;
        current = new(clip, name, SceneObject) { NormalizedTime = normalizedTime, IsPlaying = true };
        Wake();
        return true;
    }

    /// <summary>Lets time pass now, beside that of the frames; by 0 seconds it only shows where it is.</summary>
    public void Update(float seconds)
    {
        if (HasWork)
            Advance(seconds);
    }

    /// <summary>The clip that it shows, or will begin with. States don't blend, so there is one at most.</summary>
    public AnimationClip[] CurrentClips => current is not null ? [current.Clip] : Controller?.States is [var first, ..] ? [first.Clip] : [];

    /// <summary>The name of the state that it is in; empty without one.</summary>
    public string CurrentState => current?.Name ?? "";

    /// <summary>Another one each time a state is entered.</summary>
    internal AnimationState? Current => current;

    private protected override bool HasWork => current is { IsPlaying: true };

    private protected override void Advance(float seconds) => current!.Advance(seconds * Speed, WrapMode.Once);
}
