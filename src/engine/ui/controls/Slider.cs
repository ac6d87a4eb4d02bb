/*
 * Holds a number between two bounds and translates it to and from the share of the track that
 * TrackControl works with. A press or drag sets Share, which sets Value, which rounds, bounds,
 * redraws and then raises the event. Changes to the bounds or to rounding pass the held number
 * through the same setter again.
 */
namespace Vexa.UI;

/// <summary>Chooses a number between two bounds.</summary>
public class Slider : TrackControl
{
    [Setting] private float minValue;
    [Setting] private float maxValue = 1;
    [Setting] private float value;
    [Setting] private bool wholeNumbers;
    [Setting] private RectTransform? fillRect;

    /// <summary>Gets the new value, only when it is another.</summary>
    public event Action<float>? ValueChanged;

    public float MinValue
    {
        get => minValue;
        set
        {
            minValue = value;
            Bound();
        }
    }

    public float MaxValue
    {
        get => maxValue;
        set
        {
            maxValue = value;
            Bound();
        }
    }

    public float Value
    {
        get => value;
        set
        {
            // The lower bound is applied last and so wins when the bounds cross: with 5 and 3 the
            // result is 5, where Math.Clamp would throw.
            var bounded = MathF.Max(minValue, MathF.Min(maxValue, wholeNumbers ? MathF.Round(value) : value));
            if (this.value == bounded)
                return;
            this.value = bounded;
            ShowValue();
            ValueChanged?.Invoke(bounded);
        }
    }

    public bool WholeNumbers
    {
        get => wholeNumbers;
        set
        {
            wholeNumbers = value;
            Bound();
        }
    }

    /// <summary>Reaches from the beginning of its parent to the value.</summary>
    public RectTransform? FillRect
    {
        get => fillRect;
        set
        {
            fillRect = value;
            ShowValue();
        }
    }

    protected override float Share
    {
        // From 10 to 30, a value of 15 gives 5 / 20 = 0.25, and the setter turns 0.25 back into
        // 15. An empty or crossed range gives 0 instead of a division by zero.
        get => maxValue > minValue ? (value - minValue) / (maxValue - minValue) : 0;
        set => Value = minValue + value * (maxValue - minValue);
    }

    protected override float HandleShare => 0;

    private void Bound()
    {
        // Redraws even when the number stays, because its share can move: 5 is half of 0 to 10 but
        // a quarter of 0 to 20.
        Value = value;
        ShowValue();
    }

    protected override void ShowValue()
    {
        base.ShowValue();
        if (fillRect)
            Span(fillRect, 0, Share);
    }
}
