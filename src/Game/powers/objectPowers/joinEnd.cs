namespace Tarnwick.Game;

/// <summary>One of the two things that are pulled together, or the place on a wall that pulls the other.</summary>
internal sealed class joinEnd
{
    private const string Part = "marked", Spot = "marked at", Face = "mark faces";

    /// <summary>What was hit, and where.</summary>
    private readonly SceneObject part;
    private readonly Vector3 spot;
    private readonly Vector3 face;
    private readonly SceneObject whole;
    private readonly Rigidbody? body;
    private readonly SceneObject? mark;
    private readonly ParticleSystem? light;
    private readonly Vector3 place;
    private readonly bool wasAlive;
    private joinTouch? watcher;

    /// <param name="thing">What was hit.</param>
    /// <param name="particles">The effect that shows it.</param>
    public joinEnd(in RayHit hit, SceneObject? particles)
    {
        part = hit.Object;
        (spot, face) = (part.Transform.ToLocalPoint(hit.Point), part.Transform.ToLocalDirection(hit.Normal));
        whole = wholeOf(hit.Collider);
        isVehicle = applyDamage.isVehicle(part);
        wasAlive = !applyDamage.checkIfDead(whole);

        // The dead are drawn by the limb that was marked.
        body = applyDamage.canApplyForce(part) || isVehicle ? applyDamage.applyForce(wasAlive ? whole : part) : null;
        place = whole.Transform.ToLocalPoint(hit.Point);
        if (particles.IsAlive())
        {
            mark = whole.Scene.Copy(particles, hit.Point, Rotation.Look(hit.Normal), moved.Transform);
            light = mark.GetInChildren<ParticleSystem>();
        }
    }

    /// <summary>Null where what was marked is gone.</summary>
    internal static joinEnd? read(savedValues kept, Scene scene, SceneObject? particles)
    {
        if (kept.thing(Part, scene) is not { IsActive: true } part || part.Get<Collider>() is not { } hull)
        {
            return null;
        }

        Vector3 point = part.Transform.ToWorldPoint(kept.vector(Spot)), normal = part.Transform.ToWorldDirection(kept.vector(Face));
        return new joinEnd(new RayHit { Collider = hull, Point = point, Normal = normal }, particles);
    }

    internal void write(savedValues kept)
    {
        if (kept.put(Part, part))
        {
            kept.put(Spot, spot);
            kept.put(Face, face);
        }
    }

    public bool isVehicle { get; }

    public bool isAlive => whole.IsAlive() && whole.IsActive;

    /// <summary>The other one has struck it dead: it wouldn't stop beating the body.</summary>
    public bool hasDied => wasAlive && applyDamage.checkIfDead(whole);

    /// <summary>Something that can be pulled.</summary>
    public bool isLoose => body.IsAlive();

    public SceneObject thing => whole;

    private SceneObject moved => body.OrNull()?.Object ?? whole;

    /// <summary>Somebody, a vehicle, or a thing with all its parts.</summary>
    internal static SceneObject wholeOf(Collider part) =>
        applyDamage.getCharacterOrVehicle(part.Object) ?? part.Body.OrNull()?.Object ?? part.Object;

    /// <summary>What the other is drawn to: a wall where it was hit, a loose thing as a whole. It goes along with what moves.</summary>
    public Vector3 target => isLoose ? body!.WorldCentreOfMass : whole.Transform.ToWorldPoint(place);

    /// <summary>Whether this is a part of the thing, or the thing itself.</summary>
    public bool contains(SceneObject part) => part.Transform.IsAtOrBelow(whole.Transform);

    /// <summary>From now on only the other one pulls it. Whom it strikes is hurt.</summary>
    public void begin(SceneObject thrower, SceneObject other)
    {
        if (isLoose)
        {
            heldThing.Of(whole)?.lose();
            heldThing.takeAway(whole);
            body!.HoldGravity(this, Vector3.Zero);
            body.Object.GetOrAdd<launchedObjects>().setCurrentPlayer(thrower);
        }

        watcher = moved.Add<joinTouch>(made => made.other = other);
    }

    public bool hasTouched => watcher.OrNull() is { isThere: true };

    public void pull(Vector3 to, float force, ForceMode mode)
    {
        if (isLoose)
        {
            body!.AddForce((to - body.WorldCentreOfMass).Normalized() * (force * body.Mass), mode);
        }

        if (mark.IsAlive() && light.IsAlive())
        {
            mark.Transform.Rotation = Rotation.Look(to - mark.Transform.Position);
            light.StartSpeed = Vector3.Distance(mark.Transform.Position, to) * 0.5f;
        }
    }

    public void end()
    {
        mark.OrNull()?.Destroy();
        if (!whole.IsAlive())
        {
            return;
        }

        if (watcher.IsAlive())
        {
            whole.Scene.Destroy(watcher);
        }

        if (isLoose)
        {
            body!.ReleaseGravity(this);
            body.Object.Get<launchedObjects>()?.activateCollision();
        }
    }
}
