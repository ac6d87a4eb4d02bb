/*
 * Turns typed characters and keys into changes of one string and shows as much of it as fits.
 * While a field has the focus, Update runs Edit and then ShowCaret; each edit goes through the
 * Text setter, which limits it, calls ShowText and raises ValueChanged. The caret counts in the
 * whole text and firstShown says where the shown part begins, so places on screen are found by
 * their difference. The focus is a static reference, so Activate first ends the edit of the field
 * that had it.
 */
namespace Vexa.UI;

/// <summary>A line, or several, that the user writes.</summary>
public class InputField : Selectable, IPointerClickHandler
{
    public enum InputType
    {
        Standard,

        /// <summary>Left to the keyboard of phones; the same as standard here.</summary>
        AutoCorrect,

        /// <summary>Shows stars.</summary>
        Password,
    }

    private const float BlinkSeconds = 0.5f;
    private static readonly TextGenerator generator = new();
    private static InputField? focused;

    [Setting] private Text? textComponent;
    [Setting] private Graphic? placeholder;
    [Setting] private string text = "";
    [Setting] private InputType type;
    [Setting] private bool multiLine;

    /// <summary>Made when it is first shown; a copy of the field takes over the copy of it.</summary>
    [Setting] private Image? caret;

    private int caretIndex;
    private float lastMove;

    /// <summary>Where the part of a single line begins that is shown, and the width that it was cut to.</summary>
    private int firstShown;
    private float shownWidth;

    public InputType Type
    {
        get => type;
        set
        {
            type = value;
            ShowText();
        }
    }

    /// <summary>The most characters that can be typed; 0 is any number.</summary>
    public int CharacterLimit;

    public bool MultiLine
    {
        get => multiLine;
        set
        {
            // ShowText can only take wrapping away, so it has to be given back here, when the
            // value really changes.
            if (SetField(ref multiLine, value) && textComponent)
                textComponent.Wraps = value;
            ShowText();
        }
    }

    /// <summary>Gets the new text, only when it is another.</summary>
    public event Action<string>? ValueChanged;

    /// <summary>The user is done, by the return key or by turning to something else.</summary>
    public event Action<string>? EndEdit;

    public string Text
    {
        get => text;
        set
        {
            value ??= "";
            if (CharacterLimit > 0)
                value = Cut(value, CharacterLimit);
            if (text == value)
                return;
            text = value;
            // A shorter text pulls the caret back before ShowText, which in a focused single line
            // slices the text at the caret and would throw beyond its end.
            caretIndex = Math.Min(caretIndex, text.Length);
            ShowText();
            ValueChanged?.Invoke(text);
        }
    }

    /// <summary>What shows the text.</summary>
    public Text? TextComponent
    {
        get => textComponent;
        set
        {
            textComponent = value;
            ShowText();
        }
    }

    /// <summary>Shown while there is no text.</summary>
    public Graphic? Placeholder
    {
        get => placeholder;
        set
        {
            placeholder = value;
            ShowText();
        }
    }

    public bool IsFocused => ReferenceEquals(focused, this);

    public override void OnEnable()
    {
        base.OnEnable();
        if (caret)
            caret.Enabled = false;
        ShowText();
    }

    public override void OnDisable()
    {
        Deactivate();
        base.OnDisable();
    }

    /// <summary>Lets the keys write into this field.</summary>
    public void Activate()
    {
        if (!IsUsable || IsFocused)
            return;
        if (focused)
            focused.Deactivate();
        focused = this;
        Engine.Host?.TextInputArea = OnScreen((RectTransform)Transform);
        MoveCaret(text.Length);
    }

    public void Deactivate()
    {
        if (!IsFocused)
            return;
        // The focus goes first: ShowText then returns a single line to its beginning, and a
        // listener of EndEdit that calls Deactivate again gets no second event.
        focused = null;
        Engine.Host?.TextInputArea = null;
        if (caret)
            caret.Enabled = false;
        ShowText();
        EndEdit?.Invoke(text);
    }

    public virtual void OnPointerClick(PointerEventData e)
    {
        // The click means the text as it is shown now, before the focus scrolls it.
        var index = textComponent
            && RectTransformUtility.ScreenPointToLocalPointInRectangle(textComponent.RectTransform, e.Position, e.PressEventCamera, out var point)
            ? NearestTo(point)
            : text.Length;
        // Activate puts the caret at the end and may scroll there; restoring the old start lets
        // MoveCaret scroll only as far as the clicked place needs.
        var first = firstShown;
        Activate();
        if (!IsFocused)
            return;
        firstShown = first;
        MoveCaret(Math.Min(index, text.Length));
    }

    public override void Update()
    {
        // Layout may change the width at any time, so it is compared each frame, with or without
        // focus, and the text is cut anew.
        if (textComponent && textComponent.RectTransform.Rect.width != shownWidth)
            ShowText();
        if (!IsFocused)
            return;
        if (Input.PointerDown
            && !RectTransformUtility.RectangleContainsScreenPoint((RectTransform)Transform, Input.PointerPosition, GetComponentInParent<Canvas>()?.Camera))
        {
            Deactivate();
            return;
        }
        Edit();
        if (IsFocused)
            ShowCaret();
    }

    private void Edit()
    {
        var before = caretIndex;
        if (Input.TypedText.Length > 0)
            Insert(Input.TypedText);
        if ((Input.KeyHeld(KeyCode.LeftControl) || Input.KeyHeld(KeyCode.RightControl)) && Input.KeyTyped(KeyCode.V))
            Insert(Engine.Host!.Clipboard);
        if (Input.KeyTyped(KeyCode.Backspace) && caretIndex > 0)
        {
            var start = Before(caretIndex);
            var rest = text.Remove(start, caretIndex - start);
            // The caret moves before Text is set, since the setter scrolls to it: with "abcd" and
            // the caret at 4, it goes to 3 and "abc" is left.
            caretIndex = start;
            Text = rest;
        }
        if (Input.KeyTyped(KeyCode.Delete) && caretIndex < text.Length)
            Text = text.Remove(caretIndex, After(caretIndex) - caretIndex);
        if (Input.KeyTyped(KeyCode.Left))
            caretIndex = Before(caretIndex);
        if (Input.KeyTyped(KeyCode.Right))
            caretIndex = After(caretIndex);
        if (Input.KeyTyped(KeyCode.Home))
            caretIndex = 0;
        if (Input.KeyTyped(KeyCode.End))
            caretIndex = text.Length;
        if (caretIndex != before)
            MoveCaret(caretIndex);
        // Return comes last, so that what was typed in the same frame is already in the text that
        // EndEdit gets.
        if (!Input.KeyDown(KeyCode.Return) && !Input.KeyDown(KeyCode.KeypadEnter))
            return;
        if (MultiLine)
            Insert("\n");
        else
            Deactivate();
    }

    private void MoveCaret(int index)
    {
        caretIndex = index;
        lastMove = Time.RealtimeSinceStartup;
        ShowText();
    }

    private void Insert(string typed)
    {
        // Control characters fall out, and in a single line the line breaks too: a pasted "a",
        // tab, "b", line break becomes "ab".
        typed = string.Concat(typed.Where(c => c >= ' ' || MultiLine && c == '\n'));
        // With a limit of 5 and 3 characters present, 2 of the new ones go in. Left to the setter,
        // the cut would take the end of the old text instead.
        if (CharacterLimit > 0)
            typed = Cut(typed, Math.Max(0, CharacterLimit - text.Length));
        var changed = text.Insert(caretIndex, typed);
        caretIndex += typed.Length;
        Text = changed;
    }

    /// <summary>The text's beginning, without half a character at the end.</summary>
    private static string Cut(string text, int length) =>
        text.Length <= length ? text : text[..(length > 0 && char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)];

    /// <summary>The place one character on; some take two places.</summary>
    private int After(int index) => index >= text.Length ? index : index + (char.IsHighSurrogate(text[index]) && index + 1 < text.Length ? 2 : 1);

    /// <summary>
    /// The place one character back; a surrogate pair is one step, so from 3 it goes to 1 when the
    /// pair fills 1 and 2.
    /// </summary>
    private int Before(int index) => index <= 0 ? 0 : index - (char.IsLowSurrogate(text[index - 1]) && index > 1 ? 2 : 1);

    private void ShowText()
    {
        if (textComponent)
        {
            textComponent.SupportRichText = false;
            textComponent.Wraps &= MultiLine;
            shownWidth = textComponent.RectTransform.Rect.width;
            // Without a width nothing can be fitted, so the whole text is shown; several lines
            // aren't scrolled either.
            textComponent.Content = MultiLine || shownWidth <= 0 ? Shown(firstShown = 0, text.Length) : ScrollToCaret();
        }
        if (placeholder)
            placeholder.Enabled = text.Length == 0;
    }

    /// <summary>
    /// One star stands for each place in the string, not for each character, so an index in the
    /// text fits the stars too.
    /// </summary>
    private string Shown(int start, int end) => Type == InputType.Password ? new('*', end - start) : text[start..end];

    /// <summary>The part of a single line that fits: it moves no further than the caret needs, and leaves no room unused.</summary>
    private string ScrollToCaret()
    {
        // Say 4 of 10 equally wide letters fit. With the caret at 10 the start becomes 6, the
        // earliest from which the caret still fits; if the caret then goes to 3, so does the
        // start. When the text shrinks to 8 with the caret at its end, a start of 6 falls to 4,
        // which keeps the line filled.
        firstShown = IsFocused ? Math.Max(Math.Min(firstShown, Math.Min(caretIndex, EarliestStart(text.Length))), EarliestStart(caretIndex)) : 0;
        var end = firstShown;
        while (end < text.Length && Fits(firstShown, After(end)))
            end = After(end);
        return Shown(firstShown, end);
    }

    private int EarliestStart(int end)
    {
        var start = end;
        while (start > 0 && Fits(Before(start), end))
            start = Before(start);
        return start;
    }

    private bool Fits(int start, int end) =>
        generator.GetPreferredWidth(Shown(start, end), textComponent!.GetGenerationSettings(default)) <= shownWidth * textComponent.PixelsPerUnit;

    /// <summary>
    /// The generator is given only the shown part, so firstShown is taken off; dividing by the
    /// scale brings the place back to the component's units.
    /// </summary>
    private Rect CaretAt(int index)
    {
        var settings = textComponent!.GetGenerationSettings(textComponent.RectTransform.Rect.Size);
        var place = generator.GetCaret(textComponent.Content, index - firstShown, settings);
        return new(place.x / settings.Scale, place.y / settings.Scale, 0, place.height / settings.Scale);
    }

    private int NearestTo(Vector2 point)
    {
        var (nearest, distance) = (0, float.MaxValue);
        // After stands still at the text's end, so from there one is added, or the loop would not
        // end.
        for (var i = firstShown; i <= firstShown + textComponent!.Content.Length; i = i < text.Length ? After(i) : i + 1)
        {
            var place = CaretAt(i);
            // Being off the row weighs 100 times as much as being aside: a place 30 units aside in
            // the right row beats one straight above that misses by 1 unit and costs 100.
            var away = MathF.Abs(place.x - point.x) + 100 * MathF.Max(0, MathF.Max(place.y - point.y, point.y - place.YMax));
            if (away < distance)
                (nearest, distance) = (i, away);
        }
        return nearest;
    }

    private void ShowCaret()
    {
        if (!textComponent)
            return;
        if (!caret)
        {
            caret = new SceneObject("Caret", typeof(RectTransform), typeof(Image)).GetComponent<Image>()!;
            caret.RaycastTarget = false;
            caret.Transform.SetParent(textComponent.Transform, false);
        }
        var place = CaretAt(caretIndex);
        var rect = caret.RectTransform;
        // Places from CaretAt count from the text's pivot, so with the anchors there they serve as
        // anchored positions unchanged.
        rect.AnchorMin = rect.AnchorMax = textComponent.RectTransform.Pivot;
        rect.Pivot = default;
        rect.SizeDelta = new(3, place.height);
        rect.AnchoredPosition = place.Position;
        caret.Color = textComponent.Color;
        // Lit for the first half of each second since the last move: at 0.3 seconds yes, at 0.7
        // no, at 1.2 again.
        caret.Enabled = (Time.RealtimeSinceStartup - lastMove) % (2 * BlinkSeconds) < BlinkSeconds;
        Engine.Host?.TextInputArea = OnScreen(rect);
    }

    private Rect OnScreen(RectTransform rect)
    {
        var camera = GetComponentInParent<Canvas>()?.Camera;
        var min = RectTransformUtility.WorldToScreenPoint(camera, rect.TransformPoint(rect.Rect.Position));
        var max = RectTransformUtility.WorldToScreenPoint(camera, rect.TransformPoint(rect.Rect.Position + rect.Rect.Size));
        return new(min.x, min.y, max.x - min.x, max.y - min.y);
    }

    /// <summary>
    /// Drops the focus without raising EndEdit or telling the host.
    /// </summary>
    internal static void Reset() => focused = null;
}
