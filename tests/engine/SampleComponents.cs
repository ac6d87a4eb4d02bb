/*
 * Provides components for the other tests: Recorder writes its life-cycle calls into
 * TestWorld.Steps, and Holder has fields of several kinds for files to fill.
 */
using Vexa;

namespace Tests;

public class Recorder : ScriptComponent
{
    public string Tag = "";
    public bool Fails;

    private void Write(string step)
    {
        TestWorld.Steps.Add(Tag + step);
        // The step is written before it throws, so a failing call still leaves its trace in the
        // list.
        if (Fails)
            throw new InvalidOperationException(step);
    }

    public override void Awake() => Write("awake");
    public override void OnEnable() => Write("enable");
    public override void Start() => Write("start");
    public override void Update() => Write("update");
    public override void LateUpdate() => Write("late");
    public override void OnDisable() => Write("disable");
    public override void OnDestroy() => Write("destroy");
}

public class Holder : ScriptComponent
{
    [Setting]
    public sealed class Entry
    {
        public string name = "";
        public EngineObject? target;
    }

    public SceneObject? child;
    public List<Entry> entries = [];
    public Action? callback;
}
