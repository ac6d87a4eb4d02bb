namespace Vexa.UI;

/// <summary>Changes the mesh of the graphic beside it each time that one was built; several work in component order.</summary>
public abstract class MeshEffect : ScriptComponent
{
    public abstract void ModifyMesh(MeshBuilder mesh);

    public override void OnEnable() => Mark();
    public override void OnDisable() => Mark();

    protected override void Mark(Change change = Change.Look | Change.Layout)
    {
        for (var i = 1; Owner is not null && i < Owner.ComponentCount; i++)
            (Owner.ComponentAt(i) as Graphic)?.SetVerticesDirty();
    }
}
