/*
 * Runs the static operations of XT against a live client: searching and rearranging scene objects,
 * showing and hiding dialogs, rolling numbers, playing clips, and storing pictures. Most tests
 * build objects under Root, call one operation, advance the host by frames and compare the
 * outcome, because destruction, tweens and screenshots complete in a later frame. Callbacks report
 * through Tell, and AssertTold compares what has come in. The last test finds its cases by
 * reflection, so it also covers operations added to XT later.
 */
using System.Reflection;
using Brenn.Basic;
using Vexa;
using Vexa.UI;
using XKit;
using Xunit;

namespace Tests;

/// <summary>The toolkit's operations on scene objects, animations and pictures.</summary>
public class ToolkitTests(RunningClient client) : ScreenTest(client)
{
    /// <summary>
    /// Walks down from Root, reusing a child that already has the name and creating one that is
    /// missing. Calls with a common beginning therefore share their parents: AddPath("parent", "x")
    /// and AddPath("parent", "y") make siblings.
    /// </summary>
    private Transform AddPath(params string[] names) =>
        names.Aggregate(Root, (parent, name) => parent.Find(name) ?? Add<RectTransform>(10, 10, parent, name));

    [Fact]
    public void Objects_are_found_by_name_or_path_and_near_ones_first()
    {
        var deep = AddPath("a", "b", "wanted");
        var flat = AddPath("c", "wanted");
        // Neither match is a direct child of Root yet, so the branch that comes first wins,
        // although its match lies one level deeper than the other.
        Assert.Same(deep, XT.DeepFindChild(Root, "wanted"));
        Assert.Same(flat, XT.DeepFindChild(Root, "c/wanted"));
        // This one is added last but sits directly under Root, and now it beats the deeper match
        // in the earlier branch.
        var near = AddPath("wanted");
        Assert.Same(near, XT.DeepFindChild(Root, "wanted"));
        Assert.Same(near, XT.GlobalSearch("wanted"));
        Assert.Null(XT.GlobalSearch(""));
        // GetChildByName differs in two ways: it finds inactive objects, and it goes by hierarchy
        // order, so the deep match comes before the near one.
        deep.SceneObject.SetActive(false);
        Assert.Same(deep, XT.GetChildByName(Root, typeof(Transform), "wanted"));
        // The detour by "a" leads back to Root. Children without an Image leave a null in the
        // result instead of being skipped.
        Assert.Equal([null, null], XT.GetChildComponents(near.Parent!.Find("a")!.Parent!, typeof(Image), false, false).Take(2));
    }

    [Fact]
    public void Destroyed_children_leave_their_parent_at_once()
    {
        var parent = AddPath("parent");
        var children = new Seq<SceneObject>();
        foreach (var name in (string[])["x", "y"])
            AddPath("parent", name);
        // The list is filled first, because after DestroyAllChild the parent no longer leads to
        // its children.
        XT.GetAllChild(parent, children);
        XT.DestroyAllChild(parent);
        Assert.Equal((0, 2), (parent.ChildCount, children.Count));
        // Until the frame ends the children still exist, parked under TempTran. That is how the
        // parent's count can be 0 at once; the step below really destroys them, after which they
        // convert to false.
        Assert.All(children, child => Assert.Same(DefaultSceneObjectInfo.TempTran, child.Transform.Parent));
        Client.Host.Step();
        Assert.All(children, child => Assert.False(child));
    }

    /// <summary>
    /// The moved object lands just before its target in sibling order, whichever side it comes
    /// from. Moving a (0) to d (3) gives b c a d, where a ends at index 2 because its own removal
    /// shifts d down; moving d (3) to b (1) gives a d b c.
    /// </summary>
    [Theory]
    [InlineData(0, 3, "bcad")]
    [InlineData(3, 1, "adbc")]
    public void An_object_moves_right_behind_its_sibling(int moved, int target, string expected)
    {
        foreach (var name in (string[])["a", "b", "c", "d"])
            AddPath(name);
        XT.SetTransformToPreLayer(Root.GetChild(moved), Root.GetChild(target));
        Assert.Equal(expected, string.Concat(Enumerable.Range(0, 4).Select(i => Root.GetChild(i).Name)));
    }

    /// <summary>
    /// The word after "gone" tells whether the dialog was already destroyed when the callback ran:
    /// with animation 2 it was, with 0 it still existed. Either way it is gone ten frames later.
    /// </summary>
    [Theory]
    [InlineData(2, "gone True")]
    [InlineData(0, "gone False")]
    public void A_dialog_hides_and_is_destroyed(int animation, string expected)
    {
        var dialog = AddPath("dialog");
        XT.DoGlobalShowAnim(dialog, animation);
        Client.Host.Step(10);
        Assert.Equal(1, dialog.LocalScale.y);
        XT.DoGlobalHideAnim(dialog, animation, () => Tell("gone " + !dialog));
        Client.Host.Step(10);
        AssertTold(expected);
        Assert.False(dialog);
        // Hiding a dialog that is already destroyed does not call back, unlike one destroyed after
        // its hide began, which the next test covers.
        XT.DoGlobalHideAnim(dialog, animation, () => Tell("never"));
        AssertTold("");
    }

    [Theory]
    [InlineData(2)]
    [InlineData(0)]
    public void Every_hide_calls_back_once_though_its_object_has_gone(int animation)
    {
        var (twice, destroyed) = (AddPath("twice"), AddPath("destroyed"));
        XT.DoGlobalHideAnim(twice, animation, () => Tell("first"));
        // A second hide while the first is under way neither replaces the first callback nor loses
        // its own.
        XT.DoGlobalHideAnim(twice, animation, () => Tell("second"));
        Client.Host.Step(10);
        XT.DoGlobalHideAnim(destroyed, animation, () => Tell("third"));
        // The object goes between the hide and its end, and the third callback must come all the
        // same, since callers wait for it.
        EngineObject.DestroyImmediate(destroyed.SceneObject);
        Client.Host.Step(10);
        AssertTold("first second third");
    }

    /// <summary>
    /// Leading digits that both numbers share stay, and the rest take 0.2 seconds apiece, up to 1
    /// second in all. From 1234 to 1299 "12" is kept and two digits roll for 0.4; 999 to 1000
    /// shares none, so four roll for 0.8; six digits would need 1.2 and get 1.
    /// </summary>
    [Theory]
    [InlineData("1234", "1299", "12", 0.4f)]
    [InlineData("999", "1000", "", 0.8f)]
    [InlineData("123456", "654321", "", 1f)]
    [InlineData("12", "12", "12", 0f)]
    public void Only_the_digits_that_change_roll_in(string from, string to, string kept, float seconds)
    {
        var text = Add<Text>(100, 40);
        text.Content = from;
        var tween = XT.DOTextNumerals(text, from, to)!;
        Assert.Equal((kept, seconds), (text.Content, tween.Duration));
        Client.Host.Step(1, seconds / 2);
        // Halfway the rolling places hold digits that are not fixed, so the test checks the
        // length, the kept beginning and that they are digits.
        Assert.Equal((to.Length, true), (text.Content.Length, text.Content.StartsWith(kept) && text.Content.All(char.IsDigit)));
        Client.Host.Step(1, 1);
        Assert.Equal(to, text.Content);
    }

    [Fact]
    public void A_clip_played_backwards_begins_at_its_end()
    {
        var player = Add<Animation>(10, 10);
        player.AddClip(new("at.x: linear 0:0, 2:100"), "a");
        // The result is the playing time in seconds, and 0 for a clip the player doesn't have.
        Assert.Equal(0, XT.PlayAnimation(player, "none", 0, 1, 0));
        Assert.Equal(2, XT.PlayAnimation(player, "a", -1, -1, 1));
        Client.Host.Step(1, 0.5);
        // Half a second backwards from the end at 2 leaves 1.5 of 2 seconds, which is 0.75.
        Assert.Equal(0.75f, XT.AnimationNormalizedTime(player, "a"));
        // The clip goes on from where it stands instead of starting over: the remaining 1.5
        // seconds at fourfold speed take 0.375.
        Assert.Equal(0.375f, XT.PlayAnimation(player, "a", -1, -4, 1));
    }

    [Fact]
    public void A_picture_is_kept_as_a_file_and_read_back()
    {
        var texture = new Texture(3, 2);
        texture.Pixels.AsSpan().Fill(200);
        var path = XT.CacheTexture(texture, "shot");
        Assert.Equal(Application.PersistentDataPath + "/shot.png", path);
        var image = Add<Image>(10, 10);
        XT.SetImageFromBase64(image, XT.GetTextureToBase64(texture));
        Assert.Equal((3, 2), (image.Sprite!.Texture.Width, image.Sprite.Texture.Height));
        // The pixel survives the way through the file because PNG is lossless.
        XT.SetImageFromBytes(image, File.ReadAllBytes(path));
        Assert.Equal(texture.GetPixel(1, 1), image.Sprite.Texture.GetPixel(1, 1));
        // Empty data clears the picture instead of failing or leaving the last one.
        XT.SetImageFromBytes(image, []);
        Assert.Null(image.Sprite);
    }

    [Fact]
    public void A_screenshot_comes_at_the_end_of_the_frame_and_frees_the_camera()
    {
        var camera = DefaultSceneObjectInfo.MainCam;
        XT.Screenshot(camera, 64, 96, picture => Tell($"{picture.Width}x{picture.Height}"), new(10, 20, 30.5f, 40));
        // The camera is redirected at once, but the picture comes with the end of the frame. Its
        // size is that of the rectangle, not of the 64 by 96 target, and the width of 30.5 becomes
        // 30.
        Assert.Equal(64, camera.TargetTexture!.Width);
        AssertTold("");
        Client.Host.Step();
        AssertTold("30x40");
        Assert.Null(camera.TargetTexture);
    }

    [Fact]
    public void A_screenshot_that_fails_gives_the_camera_back()
    {
        var camera = DefaultSceneObjectInfo.MainCam;
        // The negative width makes taking the picture fail. The callback stays silent, yet the
        // camera and the active render texture must be released, or later frames would draw into
        // the wrong target.
        XT.Screenshot(camera, 64, 96, _ => Tell("taken"), new(0, 0, -5, 40));
        Client.Host.Step();
        AssertTold("");
        Assert.Null(camera.TargetTexture);
        Assert.Null(RenderTexture.Active);
    }

    /// <summary>The operations that test for a missing object themselves declare it as nullable.</summary>
    [Fact]
    public void An_object_that_was_destroyed_or_never_set_is_an_error()
    {
        // Collects the parameters of engine types that are not annotated as nullable. Generic
        // methods are left out, since they can't be invoked without choosing type arguments.
        var needed = typeof(XT).GetMethods().Where(method => !method.IsGenericMethod).SelectMany(method => method.GetParameters())
            .Where(parameter => parameter.ParameterType.IsSubclassOf(typeof(EngineObject)))
            .Where(parameter => new NullabilityInfoContext().Create(parameter).WriteState == NullabilityState.NotNull).ToList();
        // Guards against a filter that matches nothing, with which the next assertion would pass
        // without testing anything.
        Assert.NotEmpty(needed);
        Assert.Empty(needed.Where(parameter => !Fails(parameter, null) || !Fails(parameter, Destroyed(parameter.ParameterType)))
            .Select(parameter => $"{parameter.Member.Name}({parameter.Name})"));

        bool Fails(ParameterInfo parameter, object? missing)
        {
            // Only the parameter under test is missing; the others get values from Any, so that
            // the exception can be put down to it. Invoke wraps what the method throws, hence the
            // look at InnerException.
            var method = (MethodInfo)parameter.Member;
            object?[] arguments = [.. method.GetParameters().Select(other => other == parameter ? missing : Any(other.ParameterType))];
            return Record.Exception(() => method.Invoke(null, arguments))?.InnerException is MissingObjectException;
        }

        object? Destroyed(Type type)
        {
            var made = (EngineObject)Any(type)!;
            // A component goes with the scene object that carries it; other objects, such as a
            // texture, are destroyed themselves.
            EngineObject.DestroyImmediate((made as Component)?.SceneObject ?? made);
            return made;
        }

        // An engine type that XT demands needs a branch here, because Destroyed builds its object
        // with this. For value types without a branch, such as bool, Invoke turns the null into
        // their default.
        object? Any(Type type) =>
            type == typeof(SceneObject) ? Add<CanvasGroup>(10, 10).SceneObject
            : type.IsSubclassOf(typeof(Component)) ? XT.GetAddComponent(Add<RectTransform>(10, 10), type)
            : type == typeof(Texture) ? new Texture(1, 1)
            : type == typeof(string) ? ""
            : type == typeof(int) ? 1
            : null;
    }
}
