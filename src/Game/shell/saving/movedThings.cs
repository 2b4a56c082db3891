namespace Tarnwick.Game;

/// <summary>
/// What a saved game keeps of the level's crates, balls and pickups: where somebody pushed or carried them, and where rocks came down. A
/// cleared way stays clear, nobody comes back to life inside a heap that he pushed apart, and nothing falls on him once more.
/// </summary>
public sealed class movedThings : ComponentPart<gameManager>
{
    private const string LooseTag = "box";

    /// <summary>Burst, dissolved, or fallen out of the world. What was used up knows more, see <see cref="savedThings"/>.</summary>
    private const string Gone = "lost ";

    /// <summary>Metres. A stack that settles hasn't been moved.</summary>
    private const float LeastMove = 0.05f;

    /// <summary>Degrees. What was only turned on the spot stays turned.</summary>
    private const float LeastTurn = 5f;

    /// <summary>Metres. Somebody dead may lie at the feet of a dummy, which would stand on him.</summary>
    private const float LeastStep = 0.001f;

    /// <summary>Metres or radians a second of what still rolls, flies or drifts without weight.</summary>
    private const float LeastSpeed = 0.1f;

    /// <summary>Two that lean on each other bear each other.</summary>
    private const int MostInAHeap = 8;

    /// <summary>By the names that they had when the level began, with their places then. What is gone may leave the memory.</summary>
    private readonly Dictionary<string, (WeakReference<SceneObject> Thing, GroundPlace Place, bool IsThrown)> ofLevel = [];

    /// <summary>What holds for pickups that lie about, too.</summary>
    internal static void writePlace(savedValues kept, string name, Component thing)
    {
        kept.put($"{name} place", thing.Transform.Position);
        kept.put($"{name} turn", thing.Transform.Rotation.ToEuler());
        if (thing.Get<Rigidbody>()?.OwnGravity is { } gravity)
        {
            kept.put($"{name} gravity", gravity);
        }

        // How a vehicle goes on it knows by itself. Nobody goes on with a step, and nothing out of hands that let go of it.
        if (thing.Get<Rigidbody>() is { IsKinematic: false } body && isUnderWay(body)
            && thing.Get<vehicleHUDManager>() == null && thing.Get<findObjectivesSystem>() == null && heldThing.Of(thing.Object) == null)
        {
            kept.put($"{name} motion", motionOf(body));
            kept.put($"{name} spin", body.AngularVelocity);
            writeRest(kept, name, body);
        }

        thing.Get<artificialObjectGravity>()?.point.write(kept, $"{name} falls to");
    }

    /// <summary>What is on its way may fall out of the world: then it comes back to where it last lay, or where the level has it.</summary>
    internal static void writeRest(savedValues kept, string name, Rigidbody? body)
    {
        if (body?.LastRest is { } rest)
        {
            kept.put($"{name} rested", rest.Position);
            kept.put($"{name} rested turned", rest.Rotation);
        }
    }

    /// <summary>Before it leaves the place that the level gives it.</summary>
    internal static void readRest(savedValues kept, string name, Rigidbody? body) =>
        body?.LastRest = kept.hasPlace($"{name} rested")
            ? new GroundPlace(null, kept.vector($"{name} rested"), kept.turn($"{name} rested turned"))
            : new GroundPlace(null, body.Transform.Position, body.Transform.Rotation);

    /// <summary>How it falls, flies and rolls, once it is at its place.</summary>
    internal static void readMotion(savedValues kept, string name, SceneObject thing)
    {
        // Pickups get theirs when they come to life.
        if ((thing.Get<pickUpObject>() == null ? thing.Get<Rigidbody>() : thing.GetOrAdd<Rigidbody>()) is { } body)
        {
            body.OwnGravity = kept.hasPlace($"{name} gravity") ? kept.vector($"{name} gravity") : null;
            if (kept.hasPlace($"{name} motion"))
            {
                if (body.IsKinematic)
                {
                    // It hangs there when the level begins, and is let go of once more.
                    savedDeeds.endAfterLoading(body, goOn);
                }
                else
                {
                    goOn();
                }
            }

            void goOn() => (body.Velocity, body.AngularVelocity) = (kept.vector($"{name} motion"), kept.vector($"{name} spin"));
        }

        fallToPoint.read(kept, $"{name} falls to", thing);
    }

    /// <summary>Before the things themselves come to life.</summary>
    internal void begin()
    {
        List<Rigidbody> bodies = [];
        Scene.FindAll(bodies, includeInactive: true);

        foreach (Rigidbody body in bodies.Where(
            static body => isLoose(body) || isHeld(body) || (!body.IsKinematic && body.Get<vehicleHUDManager>() != null)))
        {
            remember(body, isThrown(body));
        }

        // Where the level has them is their rest: from there joints count, also those of a car that stands elsewhere now.
        List<Joint> joints = [];
        Scene.FindAll(joints, includeInactive: true);
        joints.ForEach(static one => one.TakeRest());

        // They get their bodies when they come to life.
        List<pickUpObject> pickups = [];
        Scene.FindAll(pickups, includeInactive: true);
        foreach (pickUpObject pickup in pickups.Where(static one => one.Get<Rigidbody>() == null))
        {
            remember(pickup, isThrown: false);
        }
    }

    private void remember(Component thing, bool isThrown)
    {
        var place = new GroundPlace(null, thing.Transform.Position, thing.Transform.Rotation);
        ofLevel.Add(Owner.progress.nameOf(thing), (new WeakReference<SceneObject>(thing.Object), place, isThrown));
        Owner.progress.reserveNames(thing);
    }

    /// <summary>What somebody holds while he saves lies where he stood. What sits in a socket knows that by itself.</summary>
    internal void write(savedValues kept)
    {
        List<wayBack> catchers = [];
        Scene.FindAll(catchers);
        foreach ((string name, (WeakReference<SceneObject> known, GroundPlace first, _)) in ofLevel)
        {
            if (!known.TryGetTarget(out SceneObject? thing) || !thing.IsAlive() || thing.Get<vehicleHUDManager>() is { destroyed: true })
            {
                kept.put(Gone + name, true);
            }
            else if (thing.Get<Rigidbody>() is { IsKinematic: false } body && isLoose(body)
                && body.Get<objectToPlaceSystem>() is not { objectPlaced: true }
                && (isUnderWay(body) || isElsewhere(body, first))
                && !catchers.Exists(one => one.isBringing(body)))
            {
                writePlace(kept, name, body);
            }
        }
    }

    private static bool isElsewhere(Rigidbody body, in GroundPlace first) =>
        Vector3.Distance(first.Position, body.Transform.Position) > (isDummy(body) ? LeastStep : LeastMove)
        || Rotation.Angle(first.Rotation, body.Transform.Rotation) > LeastTurn;

    /// <summary>Also what was struck just now, and is still at its place.</summary>
    private static bool isUnderWay(Rigidbody body) =>
        motionOf(body).Length() > LeastSpeed || body.AngularVelocity.Length() > LeastSpeed;

    /// <summary>A ferry takes its load along once it moves again. What lies in a car or on a heap needs the speed of that, too.</summary>
    private static Vector3 motionOf(Rigidbody body)
    {
        Vector3 motion = body.ComingVelocity;
        Ground ground = Ground.Of(body.Object);
        for (int i = 0; i < MostInAHeap && ground is { IsLoose: true, Object: { } below }; i++)
        {
            motion += below.Get<Rigidbody>()?.ComingVelocity ?? Vector3.Zero;
            ground = Ground.Of(below);
        }

        return motion;
    }

    private static bool isFixed(SceneObject thing) => thing.Get<Rigidbody>() is { } body && isHeld(body);

    /// <summary>An event may let go of it. Limbs and wheels are matters of whom they belong to.</summary>
    private static bool isHeld(Rigidbody body) => body.IsKinematic && !isLoose(body) && body.Object.GetInParents<playerController>() == null
        && body.Object.GetInParents<vehicleHUDManager>() == null && body.Object.GetInParents<gameManager>() == null;

    /// <summary>Whatever falls and can be pushed.</summary>
    private static bool isLoose(Rigidbody body) =>
        body.Object.Tag == LooseTag || body.Get<grabObjectParent>() != null || body.Get<dragObjectSystem>() != null
        || body.Get<objectToPlaceSystem>() != null || body.Get<pickUpObject>() != null || isDummy(body)
        || (!body.IsKinematic && body.Get<playerController>() == null && body.Get<vehicleHUDManager>() == null
            && body.Object.GetInParents<gameManager>() == null);

    /// <summary>The level gives it a speed of its own.</summary>
    private static bool isThrown(Rigidbody body) => body.Velocity != Vector3.Zero;

    /// <summary>The thing stands where a blow has thrown it. All others know their places, and go back to them.</summary>
    private static bool isDummy(Rigidbody body) =>
        body.Get<playerController>() is { usedByAI: true } && body.Get<findObjectivesSystem>() == null;

    internal void read(savedValues kept) => read(kept, areFixed: false);

    /// <summary>
    /// What is held begins where the level has it, and goes back to it.
    /// </summary>
    internal void tellAgain(savedValues kept) => read(kept, areFixed: true);

    private void read(savedValues kept, bool areFixed)
    {
        foreach ((string name, (WeakReference<SceneObject> known, _, bool isThrown)) in ofLevel)
        {
            if (!known.TryGetTarget(out SceneObject? thing) || !thing.IsAlive() || isFixed(thing) != areFixed)
            {
                continue;
            }

            if (kept.isTrue(Gone + name))
            {
                thing.DestroyNow();
            }
            else if (kept.hasPlace($"{name} place"))
            {
                if (thing.Get<Rigidbody>() is { } body)
                {
                    readRest(kept, name, body);
                    if (isThrown)
                    {
                        body.Velocity = body.AngularVelocity = Vector3.Zero;
                    }
                }

                thing.Transform.SetPose(kept.vector($"{name} place"), Rotation.Euler(kept.vector($"{name} turn")));
                readMotion(kept, name, thing);
            }
        }
    }
}
