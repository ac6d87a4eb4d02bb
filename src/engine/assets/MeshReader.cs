/*
 * Builds a mesh from lines of text that describe bones, vertices and triangles. Read collects each
 * kind in a list of its own, and the place in that list is the index by which other lines refer to
 * it. Only when all lines are read are the indices checked and the lists turned into the mesh's
 * arrays. Unknown words and indices out of range end the reading with a FormatException.
 */
namespace Vexa;

/// <summary>
/// Reads a mesh from its text. Bones and vertices count from 0 in the order of their lines:
/// <code>
/// bone: at 0, 0                         where it stands while the mesh is as written; only for skinned meshes
/// bone: at 0, 1; turn 90
/// vertex: at -0.5, 0; uv 0, 0           also "color #ff8800"
/// vertex: at 0.5, 0; uv 1, 0; bones 0
/// vertex: at 0, 2; uv 0.5, 1; bones 0:1, 1:3    with the share of each
/// triangles: 0 1 2                      "0 1 2, 0 2 3" for more; a line for each material
/// </code>
/// </summary>
internal static class MeshReader
{
    /// <summary>
    /// Bones is empty for a vertex that no bone moves; otherwise its weights add up to 1.
    /// </summary>
    private readonly record struct Vertex(Vector3 At, Vector2 Uv, Color32 Color, BoneWeight[] Bones);

    public static Mesh Read(string path, byte[] bytes, Type wanted, AssetFinder findAsset)
    {
        List<Matrix4x4> bindPoses = [];
        List<Vertex> vertices = [];
        List<int> triangles = [];
        // Where each line of triangles begins, counted in corners. After a line of two triangles
        // and a line of one it holds 0 and 6; the first is left out below, so SubMeshStarts is
        // just 6.
        List<int> starts = [];
        foreach (var (name, value) in new TextAsset(bytes).Settings)
        {
            if (name == "bone")
            {
                bindPoses.Add(ReadBindPose(value));
            }
            else if (name == "vertex")
            {
                vertices.Add(ReadVertex(value));
            }
            else if (name == "triangles")
            {
                // Must come before the corners are added, or it would be the line's end.
                starts.Add(triangles.Count);
                triangles.AddRange(value.Split(',').SelectMany(ReadTriangle));
            }
            else
            {
                throw new FormatException($"a mesh has no \"{name}\"");
            }
        }
        // Checked after the loop, since a line may refer to vertices or bones that are written
        // further down.
        MustBeBelow(vertices.Count, triangles, "vertex");
        MustBeBelow(bindPoses.Count, vertices.SelectMany(static v => v.Bones).Select(static b => b.Bone), "bone");
        return new()
        {
            Vertices = [.. vertices.Select(static v => v.At)],
            TextureCoordinates = [.. vertices.Select(static v => v.Uv)],
            Colors = [.. vertices.Select(static v => v.Color)],
            BoneWeights = [.. vertices.Select(static v => v.Bones)],
            BindPoses = [.. bindPoses],
            Triangles = [.. triangles],
            SubMeshStarts = [.. starts.Skip(1)],
        };
    }

    private static Matrix4x4 ReadBindPose(string line)
    {
        var parts = Parts(line, "at", "turn");
        var back = Quaternion.Euler(0, 0, -Get(parts, "turn", 0f));
        // The inverse of the bone's placement: a point p goes to back * (p - at), which is why the
        // offset is turned as well. For "at 0, 1; turn 90" the point 0, 1 ends at the origin.
        return Matrix4x4.Placement(back * -Get(parts, "at", Vector3.Zero), back, Vector3.One);
    }

    private static Vertex ReadVertex(string line)
    {
        // A word that isn't listed here, or has no value after it, throws; so does one that occurs
        // twice, as the parts become dictionary keys.
        var parts = Parts(line, "at", "uv", "color", "bones");
        var bones = parts.TryGetValue("bones", out var shares) ? ReadWeights(shares) : [];
        return new(Get(parts, "at", Vector3.Zero), Get(parts, "uv", Vector2.Zero), Get(parts, "color", Color.White), bones);
    }

    private static BoneWeight[] ReadWeights(string text)
    {
        var shares = text.Split(',').Select(static pair => pair.Split(':'))
            .Select(static pair => new BoneWeight(ValueText.Read<int>(pair[0]), pair.Length > 1 ? ValueText.Read<float>(pair[1]) : 1)).ToArray();
        // Shares needn't add up to 1: "0:1, 1:3" has the sum 4 and gives 0.25 and 0.75. A bone
        // without a share counts as 1. With a sum of 0 there is nothing to divide by, and the
        // vertex gets no bones.
        var sum = shares.Sum(static share => share.Weight);
        return sum > 0 ? [.. shares.Select(share => share with { Weight = share.Weight / sum })] : [];
    }

    /// <summary>
    /// Exactly three corners are needed, so a comma at the end of a line throws too, because of the
    /// empty piece behind it.
    /// </summary>
    private static IEnumerable<int> ReadTriangle(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries) is { Length: 3 } corners
        ? corners.Select(ValueText.Read<int>)
        : throw new FormatException($"\"{text.Trim()}\" is no triangle");

    /// <summary>The parts of a line between its semicolons, each by its first word.</summary>
    private static Dictionary<string, string> Parts(string line, params string[] words) =>
        line.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Select(static part => part.Split(' ', 2)).ToDictionary(
            part => part.Length == 2 && words.Contains(part[0]) ? part[0] : throw new FormatException($"\"{part[0]}\" means nothing in \"{line}\""),
            static part => part[1]);

    private static T Get<T>(Dictionary<string, string> parts, string word, T otherwise) =>
        parts.TryGetValue(word, out var text) ? ValueText.Read<T>(text) : otherwise;

    private static void MustBeBelow(int count, IEnumerable<int> indices, string what)
    {
        foreach (var index in indices)
        {
            // With 3 vertices, 0 to 2 are allowed. With a count of 0 any index throws, so a vertex
            // can't name bones in a mesh that has none.
            if (index < 0 || index >= count)
                throw new FormatException($"there is no {what} {index}");
        }
    }
}
