/*
 * Checks how a ViewEnvoy plays its opening and closing and which functions of the Lua class View
 * it calls on the way. The constructor starts a game whose View notes the steps it is told, with
 * their argument; AddView then makes a view animated either by a clip or by a group of tweens.
 * Tests play an animation, step the host by known times, and compare the notes and the alpha
 * reached. Both kinds are built to last half a second, so the same numbers hold for either.
 */
using Vexa;
using Vexa.Tweens;
using Xunit;
using static Tests.ScriptedGame;

namespace Tests;

/// <summary>Screens that open and close.</summary>
public sealed class ViewTests : ScreenTest
{
    private readonly ScriptedGame game;

    /// <summary>
    /// tostring is needed because a missing argument is nil, which table.concat inside note would
    /// reject; it shows up as "nil" in the expected texts.
    /// </summary>
    public ViewTests(RunningClient client) : base(client) => game = new ScriptedGame(client, """
        View = {}
        for _, step in ipairs { 'OnViewOpenPre', 'OnViewOpenAft', 'OnViewClosePre', 'OnViewCloseAft', 'RegainFocus', 'LoseFocus', 'OnEnable', 'OnDestroy' } do
          View[step] = function(self, arg) note(step, tostring(arg)) end
        end
        """);

    /// <summary>
    /// The base class cleans up first, while the scripts are still entered; the game leaves
    /// afterwards.
    /// </summary>
    public override void Dispose()
    {
        base.Dispose();
        game.Dispose();
    }

    /// <summary>
    /// One frame lets the view start, and the notes made until then are thrown away, so that a test
    /// sees just what its own calls cause.
    /// </summary>
    private ViewEnvoy AddView(bool clips)
    {
        var view = Add<ViewEnvoy>(v => SetUp(v, clips));
        Client.Host.Step();
        TakeCalls();
        return view;
    }

    /// <summary>
    /// The tween group lasts as long as its longest member, 0.5 s, which equals the clip. Tests
    /// watch tweens[0], the one of 0.5 s, so its alpha follows the clip's.
    /// </summary>
    private void SetUp(ViewEnvoy view, bool clips)
    {
        (view.LuaClassName, view.Animation) = ("View", clips);
        if (clips)
            view.OpenAnis.Add(new("alpha: linear 0:0, 0.5:1") { Name = "show" });
        else
            view.OpenTweens.Add(new() { TweenColName = "P", tweens = [AddTween(0.5f), AddTween(0.25f)] });
    }

    /// <summary>
    /// The default end value is zero, and with From set the fade runs from 0 up to the alpha the
    /// group already has, which is 1.
    /// </summary>
    private TweenAnimation AddTween(float seconds)
    {
        var tween = Add<CanvasGroup>(10, 10).SceneObject.AddComponent<TweenAnimation>();
        (tween.Value, tween.EndValue, tween.From, tween.Duration, tween.Ease) = (TweenAnimation.Kind.Fade, default, true, seconds, Ease.Linear);
        return tween;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_view_made_before_the_scripts_have_entered_is_created_again(bool clips)
    {
        // With the scripts gone, the view finds no class to create its Lua object from. Awake and
        // Start are called by hand once the game has entered again, and the opening then reaches
        // View.
        Leave();
        var view = Add<ViewEnvoy>(v => SetUp(v, clips));
        Assert.Null(view.LuaObj);
        game.Enter();
        view.Awake();
        view.Start();
        view.PlayOpenAni(1, null, "a");
        Assert.Equal(("OnViewOpenPre a", true), (TakeCalls(), view.IsPlayingAni(clips ? "show" : "P")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_view_closes_from_as_far_as_it_has_opened(bool clips)
    {
        var view = AddView(clips);
        var faded = clips ? view.GetComponent<CanvasGroup>()! : view.OpenTweens[0].tweens[0].GetComponent<CanvasGroup>()!;
        Assert.Equal((0.5f, 0.5f), (view.GetDefaultOpenCloseAni(true), view.GetDefaultOpenCloseAni(false)));
        view.PlayOpenAni(1, null, "a");
        Assert.Equal("OnViewOpenPre a", TakeCalls());
        // 0.2 s of 0.5 s gives an alpha of 0.4. Closing runs back from there and so takes 0.2 s,
        // not 0.5: after 0.15 s it is still under way, after 0.21 s it is over.
        Client.Host.Step(2, 0.1);
        Assert.Equal(0.4f, faded.Alpha, 3);
        view.PlayCloseAni(1, null, "b");
        Client.Host.Step(1, 0.15);
        Assert.Equal("OnViewClosePre b", TakeCalls());
        Client.Host.Step(1, 0.06);
        Assert.Equal("OnViewCloseAft b", TakeCalls());

        // At speed 2 the opening takes 0.25 s, so it is unfinished at 0.2 s and finished at 0.3 s.
        view.PlayOpenAni(2, null, 1);
        Client.Host.Step(1, 0.2);
        Assert.Equal("OnViewOpenPre 1", TakeCalls());
        Client.Host.Step(1, 0.1);
        Assert.Equal(("OnViewOpenAft 1", 1), (TakeCalls(), faded.Alpha));
        Assert.Equal("不存在这样的动画名: x", Assert.Throws<ArgumentException>(() => view.GetAniLength("x")).Message);
    }

    [Theory]
    [InlineData(true, "show")]
    [InlineData(false, "P")]
    public void Animations_alone_tell_the_scripts_nothing(bool clips, string name)
    {
        var view = AddView(clips);
        var faded = clips ? view.GetComponent<CanvasGroup>()! : view.OpenTweens[0].tweens[0].GetComponent<CanvasGroup>()!;
        // Speed 2 for 0.1 s covers 0.2 s of the animation, hence 0.4. The reset stops it and
        // restores the full alpha.
        view.PlayAni(name, 2);
        Client.Host.Step(1, 0.1);
        Assert.Equal(0.4f, faded.Alpha, 3);
        view.AniReset();
        Client.Host.Step();
        Assert.Equal((1, false, ""), (faded.Alpha, view.IsPlayingAni(name), TakeCalls()));
    }

    [Fact]
    public void A_view_without_animation_opens_within_the_frame()
    {
        var view = AddView(true);
        // An empty name means no animation, whereas null, as used in the other tests, picks the
        // default one.
        view.PlayOpenAni(1, "", null);
        Client.Host.Step();
        Assert.Equal("OnViewOpenPre nil, OnViewOpenAft nil", TakeCalls());
        // These two names select script functions instead of animations: View hears of the focus
        // alone, without the steps for opening or closing.
        view.PlayCloseAni(1, "LoseFocus", null);
        Client.Host.Step();
        view.PlayOpenAni(1, "RegainFocus", null);
        Client.Host.Step();
        Assert.Equal("LoseFocus nil, RegainFocus nil", TakeCalls());
        // An unknown name is logged here and does not throw, unlike in GetAniLength.
        view.PlayOpenAni(1, "gone", null);
        Assert.Contains(Client.Log, line => line.Contains("gone is not exit in AnimationDic; u didn't register it?"));
    }

    [Fact]
    public void What_is_cut_short_by_hiding_or_destroying_the_view_is_still_told()
    {
        var view = AddView(true);
        view.PlayOpenAni(1, null, "a");
        // Hiding ends the opening: OnViewOpenAft is noted before the OnEnable of showing it again.
        // The 60 frames, longer than the animation, show that it is not told twice.
        view.SceneObject.SetActive(false);
        view.SceneObject.SetActive(true);
        Client.Host.Step(60);
        Assert.Equal("OnViewOpenPre a, OnViewOpenAft a, OnEnable true", TakeCalls());

        // Closing goes on while the view is hidden, until it is gone.
        view.SceneObject.SetActive(false);
        view.PlayCloseAni(1, null, "b");
        // No frame has passed since the closing began, so destroying the view is what ends it, and
        // OnViewCloseAft must still come before OnDestroy.
        EngineObject.DestroyImmediate(view.SceneObject);
        Client.Host.Step(60);
        Assert.Equal("OnViewClosePre b, OnViewCloseAft b, OnDestroy nil", TakeCalls());
        Assert.DoesNotContain(Client.Log, line => line.StartsWith("Exception"));
    }
}
