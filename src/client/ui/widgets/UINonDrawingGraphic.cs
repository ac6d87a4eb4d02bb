using Vexa.UI;

namespace XKit.UI;

/// <summary>A place for the pointer to hit where nothing is drawn.</summary>
public class UINonDrawingGraphic : Graphic
{
    public override void SetVerticesDirty()
    {
    }

    public override void SetMaterialDirty()
    {
    }

    protected override void FillMesh(MeshBuilder mesh)
    {
    }
}
