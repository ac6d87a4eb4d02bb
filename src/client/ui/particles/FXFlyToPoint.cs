using System.Runtime.InteropServices;
using Vexa;
using XKit;

/// <summary>Lets the particles of the system on its object spread by themselves for a while, then steers them to one point.</summary>
public class FXFlyToPoint : ScriptComponent
{
    /// <summary>The way of one particle from where it is to the end point.</summary>
    private readonly struct ParticleMover
    {
        /// <summary>To arrive when the time left has passed.</summary>
        public ParticleMover(in Particle particle, Vector3 endPos, float timeLeft)
            : this(particle, endPos) => Speed = timeLeft > 0 ? Vector3.Distance(EndPos, OriPos) / timeLeft : 0;

        /// <summary>To fly at a speed that the caller keeps.</summary>
        public ParticleMover(in Particle particle, Vector3 endPos, float speed, out float travelTime)
            : this(particle, endPos) => travelTime = Vector3.Distance(EndPos, OriPos) / speed;

        private ParticleMover(in Particle particle, Vector3 endPos) => (Particle, EndPos, Dir) = (particle, endPos, (endPos - particle.Position).Normalized);

        public Particle Particle { get; }
        public Vector3 OriPos => Particle.Position;
        public Vector3 EndPos { get; }
        public Vector3 Dir { get; }
        public float Speed { get; }

        /// <summary>Where a step of some length leads; never beyond the end point.</summary>
        public Vector3 After(float step) => step * step >= (EndPos - OriPos).SqrMagnitude ? EndPos : OriPos + Dir * step;
    }

    private const float Idle = -1;

    /// <summary>At fixed speed a particle has arrived when the square of its distance is below this.</summary>
    private const float Near = 0.2f;

    private ParticleSystem? m_ParticleSystem;
    private Particle[] m_particles = [];
    private Vector3 pos;
    private float moveTime;
    private float disperse;
    private float timer = Idle;
    private Action? flyAction;
    private Action? endAction;
    private bool destroyOnEnd;

    /// <summary>The longest travel time at fixed speed so far, earlier flights included.</summary>
    private float maxTime;
    private float fixedSpeed;
    private bool isFixedSpeed;
    private readonly Dictionary<Particle, ParticleMover> particleMoverDic = [];

    /// <summary>Null when the template has no such component.</summary>
    public static FXFlyToPoint? Creat(Transform? parent, string path) =>
        PrefabCacheUtil.CreateObjectFromPrefabPathWithParent(path, parent).GetComponent<FXFlyToPoint>();

    public override void OnEnable()
    {
        (timer, moveTime) = (Idle, 0);
        particleMoverDic.Clear();
        m_ParticleSystem = GetComponent<ParticleSystem>();
        if (!m_ParticleSystem)
            EngineLog.Error($"\"{Name}\" has no particles to fly.");
    }

    /// <summary>Starts a flight and gives its planned seconds.</summary>
    /// <param name="pos">The end point, in the space that the particles are simulated in.</param>
    /// <param name="moveTime">Seconds of steering. With 0 nothing is steered, not even at fixed speed.</param>
    /// <param name="disperse">Seconds before the steering begins.</param>
    /// <param name="flyAction">Called in every frame of the steering but the last, which calls <paramref name="endAction"/>.</param>
    public float StartMove(Vector3 pos, float moveTime, float disperse, Action? endAction = null, Action? flyAction = null,
        bool destroyOnEnd = false, bool isFixedSpeed = false, float fixedSpeed = 0)
    {
        (this.pos, this.moveTime, this.disperse, this.endAction, this.flyAction) = (pos, moveTime, disperse, endAction, flyAction);
        (this.destroyOnEnd, this.isFixedSpeed, this.fixedSpeed) = (destroyOnEnd, isFixedSpeed, fixedSpeed);
        timer = 0;
        particleMoverDic.Clear();
        if (m_ParticleSystem)
            m_ParticleSystem.Play();
        return disperse + moveTime;
    }

    public void ChangeParticleTexture(string path)
    {
        if (GetComponent<ParticleSystemRenderer>() is not { } renderer)
            return;
        if (!renderer.SharedMaterial)
            renderer.SharedMaterial = new Material((Shader?)null);
        renderer.Material!.MainTexture = PrefabCacheUtil.GetAssetsFromMapWithT<Texture>(path);
    }

    public override void Update()
    {
        if (timer == Idle || moveTime == 0)
            return;
        timer += Time.DeltaTime;
        if (timer < disperse)
            return;
        if (m_ParticleSystem)
            Steer(m_ParticleSystem);
        if (timer - disperse < (isFixedSpeed ? maxTime : moveTime))
            flyAction?.Invoke();
        else
            End();
    }

    private void Steer(ParticleSystem system)
    {
        if (m_particles.Length < system.ParticleCount)
            m_particles = new Particle[Math.Max(system.ParticleCount, system.Main.MaxParticles)];
        var count = system.GetParticles(m_particles);
        // Every particle has aged since the last frame, so none would find its mover again.
        particleMoverDic.Clear();
        foreach (ref var particle in m_particles.AsSpan(0, count))
        {
            ref var mover = ref CollectionsMarshal.GetValueRefOrAddDefault(particleMoverDic, particle, out var isKnown);
            if (!isKnown)
                mover = Aim(particle);
            particle.Position = NextPosition(mover);
        }
        system.SetParticles(m_particles, count);
    }

    private float TimeLeft => moveTime - (timer - disperse);

    private ParticleMover Aim(in Particle particle)
    {
        if (!isFixedSpeed)
            return new(particle, pos, TimeLeft);
        var mover = new ParticleMover(particle, pos, fixedSpeed, out var travelTime);
        if (travelTime > maxTime)
            maxTime = travelTime;
        return mover;
    }

    private Vector3 NextPosition(in ParticleMover mover)
    {
        if (!isFixedSpeed)
            return TimeLeft <= Time.DeltaTime ? pos : mover.After(mover.Speed * Time.DeltaTime);
        var next = mover.After(fixedSpeed * Time.DeltaTime);
        return (next - pos).SqrMagnitude < Near ? pos : next;
    }

    /// <summary>This flight is put away before the call, which may start the next.</summary>
    private void End()
    {
        var arrived = endAction;
        if (destroyOnEnd)
            Destroy(SceneObject);
        (flyAction, endAction, destroyOnEnd) = (null, null, false);
        arrived?.Invoke();
    }
}
