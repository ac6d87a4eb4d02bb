using Vexa;
using Vexa.UI;

namespace XKit.UI;

/// <summary>
/// A rich text that finds its own words like <see cref="UIText"/>. Whatever stands in the place of the id counts as one, so that
/// a mistake in a template is seen.
/// </summary>
public class UITextMesh : SkaldUIText
{
    public bool needTranslate = true;

    public override void Awake()
    {
        if (Application.IsPlaying && needTranslate && UIText.IsMarked(Content))
            Content = UIText.Translate(Content);
        base.Awake();
    }
}
