using System.Text;
using System.Text.RegularExpressions;
using Brenn.Vexa5;
using Vexa;
using Vexa.UI;

// Links: their colour, the boxes in which they are hit, and their underlines.
public partial class LinkImageText
{
    /// <summary>A link with the first and the last vertex of its words.</summary>
    private sealed record HrefInfo(string link, string arg, int startIndex, int endIndex)
    {
        /// <summary>One for each line that it covers.</summary>
        public readonly List<Rect> boxes = [];
    }

    public const string HREF_NORMAL_COLOR = "#0000FF";
    public const string HREF_CLICKED_COLOR = "#800080";

    private static readonly StringBuilder s_TextBuilder = new();

    private static readonly Regex s_HrefRegex =
        new(@"<href[\u00A0\u0020]link=([^>\n\s]+)[\u00A0\u0020]arg=([^>]*)>(.*?)(</href>)", RegexOptions.Singleline | RegexOptions.NonBacktracking);

    private readonly List<HrefInfo> m_HrefInfos = [];

    /// <summary>The links of the last mesh. Those above are read anew at every change and have no boxes until the next.</summary>
    private readonly List<HrefInfo> shownLinks = [];

    private readonly List<Image> href_underLine = [];
    [Setting] private Transform? pa_hrefTran;
    private Func<string, string, bool>? m_OnHrefClick;
    private bool isPressHref;
    private bool updateUnderLine;

    private string LinkColor => isPressHref ? HREF_CLICKED_COLOR : HREF_NORMAL_COLOR;

    /// <summary>The one handler: it gets link and argument, and says whether it took care of them. If not, the browser does.</summary>
    public void AddHrefClick(Func<string, string, bool>? callback) => m_OnHrefClick = callback;

    public void OnPointerClick(PointerEventData e)
    {
        if (!RectTransformUtility.ScreenPointToLocalPointInRectangle(RectTransform, e.Position, e.EnterEventCamera, out var point)
            || shownLinks.Find(href => href.boxes.Exists(box => box.Contains(point))) is not { } clicked)
        {
            return;
        }
        if (m_OnHrefClick?.Invoke(clicked.link, clicked.arg) != true)
            Browser.Open(clicked.link);
        isPressHref = true;
        SetVerticesDirty();
    }

    /// <summary>The text with a colour tag in the place of each link tag.</summary>
    private string GetOutputText(string source)
    {
        s_TextBuilder.Clear();
        m_HrefInfos.Clear();
        var (read, vertices) = (0, 0);
        for (var match = s_HrefRegex.Match(source); match.Success; match = match.NextMatch())
        {
            var before = source[read..match.Index];
            var words = $"<color={LinkColor}>{match.Groups[3].ValueSpan}</color>";
            var start = vertices + CountVertices(before);
            vertices = start + CountVertices(words);
            m_HrefInfos.Add(new(match.Groups[1].Value, match.Groups[2].Value, start, vertices - 1));
            s_TextBuilder.Append(before).Append(words);
            read = match.Index + match.Length;
        }
        return read == 0 ? source : s_TextBuilder.Append(source.AsSpan(read)).ToString();
    }

    private void MeasureLinks(MeshBuilder mesh)
    {
        shownLinks.Clear();
        shownLinks.AddRange(m_HrefInfos);
        foreach (var href in shownLinks)
        {
            href.boxes.Clear();
            for (var i = href.startIndex; i < Math.Min(href.endIndex, mesh.VertexCount); i++)
            {
                Vector2 corner = mesh.GetVertex(i).Position;
                if (i == href.startIndex || i % 4 == 0 && (corner.x < mesh.GetVertex(i - 4).Position.x || TextSlingshot.BeginsLine(mesh, i / 4)))
                    href.boxes.Add(new(corner.x, corner.y, 0, 0));
                else
                    href.boxes[^1] = Enclose(href.boxes[^1], corner);
            }
        }
        updateUnderLine = true;
    }

    private static Rect Enclose(Rect box, Vector2 point)
    {
        var (min, max) = (Vector2.Min(box.Position, point), Vector2.Max(box.Position + box.Size, point));
        return new(min.x, min.y, max.x - min.x, max.y - min.y);
    }

    /// <summary>Underlines are objects of their own, which are not made while meshes are built.</summary>
    public override void Update()
    {
        if (!updateUnderLine || !Application.IsPlaying)
            return;
        updateUnderLine = false;
        CheckPool(href_underLine, pa_hrefTran);
        var used = 0;
        foreach (var href in shownLinks)
        {
            foreach (var box in href.boxes)
                Underline(box, TakeFromPool(href_underLine, used++, ref pa_hrefTran, "hrefPool"));
        }
        DisableFrom(href_underLine, used);
    }

    private void Underline(Rect box, Image line)
    {
        var rect = line.RectTransform;
        (rect.LocalRotation, rect.LocalScale, rect.Pivot) = (Quaternion.Identity, Vector3.One, new(0, 1));
        rect.AnchorMin = rect.AnchorMax = RectTransform.Pivot;
        (rect.AnchoredPosition, rect.SizeDelta) = (box.Position, new(box.width, FontSize / 10));
        (line.Color, line.Enabled) = (ExternColor.hexToColor(LinkColor), true);
    }
}
