/*
 * Writes small scene and template files into a temporary folder, loads them and checks order,
 * references and error messages. The constructor points the engine's data path at that folder, so
 * Write must put files below "resources" for Load to find them. Recorder components with different
 * tags show in the shared step list which object woke or went, and when.
 */
using Vexa;
using Xunit;

namespace Tests;

public class SceneTests : TestWorld
{
    /// <summary>
    /// A new folder for each test instance, so files written by one test are not seen by another.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public SceneTests()
    {
        Application.DataPath = folder;
        Write("scenes/first.scene", """
            - Kept
              Recorder
                tag: k.
            - Gone
              Recorder
                tag: g.
            """);
        // Holds the cases that the reference test reads: a path from the object itself, a path to
        // a component, a path from the root, a quoted text with a colon, and a child that
        // overrides a setting of its template.
        Write("scenes/second.scene", """
            # a window with a button made from a template
            - Window
              size: 400, 300
              Holder
                child: ./Close
                entries:
                  * name: icon
                    target: ./Close/Icon as Recorder
                  * name: "self: me"
                    target: /Window
              - Close
                from: ui/button
                anchor: top right
                at: -40, -40
                - Icon
                  Recorder
                    tag: changed.
            """);
        Write("ui/button.tree", """
            - Button
              size: 80, 80
              - Icon
                Recorder
                  tag: template.
            """);
    }

    private void Write(string name, string text)
    {
        var file = Path.Combine(folder, "resources", name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>
    /// Steps until the load is done, for ten frames at most. Progress must stay below 1 until then;
    /// a load that never ends fails at the last check.
    /// </summary>
    private SceneLoad Load(string name)
    {
        var load = Scenes.Load(name);
        for (var i = 0; i < 10 && !load.IsDone; i++)
        {
            Assert.True(load.Progress < 1);
            Host.Step();
        }
        Assert.Equal(1, load.Progress);
        return load;
    }

    /// <summary>
    /// Makes a new object during its own destruction, which happens while the old scene is being
    /// cleared.
    /// </summary>
    private class Testator : ScriptComponent
    {
        public override void OnDestroy() => new SceneObject("heir").AddComponent<Recorder>();
    }

    [Fact]
    public void What_the_last_steps_of_a_scene_make_goes_with_it()
    {
        new SceneObject("old").AddComponent<Testator>();
        Load("first");
        // The heir wakes and is destroyed before the first object of the new scene wakes, and gets
        // no start or update between.
        Assert.StartsWith("awake enable disable destroy k.awake", TakeSteps());
    }

    [Fact]
    public void The_old_scene_goes_before_the_new_one_wakes()
    {
        Load("first");
        SceneObject.KeepAcrossLoads(SceneObject.Find("Kept")!);
        TakeSteps();
        Load("second");
        var steps = TakeSteps();
        // One unbroken run: the old object goes, the new one wakes, and only then does the kept
        // one get its late update.
        Assert.Contains("g.disable g.destroy changed.awake changed.enable k.late", steps);
        // The child's own tag must be in place before the template's component wakes, so the
        // template's tag never shows.
        Assert.DoesNotContain("template.", steps);
        Assert.True(SceneObject.Find("Kept") && SceneObject.Find("Gone") == null);
    }

    [Fact]
    public void Files_set_references_places_and_templates()
    {
        Load("second");
        var window = SceneObject.Find("Window")!;
        var holder = window.GetComponent<Holder>()!;
        var close = SceneObject.Find("Window/Close")!;
        Assert.Same(close, holder.child);
        Assert.Same(close.Transform.GetChild(0).GetComponent<Recorder>(), holder.entries[0].target);
        Assert.Equal("self: me", holder.entries[1].name);
        Assert.Same(window, holder.entries[1].target);
        // The window's upper right corner is at (200, 150) from its centre, and the offset of -40
        // each way gives (160, 110).
        Assert.Equal(new Vector3(160, 110), close.Transform.LocalPosition);
        // The size of 80 by 80 comes from the template, as the scene file names none.
        Assert.Equal(new Rect(-40, -40, 80, 80), ((RectTransform)close.Transform).Rect);
    }

    /// <summary>
    /// Searches while waking for an object that stands later in the file, which works only if the
    /// whole scene exists before anything wakes.
    /// </summary>
    private class Finder : ScriptComponent
    {
        public override void Awake() => Steps.Add(SceneObject.Find("Last") ? "found" : "missed");
    }

    [Fact]
    public void The_first_that_wakes_finds_all_others_even_those_of_one_name()
    {
        Write("scenes/list.scene", "- First\n  Finder\n- Last\n  - Row\n    at: 1, 0\n  - Row\n    at: 2, 0");
        Load("list");
        Assert.Equal("found", TakeSteps());
        var rows = SceneObject.Find("Last")!.Transform;
        // The two rows share a name, so their x of 1 and 2 shows that neither was taken for the
        // other.
        Assert.Equal((2, 1, 2), (rows.ChildCount, rows.GetChild(0).LocalPosition.x, rows.GetChild(1).LocalPosition.x));
    }

    [Fact]
    public void Mistakes_name_their_place()
    {
        Assert.Throws<FileNotFoundException>(() => Scenes.Load("nowhere"));
        Write("bad.tree", "- A\n  Recorder\n    tog: x");
        // The message gives file, line and component; the wrong setting stands in the third line.
        Assert.Contains("bad.tree:3: Recorder has no setting \"tog\"", Assert.Throws<TreeFileException>(() => Resources.Load<SceneObject>("bad")).Message);
    }
}
