namespace XKit.UI;

/// <summary>A text that types itself, with a large initial.</summary>
public class UIDynamicText : UIText
{
    /// <summary>What is being typed; empty when nothing is.</summary>
    public string DynamicText { get; private set; } = "";

    /// <summary>How many of its characters are there.</summary>
    public int DynamicCount { get; private set; }

    public override void OnDestroy()
    {
        if (DynamicText.Length > 0)
            ScheduleUtil.Default.RemoveScheduleByTargetDelay(this);
    }

    /// <summary>Begins to type; what is still being typed is finished first.</summary>
    public void SetDynamicText(string text, float interval)
    {
        if (string.IsNullOrEmpty(text))
        {
            SetText(text);
            return;
        }
        RushDynamicText();
        SetText("");
        DynamicText = text;
        DynamicCount = 0;
        ScheduleUtil.Default.RemoveScheduleByTargetDelay(this);
        ScheduleUtil.Default.AddSchedule(TypeNext, this, interval, 0, text.Length);
    }

    /// <summary>Shows the whole text at once.</summary>
    public void RushDynamicText()
    {
        if (DynamicText.Length == 0)
            return;
        SetText(Initial + DynamicText[1..]);
        DynamicCount = 0;
        DynamicText = "";
        ScheduleUtil.Default.RemoveScheduleByTargetDelay(this);
    }

    private string Initial => $"<size=70>{DynamicText[0]}</size>";

    private void TypeNext(float seconds)
    {
        if (Content.Length == 0)
        {
            SetText(Initial);
            DynamicCount++;
        }
        else if (DynamicCount + 1 == DynamicText.Length)
        {
            RushDynamicText();
        }
        else
        {
            SetText(Content + DynamicText[DynamicCount]);
            DynamicCount++;
        }
    }
}
