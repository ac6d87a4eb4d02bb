using Vexa;
using Vexa.UI;

namespace XKit.UI;

/// <summary>A question or a notice over everything else. It needs neither scripts nor bundles.</summary>
public class MessageBox : ScriptComponent
{
    public delegate void MBAction(MessageBox box);

    private const string Template = "prefabs/ui/message_box_popup";

    public MBAction? confirmCallback;
    public MBAction? cancelCallback;

    /// <summary>Called again and again while the box is there.</summary>
    public MBAction? updateCallback;

    /// <summary>The row of the title; hidden without one.</summary>
    public SceneObject? objTitle;

    public Text textTitle = null!;
    public Text textContent = null!;
    public Text textConfirm = null!;
    public UIEventListener btnConfirm = null!;
    public Text textCancel = null!;
    public UIEventListener btnCancel = null!;

    /// <summary>A click on a button closes the box.</summary>
    public bool autoClose;

    /// <summary>The phone's back key closes the box.</summary>
    public bool listenPhoneBack;

    private bool isValid = true;
    private float lastUpdateTime;
    private float updateInterval = 1;

    /// <summary>Opens a box over those that are there; its buttons keep the template's labels until others are set.</summary>
    public static MessageBox Create(string content, MBAction? confirm, MBAction? cancel, MBAction? update, bool autoClose, bool listenPhoneBack)
    {
        var box = PrefabCacheUtil.CreateFromResources(Template, DefaultSceneObjectInfo.LayoutDialogTrans).GetComponent<MessageBox>()!;
        (box.confirmCallback, box.cancelCallback, box.updateCallback) = (confirm, cancel, update);
        (box.autoClose, box.listenPhoneBack) = (autoClose, listenPhoneBack);
        return box.SetContent(content);
    }

    public override void Awake()
    {
        TriggerManager.AddTrigger(E_TriggerType.on_phoneBack, OnPhoneBack);
        objTitle?.SetActive(false);
    }

    public override void Start()
    {
        btnConfirm.OnClick += OnClickConfirm;
        btnCancel.OnClick += OnClickCancel;
    }

    public override void Update()
    {
        if (Time.Now <= lastUpdateTime + updateInterval)
            return;
        lastUpdateTime = Time.Now;
        updateCallback?.Invoke(this);
    }

    public override void OnDestroy()
    {
        (confirmCallback, cancelCallback, updateCallback) = (null, null, null);
        TriggerManager.RemoveTrigger(E_TriggerType.on_phoneBack, OnPhoneBack);
    }

    public MessageBox SetContent(string text)
    {
        textContent.Content = text;
        return this;
    }

    /// <summary>Without a text the title's row is hidden.</summary>
    public MessageBox SetTitle(string text)
    {
        objTitle?.SetActive(!string.IsNullOrEmpty(text));
        textTitle.Content = text;
        return this;
    }

    /// <summary>Without a text the button is hidden.</summary>
    public MessageBox SetConfirmText(string text) => SetLabel(btnConfirm, textConfirm, text);

    /// <summary>Without a text the button is hidden.</summary>
    public MessageBox SetCancelText(string text) => SetLabel(btnCancel, textCancel, text);

    private MessageBox SetLabel(UIEventListener button, Text label, string text)
    {
        button.SceneObject.SetActive(!string.IsNullOrEmpty(text));
        label.Content = text;
        return this;
    }

    public MessageBox SetUpdateInterval(float seconds)
    {
        updateInterval = seconds;
        return this;
    }

    public void Close()
    {
        if (!isValid)
            return;
        isValid = false;
        XT.Destroy(SceneObject);
    }

    public void OnClickConfirm(UIEventListener listener) => Answer(confirmCallback);
    public void OnClickCancel(UIEventListener listener) => Answer(cancelCallback);

    private void Answer(MBAction? callback)
    {
        callback?.Invoke(this);
        if (autoClose)
            Close();
    }

    public void OnPhoneBack(object? argument)
    {
        if (listenPhoneBack)
            Close();
    }
}
