using Brenn.Basic;
using Vexa;

/// <summary>An effect in layers of meshes and particles, of which as many are shown as a buff has stacks.</summary>
public class BuffEffectController : ScriptComponent
{
    public string effectID = "";

    /// <summary>The lowest first.</summary>
    public Transform?[] layers = [];

    /// <summary>Shown when the last layer goes.</summary>
    public Transform? stop;

    /// <summary>Where <see cref="Init"/> puts the effect.</summary>
    public Transform? follower;

    [Transient] public int now_layer;

    /// <summary>Whether the last layer has gone, and at which time.</summary>
    [Transient] public bool during_destory;
    [Transient] public float destory_time;

    private Seq<MeshRenderer>[] meshRenders = [];
    private Seq<ParticleSystem>[] particles = [];

    public override void Awake()
    {
        during_destory = false;
        meshRenders = OfEachLayer<MeshRenderer>();
        particles = OfEachLayer<ParticleSystem>();
    }

    private Seq<T>[] OfEachLayer<T>() where T : Component =>
        [.. layers.Select(static layer => Seq<T>.Parse(layer ? layer.GetComponentsInChildren<T>(true) : []))];

    /// <summary>Begins again, with one layer.</summary>
    public void Init()
    {
        (now_layer, during_destory) = (0, false);
        SetLayer(1);
        if (follower)
            (Transform.Position, Transform.Rotation) = (follower.Position, follower.Rotation);
    }

    /// <summary>Shows so many layers and hides the rest.</summary>
    public void SetLayer(int layer)
    {
        if (layer == now_layer)
            return;
        now_layer = layer;
        for (var index = 0; index < layers.Length; index++)
            Switch(index, index < layer);
        if (layer != 0)
            return;
        if (stop)
            stop.SceneObject.SetActive(true);
        (during_destory, destory_time) = (true, Time.Now);
    }

    public void Play(int index) => Switch(index, true);

    /// <summary>The layer's object stays active, so that its particles can live out their lives.</summary>
    public void Stop(int index) => Switch(index, false);

    private void Switch(int index, bool on)
    {
        if (layers.ElementAtOrDefault(index) is not { } layer || !layer)
            return;
        if (on)
            layer.SceneObject.SetActive(true);
        foreach (var mesh in Existing(meshRenders, index))
            mesh.Enabled = on;
        foreach (var system in Existing(particles, index))
        {
            if (on)
                system.Play();
            else
                system.Stop();
        }
    }

    private static IEnumerable<T> Existing<T>(Seq<T>[] ofLayers, int index) where T : Component =>
        ofLayers.ElementAtOrDefault(index)?.Where(static part => part) ?? [];
}
