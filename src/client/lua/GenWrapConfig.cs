using System.Collections;
using System.Diagnostics;
using Brenn.Basic;
using Brenn.Basic.Math;
using Brenn.Vexa5;
using Brenn.Vexa5.UI;
using LuaBinding;
using Orlith;
using Vexa;
using Vexa.Quillon;
using Vexa.Tweens;
using Vexa.UI;
using XCommon;
using XKit.UI;
using XNetwork;

namespace XKit;

/// <summary>
/// What the scripts reach of the client. <see cref="LuaCallClient"/>, <see cref="ClientCallLua"/> and <see cref="BlackList"/> are
/// closed; a new type joins with one line in <see cref="Passed"/>.
/// </summary>
public static class GenWrapConfig
{
    /// <summary>Types whose public members scripts use, each under its own name and namespace.</summary>
    public static readonly IReadOnlyList<Type> LuaCallClient =
    [
        // The connection
        typeof(LoginState),
        typeof(LoginHelper),
        typeof(LuaMessageDispatcher),
        typeof(HttpService),

        // The utility library
        typeof(StringHelper),
        typeof(ExternColor),
        typeof(ExternTransform),
        typeof(ExternGameObject),

        // The core
        typeof(TimeUtil),
        typeof(SceneUtil),
        typeof(ScheduleUtil),
        typeof(LogMgr),
        typeof(ProfilerItem),
        typeof(ProfilerMgr),
        typeof(LocalStore),
        typeof(DefaultSceneObjectInfo),

        // The scripts' own host and toolkit
        typeof(LuaController),
        typeof(XT),
        typeof(ImageUtil),
        typeof(LuaEnvoy),
        typeof(ViewEnvoy),
        typeof(ToolForVexa),
        typeof(CurveParser),
        typeof(Writer),

        // Files, assets and the platform
        typeof(FileLoader),
        typeof(PrefabCacheUtil),
        typeof(PlatformHelper),

        // Widgets, input and sound
        typeof(UIEventListener),
        typeof(UIDragListener),
        typeof(TouchEventData),
        typeof(TouchInteractiveItem),
        typeof(RayCastTool),
        typeof(NonBreakingSpaceTextComponent),
        typeof(UISizeFitter),
        typeof(UIProgressBase),
        typeof(UIProgress),
        typeof(UIToggle),
        typeof(UISlider),
        typeof(UIText),
        typeof(UIDynamicText),
        typeof(UIImage),
        typeof(InputManager),
        typeof(MAudioType),
        typeof(RandomQuillonAnimation),
        typeof(CusUIToggle),
        typeof(SoundManager),
        typeof(ColorGroup),
        typeof(UIColorMask),
        typeof(UIColorMask.CmState),
        typeof(UIRectAlphaMask),
        typeof(LinkImageText),
        typeof(PolygonImage),
        typeof(PolygonImageEdge),
        typeof(TextSlingshot),
        typeof(SoundValueConfig),
        typeof(ParticleController),
        typeof(FXFlyToPoint),
        typeof(PassItem),

        // The engine
        typeof(WrapMode),
        typeof(MeshCollider),
        typeof(CircleCollider2D),
        typeof(EdgeCollider2D),
        typeof(Collider2D),
        typeof(SphereCollider),
        typeof(BoxCollider2D),
        typeof(LineRenderer),
        typeof(Animator),
        typeof(Animation),
        typeof(Application),
        typeof(RuntimePlatform),
        typeof(KeyCode),
        typeof(Axis),
        typeof(Camera),
        typeof(CameraClear),
        typeof(Color),
        typeof(Color),
        typeof(Input),
        typeof(Gradient),
        typeof(GradientAlphaKey),
        typeof(GradientColorKey),
        typeof(SpriteRenderer),
        typeof(Sprite),
        typeof(TextMesh),
        typeof(Renderer),
        typeof(MeshRenderer),
        typeof(EngineObject),
        typeof(Vector2),
        typeof(Vector3),
        typeof(Vector4),
        typeof(Quaternion),
        typeof(Matrix4x4),
        typeof(Ray),
        typeof(Bounds),
        typeof(Rect),
        typeof(Time),
        typeof(SceneObject),
        typeof(Component),
        typeof(Behaviour),
        typeof(Transform),
        typeof(RectTransform),
        typeof(ScriptComponent),
        typeof(ParticleSystem),
        typeof(MainModule),
        typeof(MinMaxCurve),
        typeof(Material),
        typeof(RenderTexture),
        typeof(MaterialPropertyBlock),
        typeof(SystemInfo),
        typeof(AudioSource),
        typeof(AudioClip),
        typeof(MeshFilter),
        typeof(AudioMixer),
        typeof(AudioMixerSnapshot),

        // The engine's interface
        typeof(InputField.InputType),
        typeof(ILayoutElement),
        typeof(HorizontalLayoutGroup),
        typeof(VerticalLayoutGroup),
        typeof(GridLayoutGroup),
        typeof(ContentSizeFitter),
        typeof(Text),
        typeof(LayoutUtility),
        typeof(Graphic),
        typeof(LayoutElement),
        typeof(LayoutRebuilder),
        typeof(ScrollRect),
        typeof(Canvas),
        typeof(SoftMask),
        typeof(CanvasGroup),
        typeof(Outline),
        typeof(Scrollbar),
        typeof(PointerEventData),
        typeof(PointerEventData.InputButton),
        typeof(RectTransformUtility),

        // The engine's gestures
        typeof(GestureManager),
        typeof(Finger),
        typeof(Gesture),

        // The engine's rich text
        typeof(SkaldText),
        typeof(SkaldWorldText),

        // The engine's long lists
        typeof(ListView),
        typeof(ListItem),
        typeof(ListOptions),
        typeof(StaggeredGrid),
        typeof(StaggeredItem),
        typeof(GridViewLayoutParam),
        typeof(StaggeredOptions),
        typeof(GridView),
        typeof(GridItem),
        typeof(GridOptions),
        typeof(GridSettings),
        typeof(PullList),
        typeof(PullGrid),

        // The engine's tweens
        typeof(AutoPlay),
        typeof(TweenAxes),
        typeof(Ease),
        typeof(TweenLogging),
        typeof(LoopType),
        typeof(PathFacing),
        typeof(PathShape),
        typeof(TurnMode),
        typeof(ScrambleMode),
        typeof(TweenKind),
        typeof(TweenPhase),
        typeof(Animate),
        typeof(UITweens),
        typeof(VirtualTweens),
        typeof(Eases),
        typeof(Tween),
        typeof(Tweener),
        typeof(Sequence),
        typeof(TweenParameters),
        typeof(SequenceStep),
        typeof(Vector3Tween),
        typeof(ColorTween),
        typeof(TextTween),
        typeof(FloatTween),
        typeof(Action),
        typeof(TweenControls),
        typeof(TweenSettings),
        typeof(TransformTweens),
        typeof(SkaldTweens),
        typeof(TweenPlayer),
        typeof(TweenAnimation),

        // The engine's skeletons
        typeof(SkeletonAnimation),
        typeof(SkeletonGraphic),
        typeof(SkeletonAnimator),
        typeof(SkeletonRenderer),
        typeof(TrackEntry),
        typeof(SkeletonState),

        // The platform
        typeof(LuaTable),
        typeof(object),
        typeof(List<string>),
        typeof(Action<string>),
    ];

    /// <summary>Further types, above all those that scripts get from the members of others, give to them, or wait for.</summary>
    public static readonly IReadOnlyList<Type> Passed =
    [
        // The client
        typeof(Seq<>),
        typeof(Map<,>),
        typeof(GVector3),
        typeof(Json),
        typeof(ScheduleItem),
        typeof(SceneItem),
        typeof(RapidBlurEffect),
        typeof(IPlatformCall),
        typeof(PlatformNotifyType),
        typeof(PrivacyAgreement),
        typeof(PrivacyStore),
        typeof(ColorGroupTweens),
        typeof(CircularHollow),
        typeof(IconHollow),
        typeof(E_DragOutType),
        typeof(BrennScrollPanel),
        typeof(UIProgressHp),
        typeof(UIScrollController),
        typeof(Arrangement),
        typeof(Magnet),
        typeof(Direction),
        typeof(AlignmentHorizontal),
        typeof(SoundDevice),
        typeof(AudioData),
        typeof(UILuaOutlet),
        typeof(OutletInfo),
        typeof(NumberMessage),
        typeof(StringMessage),
        typeof(Tool),
        typeof(LuaDebugTool),
        typeof(LuaValueInfo),
        typeof(SearchValueInfo),
        typeof(LuaIdeDebugInsTypeEnum),

        // The platform
        typeof(DateTime),
        typeof(Stopwatch),
        typeof(System.Net.IPEndPoint),
        typeof(Stream),
        typeof(MemoryStream),

        // The engine
        typeof(Scene),
        typeof(SceneLoad),
        typeof(HideFlags),
        typeof(LayerMask),
        typeof(DeviceType),
        typeof(EngineLogLevel),
        typeof(WebRequest),
        typeof(Touch),
        typeof(TouchPhase),
        typeof(SwipeDirection),
        typeof(RaycastResult),
        typeof(AudioMixerGroup),
        typeof(Color32),
        typeof(Mesh),
        typeof(MeshBuilder),
        typeof(DrawVertex),
        typeof(Shader),
        typeof(Texture),
        typeof(RectOffset),
        typeof(TextAnchor),
        typeof(FontStyle),
        typeof(TrackDirection),
        typeof(IDragHandler),
        typeof(ImageType),
        typeof(FillMethod),
        typeof(Image),
        typeof(RawImage),
        typeof(SkaldUIText),
        typeof(TextGenerator),
        typeof(TextSettings),
        typeof(Button),
        typeof(Toggle),
        typeof(Slider),
        typeof(InputField),
        typeof(AnimationCurve),
        typeof(Keyframe),
        typeof(AnimationClip),
        typeof(AnimationState),
        typeof(AnimatorController),
        typeof(Particle),
        typeof(ParticleSystemRenderer),
        typeof(SimulationSpace),
        typeof(EmissionModule),
        typeof(EmissionModule.Burst),
        typeof(ShapeModule),
        typeof(EmitterShape),
        typeof(OverLifeModule),
        typeof(TweenAniCollection),
        typeof(PathAnimation),
        typeof(SkeletonData),
        typeof(SkeletonClip),
        typeof(PullEdge),
        typeof(PullState),
        typeof(Routine),
        typeof(WaitForSeconds),
        typeof(WaitForEndOfFrame),
    ];

    /// <summary>The callbacks that a Lua function may serve as. The host calls the scripts through the same shapes.</summary>
    public static readonly IReadOnlyList<Type> ClientCallLua =
    [
        typeof(Action<UIEventListener>),
        typeof(Action),
        typeof(Action<int>),
        typeof(Action<bool>),
        typeof(Action<float>),
        typeof(Action<long>),
        typeof(Action<Vector2>),
        typeof(Action<Vector2, bool>),
        typeof(Action<int, string, string>),
        typeof(Action<string, string>),
        typeof(Action<float, long>),
        typeof(Action<ushort, byte[]>),
        typeof(Action<byte[]>),
        typeof(Action<SceneObject>),
        typeof(Action<float, float>),
        typeof(Action<float, float, float, float>),
        typeof(Func<SceneObject, bool>),
        typeof(Func<UIEventListener, bool>),
        typeof(Func<Transform>),
        typeof(Func<int, int>),
        typeof(Func<float>),
        typeof(Func<string, string, bool>),
        typeof(Action<string, int>),
        typeof(Action<TouchInteractiveItem>),
        typeof(Action<TouchInteractiveItem, Vector3, Vector3>),
        typeof(Action<>),
        typeof(Action<PointerEventData>),
        typeof(Func<string, LuaTable>),
        typeof(Action),
        typeof(Func<double, double, double>),
        typeof(Action<string>),
        typeof(Action<double>),
        typeof(Action),
        typeof(IEnumerator),
        typeof(Action),
        typeof(Func<Color>),
        typeof(Action<Color>),
        typeof(Func<float>),
        typeof(Action<float>),
    ];

    /// <summary>Further callbacks that exported members take.</summary>
    private static readonly Type[] moreCallbacks =
    [
        typeof(Func<string>),
        typeof(Func<Vector3>),
        typeof(Func<float, float>),
        typeof(Func<int, float>),
        typeof(Func<int, ListItem>),
        typeof(Func<int, GridItem>),
        typeof(Func<int, StaggeredItem>),
        typeof(Func<TouchInteractiveItem, bool>),
        typeof(Action<int, object>),
        typeof(Action<string, object>),
    ];

    /// <summary>
    /// Members that no script sees: full type name, member and, for one overload, the full names of its parameter types.
    /// "set_X" leaves X to be read.
    /// </summary>
    public static readonly IReadOnlyList<string[]> BlackList =
    [
        // Scripts log through LogMgr; the toolkit has no such member, and none would reach them.
        ["XKit.XT", "Log"],

        // What the build says of itself is only read: its flags guard the developers' tools.
        ["Vexa.Application", "set_IsDevelopmentBuild"],
        ["Vexa.Application", "set_IsEditor"],
        ["Vexa.Application", "set_IsPlaying"],
        ["Vexa.Application", "set_Version"],
        ["Vexa.Application", "set_DataPath"],
        ["Vexa.Application", "set_StreamingAssetsPath"],
        ["Vexa.Application", "set_PersistentDataPath"],
        ["Vexa.Application", "set_TemporaryCachePath"],

        // Whom the client trusts
        ["Vexa.WebRequest", "CertificateHandler"],

        // Steps of drawing
        ["Vexa.Canvas", "DrawList"],
        ["Vexa.UI.Text", "GetGenerationSettings"],
        ["Vexa.Texture", "Changed", "System.Int32", "System.Int32"],

        // Work on other threads, whose end no script can wait for
        ["System.IO.Stream", "BeginRead"],
        ["System.IO.Stream", "BeginWrite"],
        ["System.IO.Stream", "ReadAsync"],
        ["System.IO.Stream", "WriteAsync"],
        ["System.IO.Stream", "FlushAsync"],
        ["System.IO.Stream", "CopyToAsync"],
    ];

    /// <summary>Members that only compiled code uses, in the form of <see cref="BlackList"/>.</summary>
    private static readonly string[][] inner =
    [
        ["XKit.LogMgr", "DoLog"],
        ["XKit.LogMgr", "Init"],
        ["XKit.LogMgr", "RegistLogReceived"],
        ["XKit.LogMgr", "LogCallback"],
    ];

    /// <summary>Shared by all environments, so that each member is compiled once.</summary>
    public static readonly LuaExports Exports = new(LuaCallClient.Concat(Passed))
    {
        // Lists that some members change, so scripts have to make real ones.
        Names = new Dictionary<string, Type>
        {
            ["Brenn.Basic.IntSeq"] = typeof(Seq<int>),
            ["Brenn.Basic.TextSeq"] = typeof(Seq<string>),
            ["Brenn.Basic.ObjectSeq"] = typeof(Seq<SceneObject>),
        },
        Hidden = [.. BlackList, .. inner],
        Callbacks = [.. ClientCallLua, .. moreCallbacks],
        Missing = static value => value is EngineObject target && !target ? new MissingObjectException(value.GetType()) : null,
    };
}
