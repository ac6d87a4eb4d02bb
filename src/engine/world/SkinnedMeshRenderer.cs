namespace Vexa;

/// <summary>
/// Draws a mesh whose vertices follow bones, which are any objects that clips or scripts move. What has no bone, or has lost
/// it, follows this object.
/// </summary>
public sealed class SkinnedMeshRenderer : Renderer
{
    [Setting] private Mesh? mesh;

    /// <summary>In the order of the mesh's.</summary>
    [Setting] private Transform?[] bones = [];

    /// <summary>For each bone, from the mesh to the world.</summary>
    private Matrix4x4[] pose = [];
    private Vector3[] points = [];

    public Mesh? Mesh { get => mesh ? mesh : null; set => Set(ref mesh, value); }

    internal override bool IsSolid => !SharedMaterial || base.IsSolid;

    /// <summary>Bones don't know who follows them.</summary>
    public override void LateUpdate()
    {
        if (mesh && FollowBones(mesh))
            Mark(Change.Look);
    }

    /// <summary>True when one of them has moved.</summary>
    private bool FollowBones(Mesh skin)
    {
        Array.Resize(ref pose, skin.BindPoses.Length);
        var hasMoved = false;
        for (var i = 0; i < pose.Length; i++)
        {
            var bone = i < bones.Length ? bones[i] : null;
            hasMoved |= SetField(ref pose[i], bone ? bone.LocalToWorld * skin.BindPoses[i] : Transform.LocalToWorld);
        }
        return hasMoved;
    }

    internal override void Draw(DrawList list, Vector3 forward)
    {
        if (!mesh)
            return;
        // Layout may have moved them since.
        FollowBones(mesh);
        Array.Resize(ref points, mesh.Vertices.Length);
        for (var i = 0; i < points.Length; i++)
            points[i] = InWorld(mesh.Vertices[i], i < mesh.BoneWeights.Length ? mesh.BoneWeights[i] : []);
        DrawMesh(list, mesh, points, Matrix4x4.Identity);
    }

    private Vector3 InWorld(Vector3 vertex, BoneWeight[] weights)
    {
        if (weights.Length == 0)
            return Transform.TransformPoint(vertex);
        var point = Vector3.Zero;
        foreach (var (bone, weight) in weights)
            point += pose[bone].MultiplyPoint(vertex) * weight;
        return point;
    }
}
