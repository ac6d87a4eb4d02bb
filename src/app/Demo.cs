/*
 * Fills a list with copies of one row, keeps a picture moving and counts clicks on a button. The
 * scene must have set the public fields before Start runs, and Pictures must not be empty, since
 * its length is a divisor. Start hooks up OnGather, which does the rest at each click.
 */
using Vexa;
using Vexa.Tweens;
using Vexa.UI;

namespace App;

/// <summary>Shows that the engine stands: a list to scroll, a button that reacts, tweens and a sound.</summary>
public sealed class Demo : ScriptComponent
{
    private static readonly string[] things = ["月露 Moon dew", "嫩叶 Young leaf", "红菇 Red cap", "星屑 Stardust"];

    public Button? Gather;
    public Text? Count;
    public RectTransform? Drop;
    public AudioSource? Sound;

    /// <summary>The first row of the list; the others are copies.</summary>
    public DemoRow? Row;

    public Sprite[] Pictures = [];
    private int count = 128;

    public override void Start()
    {
        // Makes 23 copies, 24 rows with the first. Amounts run from 3 to 42: for i = 6, 42 % 40 =
        // 2 gives 5.
        for (var i = 1; i < 24; i++)
            Instantiate(Row!, Row!.Transform.Parent).Show(Pictures[i % Pictures.Length], things[i % things.Length], 3 + i * 7 % 40);
        Row!.Show(Pictures[0], things[0], 12);
        Drop!.TweenAnchoredPosition(Drop!.AnchoredPosition + new Vector2(0, 24), 1.4f).SetEase(Ease.InOutSine).SetLoops(-1, LoopType.Yoyo);
        Gather!.Clicked += OnGather;
    }

    private void OnGather()
    {
        count++;
        Count!.Content = count.ToString();
        // Back to full size first, so that a click during a running punch doesn't build on a
        // stretched scale.
        Count!.Transform.LocalScale = Vector3.One;
        Count!.Transform.TweenPunchScale(new(0.3f, 0.3f, 0), 0.4f, 4);
        Sound!.Play();
    }
}

public sealed class DemoRow : ScriptComponent
{
    public Image? Picture;
    public Text? Label;
    public Text? Amount;

    public void Show(Sprite picture, string name, int amount)
    {
        Picture!.Sprite = picture;
        Label!.Content = name;
        Amount!.Content = $"<size=28>×</size>{amount}";
    }
}
