namespace Vexa;

/// <summary>Base of the components that play clips. Only those that do so at present cost anything.</summary>
public abstract class AnimationPlayer : Behaviour
{
    private static readonly List<AnimationPlayer> players = [];
    private bool isListed;

    private protected abstract bool HasWork { get; }

    private protected abstract void Advance(float seconds);

    /// <summary>To be called when there may be work.</summary>
    private protected void Wake()
    {
        if (isListed || !IsActiveAndEnabled || !HasWork)
            return;
        isListed = true;
        players.Add(this);
    }

    public override void OnEnable() => Wake();

    internal static void AdvanceAll(float seconds)
    {
        // What wakes meanwhile, because a clip has switched it on, begins in the next frame.
        var count = players.Count;
        for (var i = 0; i < count; i++)
        {
            var player = players[i];
            if (player.IsActiveAndEnabled && player.HasWork)
                Guard.Run(player, seconds, static (player, seconds) => player.Advance(seconds), nameof(Advance));
        }
        players.RemoveAll(static player =>
        {
            player.isListed = player.IsActiveAndEnabled && player.HasWork;
            return !player.isListed;
        });
    }

    internal static void Reset() => players.Clear();
}
