using System.Globalization;
using System.Text.RegularExpressions;
using Vexa;
using Vexa.UI;
using XKit;

// Pictures: images of their own, laid over the places that the text leaves for their tags.
public partial class LinkImageText
{
    private static readonly Regex s_ImageRegex = ImagePattern("size");
    private static readonly Regex s_ImageRegex_NoComposing = ImagePattern("width");
    private static readonly Regex OxRegex = new("([A-Fa-f0-9]{2})", RegexOptions.ExplicitCapture);
    private static readonly Func<string, Sprite?> funLoadSprite = PrefabCacheUtil.GetAssetsFromMapWithT<Sprite>;

    private readonly List<Image> m_ImagesPool = [];

    /// <summary>For each tag the last vertex of its place, the lower left one.</summary>
    private readonly List<int> m_ImagesVertexIndex = [];

    [Setting] private Transform? pa_ImgTran;

    private static Regex ImagePattern(string widthName) => new(
        $@"<quad name=([^<>]+?) {widthName}=(\d*\.?\d+%?) h=(\d*\.?\d+%?) color=(Ox[A-Fa-f0-9]*) />", RegexOptions.Singleline | RegexOptions.NonBacktracking);

    /// <summary>A text has one form of the tag: where there is a "size", those with a "width" stay empty.</summary>
    private void ShowImages()
    {
        m_ImagesVertexIndex.Clear();
        CheckPool(m_ImagesPool, pa_ImgTran);
        var (tag, widthFactor) = s_ImageRegex.Match(m_OutputText) is { Success: true } sized ? (sized, 1) : (s_ImageRegex_NoComposing.Match(m_OutputText), FontSize);
        for (var (read, vertices) = (0, 0); tag.Success; tag = tag.NextMatch())
        {
            vertices += CountVertices(m_OutputText[read..tag.Index]);
            read = tag.Index;
            var image = TakeFromPool(m_ImagesPool, m_ImagesVertexIndex.Count, ref pa_ImgTran, "imgPool");
            m_ImagesVertexIndex.Add(vertices + 3);
            image.Enabled = TryShow(tag.Groups, widthFactor, image);
        }
        DisableFrom(m_ImagesPool, m_ImagesVertexIndex.Count);
    }

    private static bool TryShow(GroupCollection tag, float widthFactor, Image image)
    {
        if (!TryLength(tag[2], out var width) || !TryLength(tag[3], out var height) || !TryColor(tag[4], out var color))
            return false;
        // Whoever wrote the text names the game's pictures, and no files beside them.
        if (tag[1].ValueSpan.Contains("..", StringComparison.Ordinal))
            return false;
        // A sprite's own name lacks the path, so the image's object remembers what was asked for.
        if (!image.Sprite || image.Name != tag[1].Value)
            (image.SceneObject.Name, image.Sprite) = (tag[1].Value, funLoadSprite(tag[1].Value));
        (image.RectTransform.SizeDelta, image.Color) = (new(width * widthFactor, height), color);
        return image.Sprite;
    }

    private static bool TryLength(Group digits, out float length) =>
        float.TryParse(digits.ValueSpan, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out length) && float.IsFinite(length);

    private static bool TryColor(Group digits, out Color32 color)
    {
        byte[] bytes = [.. OxRegex.Matches(digits.Value).Take(4).Select(static pair => Convert.ToByte(pair.Value, 16))];
        color = bytes is [var r, var g, var b, var a] ? new(r, g, b, a) : default;
        return bytes.Length == 4;
    }

    private void PlaceImages(MeshBuilder mesh)
    {
        for (var k = 0; k < m_ImagesVertexIndex.Count && m_ImagesVertexIndex[k] < mesh.VertexCount; k++)
        {
            var last = m_ImagesVertexIndex[k];
            var vertex = mesh.GetVertex(last);
            if (m_ImagesPool[k] && m_ImagesPool[k].RectTransform is var image)
                image.AnchoredPosition = (Vector2)vertex.Position + Vector2.Scale(image.SizeDelta, new(0.5f, 0.25f));
            // The place itself is left without any area.
            vertex.Position = mesh.GetVertex(last - 3).Position;
            for (var i = last - 2; i <= last; i++)
                mesh.SetVertex(i, vertex);
        }
    }
}
