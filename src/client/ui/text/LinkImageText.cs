using Vexa;
using Vexa.UI;

/// <summary>
/// A text with two more tags: a link, which is coloured, underlined and answers clicks, and a picture that stands in the line.
/// <code>
/// &lt;href link=https://HOST/rules arg=7&gt;the rules&lt;/href&gt;
/// &lt;quad name=art/items/dew size=40 h=40 color=OxFFFFFFFF /&gt;
/// &lt;quad name=art/items/dew width=1.5 h=40 color=OxFFFFFFFF /&gt;     the width in font sizes
/// </code>
/// Servers and other players write these texts, so the work on one grows no faster than its length.
/// </summary>
public partial class LinkImageText : Text, IPointerClickHandler
{
    private string m_OutputText = "";
    private TextGenerator? m_TempTextGenerator;

    /// <summary>Updates that were asked for while one was running.</summary>
    private int updateQuadImage;

    private bool execute;

    public float preferredWidth => PreferredWidth;
    public float preferredHeight => PreferredHeight;

    /// <summary>Counts the vertices of pieces of the text.</summary>
    public TextGenerator tempTextGenerator => m_TempTextGenerator ??= new();

    protected override string ShownContent => m_OutputText;

    public override void Awake()
    {
        base.Awake();
        VerticesChanged += UpdateQuadImage;
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        VerticesChanged -= UpdateQuadImage;
        DestroyPool(href_underLine, ref pa_hrefTran);
        DestroyPool(m_ImagesPool, ref pa_ImgTran);
    }

    /// <summary>Reads the tags, ahead of the mesh.</summary>
    private void UpdateQuadImage()
    {
        if (execute)
        {
            updateQuadImage++;
            return;
        }
        execute = true;
        try
        {
            m_OutputText = GetOutputText(Content);
            ShowImages();
        }
        finally
        {
            execute = false;
        }
        if (updateQuadImage == 0)
            return;
        updateQuadImage--;
        UpdateQuadImage();
    }

    protected override void FillMesh(MeshBuilder mesh)
    {
        base.FillMesh(mesh);
        MeasureLinks(mesh);
        PlaceImages(mesh);
    }

    /// <summary>No tag holds a "&lt;", so the counts of pieces that are cut at tags add up to that of the whole.</summary>
    private int CountVertices(string piece) => tempTextGenerator.CountVertices(piece, GetGenerationSettings(RectTransform.Rect.Size));

    /// <summary>Forgets images that were destroyed; a copy of a text takes over those that were copied with it.</summary>
    private static void CheckPool(List<Image> pool, Transform? holder)
    {
        pool.RemoveAll(static image => !image);
        if (pool.Count == 0 && holder)
            pool.AddRange(holder.GetComponentsInChildren<Image>());
    }

    private Image TakeFromPool(List<Image> pool, int index, ref Transform? holder, string holderName)
    {
        if (index < pool.Count)
            return pool[index];
        if (!holder)
            holder = AddChild(new(holderName), Transform);
        pool.Add(AddChild(new("Image", typeof(RectTransform), typeof(Image)), holder).GetComponent<Image>()!);
        return pool[index];
    }

    private Transform AddChild(SceneObject child, Transform parent)
    {
        child.Layer = SceneObject.Layer;
        child.Transform.SetParent(parent, false);
        return child.Transform;
    }

    private static void DisableFrom(List<Image> pool, int used)
    {
        for (var i = used; i < pool.Count; i++)
            pool[i].Enabled = false;
    }

    private static void DestroyPool(List<Image> pool, ref Transform? holder)
    {
        foreach (var image in pool)
        {
            if (image)
                DestroyImmediate(image.SceneObject);
        }
        pool.Clear();
        if (holder)
            DestroyImmediate(holder.SceneObject);
        holder = null;
    }
}
