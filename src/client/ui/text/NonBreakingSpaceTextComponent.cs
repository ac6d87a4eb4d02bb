using Vexa;
using Vexa.UI;

/// <summary>Keeps the text beside it from breaking its lines at spaces.</summary>
public class NonBreakingSpaceTextComponent : ScriptComponent
{
    public const string no_breaking_space = "\u00a0";

    private Text? text;

    public override void Awake()
    {
        text = GetComponent<Text>();
        SetTextDirtyCB(true);
        // A text that woke first has told of its content already.
        if (text is { IsActiveAndEnabled: true })
            OnTextChange();
    }

    public override void OnDestroy() => text?.VerticesChanged -= OnTextChange;

    /// <summary>Whether later contents are changed too.</summary>
    public void SetTextDirtyCB(bool register)
    {
        if (!text)
        {
            EngineLog.Error("[error]. no text component. name: " + Name);
            return;
        }
        text.VerticesChanged -= OnTextChange;
        if (register)
            text.VerticesChanged += OnTextChange;
    }

    public void OnTextChange()
    {
        if (text && text.Content.Contains(' '))
            text.Content = text.Content.Replace(" ", no_breaking_space);
    }
}
