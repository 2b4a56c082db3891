namespace Tarnwick.Game;

/// <summary>
/// What the power looks like: a glow while it holds, another while a throw grows, a flash, and smoke that is drawn from the thing.
/// </summary>
public sealed class grabEffects : ComponentPart<grabObjects>
{
    private const float FlashSeconds = 2f;

    private SceneObject? smoke;
    private ParticleSystem? smokeParticles;

    /// <summary>The first and the fourth of <see cref="particles"/>.</summary>
    public bool useGrabbedParticles;

    /// <summary>The second and the third.</summary>
    public bool useLoadThrowParticles;

    /// <summary>Shown while it holds; shown while a throw grows; copied where it throws; copied onto the thing.</summary>
    public List<SceneObject> particles = [];

    /// <summary>The smoke is drawn here, and throws flash here.</summary>
    public Transform? grabZoneTransform;

    private Transform zone => grabZoneTransform.OrNull() ?? Transform;

    internal void begin(SceneObject thing)
    {
        if (useGrabbedParticles && part(3) is { } smokeTemplate)
        {
            smoke = Scene.Copy(smokeTemplate, thing.Transform.Position, thing.Transform.Rotation);
            smoke.Transform.SetParent(thing.Transform, keepPose: true);
            smoke.SetActive();
            smokeParticles = smoke.GetInChildren<ParticleSystem>();
        }
    }

    internal void show()
    {
        part(0)?.SetActive(useGrabbedParticles && Owner.hold.isGrabbedObject());
        part(1)?.SetActive(useLoadThrowParticles && Owner.throws.charge > 0f);
        if (smoke.IsAlive())
        {
            Vector3 way = zone.Position - smoke.Transform.Position;
            smoke.Transform.Rotation = Rotation.Look(way, Transform.Up);
            smokeParticles.OrNull()?.StartSpeed = way.Length() * 0.5f;
        }
    }

    internal void flash(Quaternion view)
    {
        if (useLoadThrowParticles && part(2) is { } template)
        {
            SceneObject made = Scene.Copy(template, zone.Position, view);
            made.SetActive();
            Scene.Destroy(made, FlashSeconds);
        }
    }

    internal void end()
    {
        smoke.OrNull()?.Destroy();
        (smoke, smokeParticles) = (null, null);
        part(0)?.SetActive(false);
        part(1)?.SetActive(false);
    }

    private SceneObject? part(int index) => index < particles.Count ? particles[index].OrNull() : null;
}
