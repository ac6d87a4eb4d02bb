using Vexa;
using Vexa.UI;

namespace XKit.UI;

/// <summary>
/// A slider for whole numbers with a plus and a minus button. The toolkit's slider only shows where the number stands: it counts
/// in floats, which skip whole numbers beyond sixteen million.
/// </summary>
public class UISlider : ScriptComponent
{
    public Slider slider = null!;
    public UIEventListener? btnAdd;
    public UIEventListener? btnMinus;
    public long m_MaxValue;
    public long m_MinValue;
    public long m_Value;
    private Action<long>? onLongValueChange;
    private bool bindsAdded;

    /// <summary>The toolkit's slider is being moved to a number that has been told already.</summary>
    private bool isChangeFromBtn;

    private long record;

    public override void Awake() => AddBinds();

    public override void OnDestroy() => onLongValueChange = null;

    public long maxValue
    {
        get => m_MaxValue;
        set
        {
            m_MaxValue = value;
            slider.MaxValue = value;
        }
    }

    public long minValue
    {
        get => m_MinValue;
        set
        {
            m_MinValue = value;
            slider.MinValue = value;
        }
    }

    /// <summary>Writing tells the number once, also when it is the old one. One beyond the bounds is told only if the slider moves.</summary>
    public long value
    {
        get => m_Value;
        set
        {
            var tells = value == m_Value || value == Bound(value);
            m_Value = value;
            var before = slider.Value;
            MoveSlider(swallow: true);
            if (tells || slider.Value != before)
                Change(value);
        }
    }

    public void SetCallback(Action<long>? callback)
    {
        onLongValueChange = callback;
        AddBinds();
    }

    public void AddBinds()
    {
        if (bindsAdded)
            return;
        bindsAdded = true;
        if (btnAdd)
            btnAdd.OnClick += OnBtnAddClick;
        if (btnMinus)
            btnMinus.OnClick += OnBtnMinusClick;
        slider.ValueChanged += OnValueChange;
    }

    public void OnBtnAddClick(UIEventListener listener) => Step(1);
    public void OnBtnMinusClick(UIEventListener listener) => Step(-1);

    private void Step(int step)
    {
        record = m_Value;
        m_Value += step;
        ChangeFromBtn();
    }

    /// <summary>Tells the number that a button has made; whoever hears of it may change it.</summary>
    public void ChangeFromBtn()
    {
        Change(m_Value);
        MoveSlider(swallow: m_Value != record);
    }

    public void OnValueChange(float value) => OnFloatValueChange(value);

    public void OnFloatValueChange(float value)
    {
        if (isChangeFromBtn)
            isChangeFromBtn = false;
        else
            Change(value == m_MaxValue ? m_MaxValue : value == m_MinValue ? m_MinValue : (long)value);
    }

    private void Change(long value)
    {
        m_Value = Bound(value);
        onLongValueChange?.Invoke(m_Value);
    }

    private long Bound(long value) => value < m_MinValue ? m_MinValue : Math.Min(value, m_MaxValue);

    private void MoveSlider(bool swallow)
    {
        isChangeFromBtn = swallow;
        slider.Value = m_Value;
        isChangeFromBtn = false;
    }
}
