using Vexa;

namespace XKit.UI;

/// <summary>Is on or off, shown by a check mark or by two animated pictures. The listener on the same object takes the clicks.</summary>
public class UIToggle : ScriptComponent
{
    public enum ToggleType
    {
        Check = 1,
        Switch = 2,
    }

    private const string OnState = "ui_kai";
    private const string OffState = "ui_guan";

    public ToggleType type = ToggleType.Check;

    /// <summary>The check mark: the child "status".</summary>
    public SceneObject? checkObj;

    public Animator? animOn;
    public Animator? animOff;
    [Setting] private bool isChecked = true;
    private Action<bool>? onStatucChanged;

    public override void Awake()
    {
        if (type == ToggleType.Check)
            checkObj = Transform.Find("status")?.SceneObject;
        RefreshStatus();
        GetComponent<UIEventListener>()!.OnClick += OnClick;
    }

    public override void OnDestroy() => onStatucChanged = null;

    public void OnClick(UIEventListener listener)
    {
        isChecked = !isChecked;
        RefreshStatus();
        onStatucChanged?.Invoke(isChecked);
    }

    public bool GetCheckStatus() => isChecked;

    public void SetCheckStatus(bool value)
    {
        isChecked = value;
        RefreshStatus();
    }

    /// <summary>Shows a switch as if it had been so all along; a check mark stays as it is until the next refresh.</summary>
    public void SetStatusWithoutAnim(bool value)
    {
        isChecked = value;
        if (type != ToggleType.Switch)
            return;
        RefreshStatus();
        if (value)
            animOn!.Play(OnState, 1);
        else
            animOff!.Play(OffState, 1);
    }

    public void RefreshStatus()
    {
        if (type == ToggleType.Switch)
        {
            animOn!.SceneObject.SetActive(isChecked);
            animOff!.SceneObject.SetActive(!isChecked);
        }
        else if (checkObj)
        {
            checkObj.SetActive(isChecked);
        }
    }

    public void SetCallback(Action<bool>? callback) => onStatucChanged = callback;
}
