using Vexa;

/// <summary>Writes the mesh of its object to the log when asked.</summary>
public class MeshInfo : ScriptComponent
{
    public void GetMeshInfo()
    {
        if (GetComponent<MeshFilter>() is not { } filter)
        {
            EngineLog.Log("MeshFilter 不存在");
            return;
        }
        var (vertices, triangles) = (filter.Mesh?.Vertices ?? [], filter.Mesh?.Triangles ?? []);
        EngineLog.Log($"verCount:{vertices.Length} triCount:{triangles.Length}\n" + string.Concat(vertices.Select(vertex => $"{vertex}\n")));
    }
}
