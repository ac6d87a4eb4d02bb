namespace Vexa;

/// <summary>A behaviour that shows helper shapes in the editor.</summary>
public interface IDrawsGizmos
{
    /// <summary>Names this frame's shapes to <see cref="Gizmos"/>. Outside the editor it is never called.</summary>
    void OnDrawGizmos();
}
