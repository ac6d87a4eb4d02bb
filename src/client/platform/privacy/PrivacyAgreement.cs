using System.Collections;
using Orlith;
using Vexa;
using Vexa.UI;
using XKit;
using XKit.UI;
using XNetwork;

/// <summary>
/// Asks for the player's consent to the privacy page and then to the licence, each of which has to be scrolled to its end.
/// Whoever refuses leaves the game. It needs neither scripts nor bundles.
/// </summary>
public class PrivacyAgreement : ScriptComponent
{
    public const string resPath = "prefabs/ui/privacy_policy";
    private const float HintSeconds = 1.5f;

    public static string PrivacyUrl => PlatformSetting.Ins.webHost + "/tmp/userPrivacy2.html";
    public static string AgreeUrl => PlatformSetting.Ins.webHost + "/tmp/license2.html";

    /// <summary>The dialog, while there is one.</summary>
    public static SceneObject? Object { get; private set; }

    // What the template doesn't name is found by the names in FindParts.
    public UIEventListener ConfigBtn = null!;
    public UIEventListener RefuseBtn = null!;
    public UIEventListener KnowBtn = null!;
    public UIText TitleText = null!;
    public UIText ContentTextAgreement = null!;
    public UIText ContentTextPrivacy = null!;
    public RectTransform ScrollAgreement = null!;
    public RectTransform ScrollPrivacy = null!;
    public ScrollRect ScrollRectAgreement = null!;
    public ScrollRect ScrollRectPrivacy = null!;
    public Scrollbar ScrollbarAgreement = null!;
    public Scrollbar ScrollbarPrivacy = null!;
    public Transform ClickTran = null!;
    public Transform KnowTran = null!;
    public RectTransform TipsTran = null!;

    private IPlatformCall? paltform;

    /// <summary>How many pages were shown.</summary>
    private int type;

    private RectTransform? parTransform;
    private float contentHeight;
    private float fixedHeight;

    /// <summary>How near to the end is near enough.</summary>
    private float delta;

    /// <summary>The page has been measured.</summary>
    private bool isInit;

    private bool isComplete = true;

    public bool IsScrollEnd { get; private set; }

    /// <summary>Fetches a page and shows it, in the dialog that is open or a new one. Without an answer nothing happens.</summary>
    /// <param name="url">The page's address.</param>
    /// <param name="change">Only to read: a button that closes in the place of the two that answer.</param>
    /// <param name="paltform">Is started after the consent.</param>
    public static void SendHttp(string url, bool change, IPlatformCall? paltform) => GameInitObject.Ins.StartRoutine(HttpService.GetTo(url, html =>
    {
        if (html.Length == 0)
            return;
        var page = LegalPage.Read(html);
        if (!Object)
            Object = PrefabCacheUtil.CreateFromResources(resPath, DefaultSceneObjectInfo.LayoutDialogTrans);
        XT.AddComponentIfNotExist<PrivacyAgreement>(Object).Init(page.Title, page.Content, change, paltform);
    }));

    public void Init(string title, string content, bool change, IPlatformCall? paltform)
    {
        if (!FindParts())
            return;
        ClickTran.SceneObject.SetActive(!change);
        KnowTran.SceneObject.SetActive(change);
        this.paltform ??= paltform;
        StartRoutine(ShowPage(title, content));
    }

    private IEnumerator ShowPage(string title, string content)
    {
        (IsScrollEnd, isInit) = (false, false);
        delta = type++ == 0 ? 2 : 50;
        TitleText.SetText(title);
        ContentTextAgreement.SetText(content);
        ContentTextPrivacy.SetText(content);
        yield return null;

        var (text, scroll) = type == 1 ? (ContentTextAgreement, ScrollRectAgreement) : (ContentTextPrivacy, ScrollRectPrivacy);
        ScrollAgreement.SceneObject.SetActive(type == 1);
        ScrollPrivacy.SceneObject.SetActive(type != 1);
        scroll.VerticalNormalizedPosition = 1;
        yield return null;

        LayoutRebuilder.ForceRebuildLayoutImmediate(ContentTextPrivacy.RectTransform);
        parTransform = text.Transform.Parent as RectTransform;
        yield return null;

        contentHeight = parTransform ? parTransform.Rect.height : 0;
        isInit = true;
        // A page that is seen whole can't be scrolled.
        IsScrollEnd = contentHeight < fixedHeight + delta;
    }

    public override void Start()
    {
        if (!FindParts())
            return;
        ConfigBtn.OnClick += _ => Confirm(PlatformHelper.Platform());
        RefuseBtn.OnClick += static _ => XT.ApplicationQuit();
        KnowBtn.OnClick += _ => Close();
        ScrollRectAgreement.VerticalScrollbar = ScrollbarAgreement;
        ScrollRectPrivacy.VerticalScrollbar = ScrollbarPrivacy;
        ScrollRectAgreement.ValueChanged += _ => UpdateEnd();
        ScrollRectPrivacy.ValueChanged += _ => UpdateEnd();
        fixedHeight = ScrollAgreement.Rect.height;
    }

    /// <summary>Notes that the end of the page is in view; it then counts as read for good.</summary>
    public void UpdateEnd()
    {
        if (!IsScrollEnd && isInit && parTransform)
            IsScrollEnd = MathF.Abs(parTransform.AnchoredPosition.y - contentHeight + fixedHeight) < delta;
    }

    private void Confirm(int platform)
    {
        if (!IsScrollEnd)
        {
            if (!TipsTran.SceneObject.ActiveSelf)
                StartRoutine(ShowHint());
            return;
        }
        // The first page stays read until the second is there, so that a failed fetch can be tried again.
        if (type == 1)
        {
            SendHttp(AgreeUrl, false, null);
            return;
        }
        (IsScrollEnd, isInit) = (false, false);
        if (platform is not (PlatformType.PtDravoQucik or PlatformType.PtDravoQucikB))
            return;
        PrivacyStore.Instance.SetPrivacy();
        Close();
        paltform?.Init();
    }

    private IEnumerator ShowHint()
    {
        TipsTran.SceneObject.SetActive(true);
        yield return new WaitForSeconds(HintSeconds);
        TipsTran.SceneObject.SetActive(false);
    }

    private void Close()
    {
        // A page that arrives in this very frame gets a dialog of its own.
        if (Object == SceneObject)
            Object = null;
        XT.Destroy(SceneObject);
    }

    /// <summary>False for a template that lacks any.</summary>
    private bool FindParts()
    {
        if (!isComplete)
            return false;
        Find(ref ConfigBtn, "confirm");
        Find(ref RefuseBtn, "refuse");
        Find(ref KnowBtn, "know");
        Find(ref TitleText, "Title");
        Find(ref ContentTextAgreement, "srcContentAgreement");
        Find(ref ContentTextPrivacy, "srcContentPrivacy");
        Find(ref ScrollAgreement, "scrollAgreement");
        Find(ref ScrollPrivacy, "scrollPrivacy");
        Find(ref ScrollRectAgreement, "scrollAgreement");
        Find(ref ScrollRectPrivacy, "scrollPrivacy");
        Find(ref ScrollbarAgreement, "ScrollbarVerticalAgreement");
        Find(ref ScrollbarPrivacy, "ScrollbarVerticalPrivacy");
        Find(ref ClickTran, "clickObj");
        Find(ref KnowTran, "knowObj");
        Find(ref TipsTran, "tip_info");
        return isComplete;
    }

    private void Find<T>(ref T part, string name) where T : Component
    {
        if (part)
            return;
        if (XT.GetChildByName(Transform, typeof(T), name) is T found)
        {
            part = found;
            return;
        }
        isComplete = false;
        LogMgr.LogError($"The privacy dialog has no {typeof(T).Name} \"{name}\".");
    }
}
