/*
 * Draws each live particle of the neighbouring system as a quad of four corners, all in one batch
 * with the shared material. The system calls Redraw when its particles change, which marks the
 * look as changed; Draw then works out size and colour from each particle's progress and writes
 * neither back.
 */
namespace Vexa;

/// <summary>Draws the particles of the system beside it as squares that face the camera, each with the material's main texture.</summary>
public sealed class ParticleSystemRenderer : Renderer
{
    internal void Redraw() => Mark(Change.Look);

    internal override void Draw(DrawList list, Vector3 forward)
    {
        if (GetComponent<ParticleSystem>() is not { ParticleCount: > 0 } system)
            return;
        // World particles took the object's matrix at birth; applying it again would move them
        // twice.
        var toWorld = system.Main.SimulationSpace == SimulationSpace.Local ? Transform.LocalToWorld : Matrix4x4.Identity;
        var (facing, scale) = (Quaternion.LookRotation(forward), Transform.LossyScale);
        var (right, up) = (facing * Vector3.Right * (scale.x / 2), facing * Vector3.Up * (scale.y / 2));
        var (sizes, colors) = (system.OverLife.Size, system.OverLife.Color);

        var corners = list.ReserveQuads(system.ParticleCount);
        var at = 0;
        foreach (ref readonly var particle in system.Particles)
        {
            var progress = particle.Progress;
            // Chance stays fixed for life, so a size range doesn't flicker: 1 to 3 at 0.5 is 2 in
            // each frame.
            var size = particle.StartSize * sizes.Evaluate(progress, particle.Chance);
            var color = colors is null ? particle.StartColor : (Color32)(particle.StartColor * colors.Evaluate(progress));
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(particle.Rotation));
            var center = toWorld.MultiplyPoint(particle.Position);
            // Turns both half axes: at 90 degrees x points along up and y against right.
            var (x, y) = ((right * cos + up * sin) * size, (up * cos - right * sin) * size);
            corners[at++] = new() { Position = center - x - y, Texture = new(0, 0), Color = color };
            corners[at++] = new() { Position = center - x + y, Texture = new(0, 1), Color = color };
            corners[at++] = new() { Position = center + x + y, Texture = new(1, 1), Color = color };
            corners[at++] = new() { Position = center + x - y, Texture = new(1, 0), Color = color };
        }
        list.Commit(corners.Length, system.ParticleCount * 6, null, SharedMaterial);
    }
}
