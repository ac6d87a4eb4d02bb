using Vexa;
using Vexa.Tweens;

/// <summary>The weights of a <see cref="PolygonImage"/>, one for each axis.</summary>
[Setting]
public class PolygonImageEdge
{
    private const float LeastWeight = 0.01f;

    public List<float>? m_Weights;

    /// <summary>What moves each weight, if anything does.</summary>
    [Transient] private List<Tween?>? tweens;

    public List<float>? Weights { get => m_Weights; set => m_Weights = value; }
    public int EdgeCount => m_Weights?.Count ?? 0;

    public void SetWeight(int index, float weight) => Store(index, Math.Clamp(weight, LeastWeight, 1));

    /// <summary>Moves a weight from where it is; unlike a set one it may go beyond 1.</summary>
    public void SetWeightTween(int index, float weight, float seconds)
    {
        if (!IsAxis(index))
            return;
        tweens ??= [];
        while (tweens.Count < EdgeCount)
            tweens.Add(null);
        tweens[index]?.Kill();
        tweens[index] = Animate.To(() => IsAxis(index) ? m_Weights![index] : weight, now => Store(index, now), weight, seconds);
    }

    private bool IsAxis(int index) => index >= 0 && index < EdgeCount;

    private void Store(int index, float weight)
    {
        if (IsAxis(index))
            m_Weights![index] = weight;
    }
}
