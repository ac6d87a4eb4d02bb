namespace Vexa.UI;

/// <summary>Changes the mesh of the graphic beside it each time that one was built; several work in component order.</summary>
public abstract class MeshEffect : ScriptComponent
{
    public abstract void ModifyMesh(MeshBuilder mesh);

    public override void OnEnable() => Redraw();
    public override void OnDisable() => Redraw();

    /// <summary>To be called when a setting of the effect has changed.</summary>
    protected void Redraw() => GetComponent<Graphic>()?.SetVerticesDirty();
}
