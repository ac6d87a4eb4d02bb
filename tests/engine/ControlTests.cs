using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

public class ControlTests : CanvasWorld
{
    private readonly List<string> told = [];

    private string Told()
    {
        var text = string.Join(" ", told);
        told.Clear();
        return text;
    }

    private void Click(float x, float y)
    {
        Host.MovePointer(new(540 + x, 960 + y));
        Host.Press();
        Host.Release();
        Host.Step(2);
    }

    [Fact]
    public void Controls_tell_only_real_changes()
    {
        var toggle = Add<Toggle>("toggle", new(50, 50));
        toggle.ValueChanged += on => told.Add("toggle:" + on);
        (toggle.IsOn, toggle.IsOn) = (true, true);
        Assert.Equal("toggle:True", Told());

        var slider = Add<Slider>("slider", new(50, 50));
        slider.ValueChanged += value => told.Add("slider:" + value);
        slider.Value = 7;
        slider.Value = 3;
        slider.MaxValue = 10;
        slider.Value = 5;
        slider.MaxValue = 4;
        Assert.Equal("slider:1 slider:5 slider:4", Told());
    }

    [Fact]
    public void A_click_flips_a_toggle_and_its_mark()
    {
        var toggle = Add<Image>("toggle", new(100, 100)).SceneObject.AddComponent<Toggle>();
        toggle.Mark = Add<Image>("mark", default, new(50, 50), toggle.Transform);
        toggle.ValueChanged += on => told.Add($"{on}:{toggle.Mark.Enabled}");
        Click(0, 0);
        Click(0, 0);
        toggle.Interactable = false;
        Click(0, 0);
        Assert.Equal("True:True False:False", Told());
    }

    [Fact]
    public void A_button_is_clicked_only_while_it_can_be_used()
    {
        var group = Add<CanvasGroup>("group", new(300, 300));
        var button = Add<Image>("button", default, new(100, 100), group.Transform).SceneObject.AddComponent<Button>();
        button.Clicked += () => told.Add("click");
        Click(0, 0);
        Assert.Equal("click", Told());
        button.Interactable = false;
        Click(0, 0);
        button.Interactable = true;
        group.Interactable = false;
        Click(0, 0);
        Assert.Equal("", Told());
    }

    private (ScrollRect List, RectTransform Content) ListAtItsTop()
    {
        var list = Add<Image>("list", new(400, 400)).SceneObject.AddComponent<ScrollRect>();
        list.Horizontal = false;
        list.Content = (RectTransform)Add<Image>("content", default, new(400, 2000), list.Transform).Transform;
        list.VerticalNormalizedPosition = 1;
        return (list, list.Content);
    }

    private void DragThrough(params float[] heights)
    {
        foreach (var height in heights)
        {
            Host.MovePointer(new(540, 960 + height));
            if (height == 0)
                Host.Press();
            Host.Step();
        }
    }

    [Fact]
    public void A_list_follows_the_pointer_runs_on_and_springs_back()
    {
        var (list, content) = ListAtItsTop();
        Assert.Equal(-800, content.AnchoredPosition.y, 1);

        DragThrough(0, 20, 40, 60, 80, 100);
        Assert.Equal(-720, content.AnchoredPosition.y, 1);
        Host.Release();
        Host.Step(120);
        Assert.InRange(content.AnchoredPosition.y, -700, 799);

        content.AnchoredPosition = new(0, -1000);
        Host.Step(120);
        Assert.Equal(1, list.VerticalNormalizedPosition);
        var version = Canvas.DrawList.Version;
        Host.Step(10);
        Assert.Equal(version, Canvas.DrawList.Version);
    }

    [Fact]
    public void A_list_stands_still_while_its_dialog_unfolds()
    {
        var (list, content) = ListAtItsTop();
        list.VerticalNormalizedPosition = 0.75f;
        list.ValueChanged += _ => told.Add("moved");
        foreach (var scale in new[] { 0, 0.3f, 1 })
        {
            list.Transform.LocalScale = Vector3.One * scale;
            Host.Step(6);
        }
        Assert.Equal((-400, ""), (content.AnchoredPosition.y, Told()));
    }

    [Fact]
    public void A_shift_of_the_content_during_a_drag_stays_and_is_no_speed()
    {
        var (list, content) = ListAtItsTop();
        DragThrough(0, 20, 40);
        content.AnchoredPosition += new Vector2(0, 500);
        DragThrough(50);
        Assert.Equal(-270, content.AnchoredPosition.y, 1);
        Assert.InRange(list.Velocity.y, 1, 20 * 60);
    }

    [Fact]
    public void A_list_and_a_bar_that_follow_each_other_come_to_rest()
    {
        var list = Add<ScrollRect>("list", new(400, 333));
        list.Content = (RectTransform)Add<Image>("content", default, new(400, 1777), list.Transform).Transform;
        var bar = Add<Scrollbar>("bar", new(20, 400));
        list.ValueChanged += position =>
        {
            told.Add("list");
            bar.Value = position.y;
        };
        bar.ValueChanged += value =>
        {
            told.Add("bar");
            list.VerticalNormalizedPosition = value;
        };
        Host.Step();
        Told();
        bar.Value = 0.3f;
        Host.Step(5);
        Assert.Equal("bar list", Told());
        Assert.Equal(0.3f, list.VerticalNormalizedPosition, 3);
    }

    [Fact]
    public void A_single_line_shows_the_part_around_its_caret()
    {
        var label = Add<Text>("label", new(150, 60));
        var field = Add<Image>("field", new(150, 60)).SceneObject.AddComponent<InputField>();
        (field.TextComponent, field.Text) = (label, "一二三四五六七八");
        Assert.Equal("一二三四", label.Content);
        field.Activate();
        Assert.Equal("五六七八", label.Content);
        Assert.Equal("四五六七", After(KeyCode.Backspace, 1));
        Assert.Equal("四五六七", After(KeyCode.Left, 4));
        Assert.Equal("三四五六", After(KeyCode.Left, 1));

        Click(0, 0);
        Host.TypeText("〇");
        Host.Step();
        Assert.Equal(("一二三四〇五六七", "三四〇五"), (field.Text, label.Content));
        Assert.Equal(33, ((RectTransform)label.Transform.Find("Caret")!).AnchoredPosition.x, 2f);
        Assert.Equal("一二三四", After(KeyCode.Return, 1));

        string After(KeyCode key, int times)
        {
            for (var i = 0; i < times; i++)
            {
                Host.PressKey(key);
                Host.Step();
                Host.ReleaseKey(key);
                Host.Step();
            }
            return label.Content;
        }
    }

    [Fact]
    public void A_field_is_written_with_keys()
    {
        var label = Add<Text>("label", new(300, 60));
        var field = Add<Image>("field", new(300, 60)).SceneObject.AddComponent<InputField>();
        (field.TextComponent, field.CharacterLimit) = (label, 5);
        field.ValueChanged += told.Add;
        field.EndEdit += text => told.Add("end:" + text);
        Host.TypeText("lost");
        Click(0, 0);
        Host.TypeText("精灵x");
        Host.Step();
        Host.PressKey(KeyCode.Backspace);
        Host.Step();
        Host.TypeText("abcdef");
        Host.Step();
        Assert.Equal("精灵x 精灵 精灵abc", Told());
        Assert.Equal("精灵abc", label.Content);
        // It takes two places, of which one is left.
        Host.ReleaseKey(KeyCode.Backspace);
        Host.PressKey(KeyCode.Backspace);
        Host.Step(2);
        Host.TypeText("𠮷");
        Host.Step();
        Assert.Equal("精灵ab", field.Text);
        Told();
        Host.PressKey(KeyCode.Return);
        Host.Step();
        Assert.Equal("end:精灵ab", Told());
    }

    [Fact]
    public void A_field_that_turns_into_a_password_hides_what_it_shows()
    {
        var field = Add<InputField>("field", new(400, 60));
        (field.TextComponent, field.Text) = (Add<Text>("text", default, new(400, 60), field.Transform), "abc");

        field.Type = InputField.InputType.Password;

        Assert.Equal("***", field.TextComponent.Content);
    }
}
