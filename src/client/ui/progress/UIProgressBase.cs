using Vexa;

namespace XKit.UI;

/// <summary>Holds how far something has come, from 0 to 1.</summary>
public class UIProgressBase : ScriptComponent
{
    public float m_currentPercent = 0.5f;

    public virtual void SetPercent(float percent) => m_currentPercent = Math.Clamp(percent, 0, 1);

    public virtual void SetProgressColor(Color color)
    {
    }

    public virtual void SetBgColor(Color color)
    {
    }
}
