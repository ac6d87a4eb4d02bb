namespace Vexa;

/// <summary>How much a vertex follows one bone; the weights of a vertex add up to 1.</summary>
internal readonly record struct BoneWeight(int Bone, float Weight);
