namespace Vexa.Quillon;

/// <summary>A place on a bone that shows one of its pictures, or none.</summary>
/// <param name="Name">What keys call it.</param>
/// <param name="Bone">Its index among the bones.</param>
/// <param name="First">Where its numbers begin in a pose.</param>
/// <param name="Pictures">What it can show.</param>
internal sealed record Slot(string Name, int Bone, int First, SlotPicture[] Pictures)
{
    public const int Red = 0, Green = 1, Blue = 2, Alpha = 3, Picture = 4;
    public const int NoPicture = -1;

    public Color ColorIn(ReadOnlySpan<float> pose) => new(pose[First + Red], pose[First + Green], pose[First + Blue], pose[First + Alpha]);

    public SlotPicture? PictureIn(ReadOnlySpan<float> pose) => (int)pose[First + Picture] is >= 0 and var index ? Pictures[index] : null;

    public void Blend(Span<float> pose, ReadOnlySpan<float> other, float share)
    {
        for (var i = First; i <= First + Alpha; i++)
            pose[i] += (other[i] - pose[i]) * share;
        if (share >= 0.5f)
            pose[First + Picture] = other[First + Picture];
    }
}

/// <param name="Name">What keys call it.</param>
/// <param name="Texture">Shown whole.</param>
/// <param name="Place">Takes the square from (0, 0) to (1, 1) to where the picture lies on its bone.</param>
internal sealed record SlotPicture(string Name, Texture Texture, System.Numerics.Matrix3x2 Place);
