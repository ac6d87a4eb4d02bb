/*
 * Checks the two ways a toggle shows its state: a check mark that is switched on and off, and a
 * pair of animations that slide. Both tests build the toggle from a text tree, change its status
 * by click or by code, and then read the objects that belong to it.
 */
using Vexa;
using XKit.UI;
using Xunit;

namespace Tests;

public class ToggleTests(RunningClient client) : EffectTest(client)
{
    [Fact]
    public void A_check_mark_follows_clicks_and_only_those_are_told()
    {
        var toggle = Make<UIToggle>("""
            - Toggle
              size: 100, 100
              Image
              UIToggle
                isChecked: false
              UIEventListener
              - status
            """);
        toggle.SetCallback(on => Tell(on.ToString()));
        Assert.False(toggle.checkObj!.ActiveSelf);
        ClickAt(default);
        // The status turns false but the mark stays, hence (false, true); it takes the
        // SetCheckStatus below to hide it.
        toggle.SetStatusWithoutAnim(false);
        Assert.Equal((false, true), (toggle.GetCheckStatus(), toggle.checkObj.ActiveSelf));
        toggle.SetCheckStatus(false);
        Assert.False(toggle.checkObj.ActiveSelf);
        // The click told True, while the two changes made by code told nothing.
        AssertTold("True");
    }

    [Fact]
    public void A_switch_slides_over_or_is_there_at_once()
    {
        var toggle = Make<UIToggle>("""
            - Toggle
              UIEventListener
              UIToggle
                type: Switch
                animOn: ./On
                animOff: ./Off
              - On
                Animator
                  controller: fx/on.controller
              - Off
                Animator
                  controller: fx/off.controller
            """, ("slide.clip", "at.x: linear 0:0, 1:40"), ("on.controller", "ui_kai: fx/slide.clip"), ("off.controller", "ui_guan: fx/slide.clip"));
        float Shown(Animator shown, Animator hidden)
        {
            // A quarter second into a clip that runs from 0 to 40 in one second, x is 10. Set
            // without animation, the same step finds it at the clip's end, 40.
            Step(1, 0.25);
            Assert.False(hidden.SceneObject.ActiveSelf);
            return shown.Transform.LocalPosition.x;
        }
        toggle.SetCheckStatus(false);
        Assert.Equal(10, Shown(toggle.animOff!, toggle.animOn!));
        toggle.SetStatusWithoutAnim(true);
        Assert.Equal(40, Shown(toggle.animOn!, toggle.animOff!));
    }
}
