using Vexa;
using Vexa.Tweens;
using Vexa.UI;

namespace XKit.UI;

/// <summary>
/// A bar that fills the image of its child "progress", over the child "bg". The child "decoration" rides on the edge of the
/// filled part, along the bar or around a circle.
/// </summary>
public class UIProgress : UIProgressBase
{
    private const float Same = 0.001f;

    /// <summary>Seconds that the bar takes to another value.</summary>
    public float tween_time = 0.5f;

    /// <summary>The decoration's way around a circular bar.</summary>
    public float cicle_radius = 10;

    public Image? progressImage;
    public Image? bgImage;
    public Image? decoration;

    // While one of these is set, its image shows nothing else.
    public Sprite? bgSprite;
    public Sprite? progressSprite;

    /// <summary>Put on at waking, and only where there is no <see cref="bgSprite"/>.</summary>
    public Sprite? decorationSprite;

    [Transient] public Tween? p_tween;

    public override void Awake()
    {
        progressImage = ChildImage("progress") ?? progressImage;
        bgImage = ChildImage("bg") ?? bgImage;
        decoration = ChildImage("decoration") ?? decoration;
        KeepSprites();
        if (!bgSprite && decorationSprite && decoration)
            decoration.Sprite = decorationSprite;
        SetPercent();
    }

    private Image? ChildImage(string name) => Transform.Find(name)?.GetComponent<Image>();

    public override void Update()
    {
        KeepSprites();
        SetPercent();
    }

    private void KeepSprites()
    {
        if (progressSprite && progressImage)
            progressImage.Sprite = progressSprite;
        if (bgSprite && bgImage)
            bgImage.Sprite = bgSprite;
    }

    public void SetProgressSprite(Sprite? sprite)
    {
        if (progressImage)
            progressImage.Sprite = sprite;
    }

    public void SetBgSprite(Sprite? sprite)
    {
        if (bgImage)
            bgImage.Sprite = sprite;
    }

    public override void SetProgressColor(Color color)
    {
        if (progressImage)
            progressImage.Color = color;
        if (decoration)
            decoration.Color = color;
    }

    public override void SetBgColor(Color color)
    {
        if (bgImage)
            bgImage.Color = color;
    }

    public Tween DoProgress(float value, float time) =>
        Animate.To(() => m_currentPercent, percent => m_currentPercent = percent, value, time, this);

    public void SetPercentUseTween(float percent)
    {
        p_tween?.Kill();
        p_tween = DoProgress(percent, tween_time);
    }

    /// <summary>Shows the current value.</summary>
    public virtual void SetPercent()
    {
        if (!progressImage || progressImage.FillAmount == m_currentPercent)
            return;
        progressImage.FillAmount = m_currentPercent;
        SetDecorationPos();
    }

    public void SetDecorationPos()
    {
        if (!decoration || !progressImage)
            return;
        Vector2 target;
        switch (progressImage.FillMethod)
        {
            case FillMethod.Horizontal:
                target = progressImage.Transform.LocalPosition;
                target.x += (m_currentPercent - 0.5f) * progressImage.RectTransform.Rect.width;
                break;
            case FillMethod.Radial360:
                // Clockwise from the top; where a clockwise filling ends.
                var origin = progressImage.FillOrigin switch { 0 => MathF.PI, 1 => MathF.PI / 2, 3 => MathF.PI * 1.5f, _ => 0 };
                var (x, y) = MathF.SinCos(origin - MathF.Tau * (1 - m_currentPercent));
                target = new Vector2(x, y) * cicle_radius;
                break;
            default:
                return;
        }
        var place = decoration.Transform.LocalPosition;
        if (MathF.Abs(place.x - target.x) > Same || MathF.Abs(place.y - target.y) > Same)
            decoration.Transform.LocalPosition = target;
    }
}
