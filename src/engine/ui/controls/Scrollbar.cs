namespace Vexa.UI;

/// <summary>Shows and chooses which part of something long is seen.</summary>
public class Scrollbar : TrackControl
{
    /// <summary>What rounding in a scroll rectangle can make of a value; two that follow each other must come to rest.</summary>
    private const float Same = 1e-5f;

    [Setting] private float value;
    [Setting] private float size = 0.2f;

    /// <summary>Gets the new value, only when it is another.</summary>
    public event Action<float>? ValueChanged;

    /// <summary>From 0 to 1.</summary>
    public float Value
    {
        get => value;
        set
        {
            var bounded = Math.Clamp(value, 0, 1);
            if (MathF.Abs(this.value - bounded) < Same)
                return;
            this.value = bounded;
            ShowValue();
            ValueChanged?.Invoke(bounded);
        }
    }

    /// <summary>The part that is seen, from 0 to 1.</summary>
    public float Size
    {
        get => size;
        set
        {
            var bounded = Math.Clamp(value, 0, 1);
            if (size == bounded)
                return;
            size = bounded;
            ShowValue();
        }
    }

    protected override float Share
    {
        get => value;
        set => Value = value;
    }

    protected override float HandleShare => size;
}
