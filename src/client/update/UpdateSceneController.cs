using Brenn.Vexa5;
using Google.Protobuf;
using Orlith;
using Vexa;
using XCommon;
using XKit;
using XKit.UI;
using XNetwork;

/// <summary>
/// The first screen: the platform's service, the account server's word on the versions, a resource patch if one is wanted, and
/// then into the game. It comes again after every logout.
/// </summary>
public class UpdateSceneController : BetterBehavior
{
    private const string ViewTemplate = "prefabs/ui/hotfix_view";

    /// <summary>The crash agent runs; once to a process.</summary>
    public static bool SDKInited;

    private MessageBox? box;
    private Routine? verification;

    public HotPatchView HotPathView { get; private set; } = null!;
    public UpdateStep Step { get; private set; }

    /// <summary>What the account server says of the patch.</summary>
    public HotfixData? HotfixData { get; private set; }

    public bool SkipUpdate => XT.IsEditorAndNotAsRealClient();

    public override void Awake()
    {
        MessageDispatcher.Ins.Register(Opcode.A2C_Verification, VerificationBack);
        TriggerManager.AddTrigger(E_TriggerType.on_platform_InitCallBack, PlatformInitCallBack);
        HotPathView = PrefabCacheUtil.CreateFromResources(ViewTemplate, DefaultSceneObjectInfo.LayoutViewTrans).GetComponent<HotPatchView>()!;
        HotPathView.Btn_Fix.OnClick += OnBtnClean;
        MoveStep(UpdateStep.Init);
    }

    public override void Start() => MoveStep(UpdateStep.PlatformInit);

    public override void Update() => UpdateMgr.HotPatch_Update(Time.DeltaTime);

    public override void OnDestroy()
    {
        TriggerManager.RemoveTrigger(E_TriggerType.on_platform_InitCallBack, PlatformInitCallBack);
        MessageDispatcher.Ins.Unregister(Opcode.A2C_Verification, VerificationBack);
        // The next screen must not take the answer for its own.
        verification?.StopWithWaits();
        UpdateMgr.StopHotPatch(this);
        if (box)
            box.Close();
        if (HotPathView)
            XT.Destroy(HotPathView.SceneObject);
    }

    /// <summary>The only way from one step to the next.</summary>
    /// <param name="to">The step; "Init" may follow itself.</param>
    /// <param name="args">For "Finish" and "Stop" the tip to show.</param>
    public void MoveStep(UpdateStep to, params object?[] args)
    {
        if (to != UpdateStep.Init && to == Step)
        {
            LogMgr.LogError($"[error][MoveStep]. same step. {Step} -> {to}");
            return;
        }
        Step = to;
        switch (to)
        {
            case UpdateStep.Init:
                HotPathView.RefreshTextVersion();
                HotPathView.ShowHotPatchTip("", false);
                HotPathView.ShowProgress(0, 0);
                break;
            case UpdateStep.PlatformInit:
                ShowTip(UpdateText.ConnectingToPlatform);
                // A service that is ready answers at once: then the verification is under way when this returns.
                PlatformHelper.Init();
                PlatformHelper.NotifyInfo(PlatformNotifyType.NtHotUpdate, "1");
                break;
            case UpdateStep.SDKInit:
                ShowTip(UpdateText.Preparing);
                SDKInit();
                MoveStep(UpdateStep.ServerVerification);
                break;
            case UpdateStep.ServerVerification:
                ShowTip(UpdateText.AskingForVersion);
                SendVerification();
                break;
            case UpdateStep.UpdatePatch:
                ShowTip(UpdateText.LookingForPatch);
                StartPatch();
                break;
            case UpdateStep.Finish:
                HotPathView.ShowHotPatchTip(args.Length > 0 ? args[0]?.ToString() ?? "" : UpdateText.Ready, false);
                HotPathView.ShowProgress(1, 1);
                HotPathView.RefreshTextVersion();
                PlatformHelper.NotifyInfo(PlatformNotifyType.NtHotUpdateFinish, "1");
                GameInitObject.Ins.DoOnEnterGame();
                break;
            case UpdateStep.Stop:
                HotPathView.ShowHotPatchTip(args[0]?.ToString() ?? "", true);
                LogMgr.LogError("UpdateStep.Stop: msg: " + args[0]);
                PlatformHelper.NotifyInfo(PlatformNotifyType.NtHotUpdateFinish, "2");
                break;
        }
        // The step may have moved on meanwhile.
        HotPathView.Btn_Fix.SetTouchEnable(Step is UpdateStep.Finish or UpdateStep.Stop);
    }

    private void ShowTip(string text) => HotPathView.ShowHotPatchTip(text, false);

    // ---- Platform and crash agent

    public void PlatformInitCallBack(object? argument)
    {
        var code = (int)argument!;
        if (code == 1)
            MoveStep(UpdateStep.SDKInit);
        else
            AskForRetry($"{UpdateText.PlatformFailed}:{code}\n{UpdateText.CheckNetwork}", UpdateStep.PlatformInit);
    }

    public void SDKInit()
    {
        if (SDKInited)
            return;
        SDKInited = true;
        if (XT.IsEditor())
            return;
        Secrets.Keep(PlatformSetting.Ins.appKey);
        CrashAgent.DebugMode = Application.IsDevelopmentBuild;
        CrashAgent.Start(PlatformSetting.Ins.crashAgentId);
        CrashAgent.EnableExceptionHandler();
    }

    // ---- Verification

    private void SendVerification()
    {
        var request = new C2A_Verification
        {
            Platform = PlatformHelper.Platform(),
            Version = Application.Version,
            CodeVersion = VersionMgr.Ins.GetCodeCacheVerion(),
            AppVersion = VersionMgr.Ins.GetAppCacheVerion(),
        };
        HotfixData = null;
        var address = LoginHelper.ConstAddress;
        verification = GameInitObject.Ins.StartRoutine(
            HttpService.SendTo(address, LoginHelper.ConstPort, Opcode.C2A_Verification, request.ToByteArray(), VerificationBackFail));
        // Nobody was asked, so nobody will answer.
        if (address.Length == 0)
            AskForRetry(UpdateText.NoAnswer, UpdateStep.ServerVerification);
    }

    public void VerificationBack(IMessage message)
    {
        ShowTip(UpdateText.VersionKnown);
        Log.Trace($"VerificationBack[{message}]");
        var reply = message as A2C_Verification;
        if (reply?.Error?.Code == ErrorSign.success)
        {
            HotfixData = reply.Hotfix;
            MoveStep(UpdateStep.UpdatePatch);
            return;
        }
        Log.Error(reply is null ? "[error]. msg is not A2C_Verification." : $"[error]. Verification error. {reply.Error?.Code}");
        AskForRetry(UpdateText.Refused, UpdateStep.ServerVerification);
    }

    public void VerificationBackFail(WebRequest request)
    {
        Log.Trace("VerificationBackFail. error: " + request.Error);
        AskForRetry(UpdateText.NoAnswer, UpdateStep.ServerVerification);
    }

    private void StartPatch()
    {
        if (!SkipUpdate)
        {
            if (HotfixData is null)
                LogMgr.LogWarning("no hotfix data");
            else if (HotfixData.Enable)
            {
                UpdateMgr.StartHotPatch(this);
                return;
            }
        }
        MoveStep(UpdateStep.Finish);
    }

    // ---- Boxes

    /// <summary>Lets the player choose between another try and the end.</summary>
    internal static MessageBox AskForRetry(string content, Action retry) => MessageBox
        .Create(content, _ => retry(), static _ => Application.Quit(), null, true, false)
        .SetTitle(UpdateText.FailureTitle)
        .SetConfirmText(UpdateText.Retry)
        .SetCancelText(UpdateText.Quit);

    private void AskForRetry(string content, UpdateStep retryFrom) => box = AskForRetry(content, () => Retry(retryFrom));

    private void Retry(UpdateStep from)
    {
        MoveStep(UpdateStep.Init);
        MoveStep(from);
    }

    /// <summary>The repair button: all downloaded files go, and the shipped ones count again after the next start.</summary>
    public void OnBtnClean(UIEventListener listener) =>
        box = MessageBox.Create(UpdateText.Repair, _ => Clean(), null, null, true, false).SetTitle(UpdateText.RepairTitle);

    private void Clean()
    {
        MoveStep(UpdateStep.Init);
        VersionMgr.Ins.RemoveDownloadCache(true);
    }
}
