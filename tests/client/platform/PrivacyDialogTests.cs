/*
 * Runs the dialog that fetches the privacy and licence pages over HTTP against a local stub, and
 * checks when a page counts as read and what confirming then records. The constructor points the
 * platform setting at the stub, which answers from a dictionary that tests may change while they
 * run, and Dispose undoes this. Tests open the dialog with SendHttp, step the client until the
 * expected title shows, and only then scroll or click.
 */
using System.Reflection;
using Orlith;
using Vexa;
using Vexa.UI;
using XKit;
using Xunit;

namespace Tests;

public class PrivacyDialogTests : ScreenTest
{
    private const string PrivacyPath = "/tmp/userPrivacy2.html";
    private const string LicencePath = "/tmp/license2.html";

    /// <summary>
    /// Sixty paragraphs make the page taller than its view, so it can't count as read before it is
    /// scrolled.
    /// </summary>
    private static readonly string longText = string.Concat(Enumerable.Repeat("<p>A line.</p>\n", 60));

    private readonly WebStub web = new();
    private readonly Dictionary<string, string> pages = new() { [PrivacyPath] = "<title>Privacy</title>" + longText };

    public PrivacyDialogTests(RunningClient client)
        : base(client)
    {
        PlatformSetting.Ins.webHost = web.Address;
        // The dictionary is looked up at each request. The licence has no entry at first, which
        // gives the failed fetch in the first test.
        web.Answer = path => pages.TryGetValue(path, out var page) ? WebStub.Text(page) : null;
    }

    public override void Dispose()
    {
        PlatformSetting.Ins.webHost = "";
        XT.DestroyAllChild(DefaultSceneObjectInfo.LayoutDialogTrans);
        web.Dispose();
        base.Dispose();
    }

    private static PrivacyAgreement Dialog => PrivacyAgreement.Object!.GetComponent<PrivacyAgreement>()!;

    private void Await(string title)
    {
        Client.StepUntil(() => PrivacyAgreement.Object && Dialog.TitleText.Content == title);
        Client.Host.Step(5);
    }

    /// <summary>
    /// Positions on the canvas start in a corner, but ClickAt counts from the screen centre at
    /// (540, 960).
    /// </summary>
    private void Click(Component button) => ClickAt((Vector2)button.Transform.Position - new Vector2(540, 960));

    private void DragUp(float distance)
    {
        // A first move of 20 starts the drag, and the second covers exactly the distance: 300 goes
        // from -380 to -80. The waits before and after the release let the scrolling settle.
        Press(0, -400);
        DragTo(0, -380);
        DragTo(0, distance - 380);
        Client.Host.Step(60);
        Release();
        Client.Host.Step(90);
    }

    /// <summary>This build's own platform is none of those that ask for a consent.</summary>
    private static void ConfirmOn(int platform) =>
        typeof(PrivacyAgreement).GetMethod("Confirm", BindingFlags.NonPublic | BindingFlags.Instance)!.Invoke(Dialog, [platform]);

    [Theory]
    [InlineData(PlatformType.PtDravoQucik)]
    [InlineData(PlatformType.PtDravoQucikB)]
    public void Both_pages_have_to_be_read_to_their_ends(int platform)
    {
        PrivacyAgreement.SendHttp(PrivacyAgreement.PrivacyUrl, false, new PlatformCall());
        Await("Privacy");
        var dialog = Dialog;
        DragUp(300);
        Click(dialog.ConfigBtn);
        // The hint is still up after 1.4 s and gone after 1.6 s. The click asked for no second
        // page, as the first was not read to its end.
        Client.Host.Step(14, 0.1);
        Assert.True(dialog.TipsTran.SceneObject.ActiveSelf);
        Client.Host.Step(2, 0.1);
        Assert.False(dialog.TipsTran.SceneObject.ActiveSelf);
        Assert.Equal([PrivacyPath], web.Asked);

        // Read once is read, and a licence that can't be fetched can be asked for again.
        DragUp(3000);
        // Scrolling back to the top must not undo that the end was reached.
        dialog.ScrollbarAgreement.Value = 1;
        Client.Log.Clear();
        Click(dialog.ConfigBtn);
        Client.StepUntil(() => Client.Log.Exists(line => line.StartsWith("Error")));
        pages[LicencePath] = "<title>Licence</title>" + longText;
        Click(dialog.ConfigBtn);
        Await("Licence");
        // The first page lies in the view named Agreement and the second in the one named Privacy,
        // so the second scrollbar below is ScrollbarPrivacy.
        Assert.Equal((dialog, false, true), (Dialog, dialog.ScrollAgreement.SceneObject.ActiveSelf, dialog.ScrollPrivacy.SceneObject.ActiveSelf));
        ConfirmOn(platform);
        Assert.False(PrivacyStore.Instance.IsReadPrivacy());

        // A value of 0.01 is near enough to the end to count as read.
        dialog.ScrollbarPrivacy.Value = 0.01f;
        Client.Host.Step();
        Client.Log.Clear();
        ConfirmOn(platform);
        Client.Host.Step(2);
        Assert.True(LocalStore.Create("PrivacyAgreement").GetBool("PrivacyAgreement", false));
        Assert.False(dialog);
        Assert.Contains(Client.Log, line => line.Contains("api[Init]"));
        // The consent outlives the dialog in the local store, so it is taken back for the tests
        // that follow.
        PrivacyStore.Instance.localStore.SetBool("PrivacyAgreement", false);
    }

    [Fact]
    public void Short_pages_count_as_read_and_this_platform_records_nothing()
    {
        // Tags in capitals, a style block over several lines, an unclosed style tag and a heading
        // must all vanish from the text, which leaves "B".
        pages[PrivacyPath] = "<head><TITLE>A</TITLE><style>\np {}\n</style></head>\n<style never closed><h1 class=x>H\n</H1><p>B</p>\n";
        pages[LicencePath] = "no title";
        PrivacyAgreement.SendHttp(PrivacyAgreement.PrivacyUrl, false, null);
        Await("A");
        Assert.Equal("B", Dialog.ContentTextAgreement.Content);
        Click(Dialog.ConfigBtn);
        Await("");
        Assert.True(Dialog.IsScrollEnd);
        Click(Dialog.ConfigBtn);
        Assert.Equal((true, false), ((bool)PrivacyAgreement.Object, PrivacyStore.Instance.IsReadPrivacy()));
    }

    [Fact]
    public void Scripts_open_a_page_only_to_be_read()
    {
        using var game = StartScripts();
        ScriptedGame.Run("PrivacyAgreement.SendHttp(PrivacyAgreement.PrivacyUrl, true, nil)");
        Await("Privacy");
        var dialog = Dialog;
        Assert.False(dialog.ConfigBtn.SceneObject.ActiveInHierarchy);
        AssertFramesAllocateNothing();
        Click(dialog.KnowBtn);
        Client.Host.Step();
        Assert.False(dialog);
    }

    [Fact]
    public void A_template_that_lacks_a_part_is_told_of_once()
    {
        var dialog = EngineObject.Instantiate(Resources.Load<SceneObject>(PrivacyAgreement.resPath)!, Root).GetComponent<PrivacyAgreement>()!;
        // This takes the first scrollbar found, which has to be the one the log line below names.
        EngineObject.DestroyImmediate(dialog.GetComponentInChildren<Scrollbar>());
        Client.Log.Clear();
        dialog.Init("title", "content", false, null);
        Client.Host.Step(5);
        Assert.Contains("ScrollbarVerticalAgreement", Assert.Single(Client.Log));
    }
}
