namespace Tarnwick.Game;

/// <summary>
/// The one way to hold a thing, whoever does it: it has one owner at a time, follows a place as fast as its weight allows, bumps into what is
/// in its way, and is afterwards as it was before.
/// </summary>
public sealed class heldThing : Component
{
    /// <summary>Kilograms that add to each thing, so that what is light doesn't twitch.</summary>
    private const float LeastInertia = 20f;

    /// <summary>Metres a second: at this speed, nothing passes through a wall.</summary>
    private const float FastestPull = 12f;

    /// <summary>Above 1, what is heavy comes too fast and swings back.</summary>
    private const float Swing = 1.15f;

    /// <summary>Radians a second for each radian that it is turned off.</summary>
    private const float TurnSpeed = 8f;

    private readonly passage gap = new();
    private holdWay way = new();
    private Action lost = static () => { };
    private Rigidbody? body;
    private float partingTime;
    private string ownTag = "";
    private int ownLayer;
    private bool hadWeight;
    private bool couldBreak;
    private bool hadOwnGravity;

    /// <summary>Who holds it, or null.</summary>
    [NotLevelData]
    public Component? owner { get; private set; }

    /// <summary>Where its middle should be. Until it is first set, it stays where it was taken.</summary>
    [NotLevelData]
    public Vector3 place { get; set; }

    /// <summary>How it should be turned; at first as it was taken.</summary>
    [NotLevelData]
    public Quaternion turn { get; set; }

    /// <summary>Somebody else moves it, as hands do: it doesn't follow <see cref="place"/>.</summary>
    [NotLevelData]
    public bool isCarried { get; set; }

    /// <summary>How much room it takes to the side.</summary>
    internal float width { get; private set; }

    internal Vector3 middle => body.IsAlive() ? body.WorldCentreOfMass : Transform.Position;

    /// <summary>The hold on a thing, if somebody holds it.</summary>
    public static heldThing? Of(SceneObject? thing) => thing.OrNull()?.Get<heldThing>() is { owner: not null } held ? held : null;

    /// <summary>Takes a thing away from whoever held it. Null if it has no body to be moved.</summary>
    /// <param name="lost">Something else ended the hold; <see cref="letGo"/> doesn't call it.</param>
    public static heldThing? take(SceneObject thing, Component owner, holdWay way, Action lost)
    {
        if (thing.Get<Rigidbody>() is not { } body || !thing.IsActive)
        {
            return null;
        }

        heldThing held = thing.GetOrAdd<heldThing>();
        held.lose();
        held.begin(body, owner, way, lost);
        return held;
    }

    /// <summary>Ends the hold for its owner, who is told.</summary>
    public void lose()
    {
        if (owner is not null)
        {
            Action tell = lost;
            letGo();
            tell();
        }
    }

    /// <summary>The thing is as it was before. It keeps its speed.</summary>
    public void letGo()
    {
        if (owner is null)
        {
            return;
        }

        owner = null;
        lost = static () => { };
        isCarried = false;
        partingTime = way.partingSeconds;
        restore();
    }

    /// <summary>Lets go of it with this velocity. Whom it hits is hurt by its speed.</summary>
    /// <param name="thrower">The character that answers for it.</param>
    public void launch(Vector3 velocity, SceneObject thrower)
    {
        letGo();
        body.OrNull()?.Velocity = velocity;
        Object.GetOrAdd<launchedObjects>().setCurrentPlayer(thrower);
    }

    protected override void OnStep()
    {
        if (owner is null)
        {
            part();
        }
        else if (!owner.IsAlive() || !owner.IsRunning || !body.IsAlive())
        {
            lose();
        }
        else if (!isCarried)
        {
            pull(body);
            straighten(body);
        }
    }

    /// <summary>Switched off, put into a bag or destroyed, it leaves its owner at once.</summary>
    protected override void OnDisable()
    {
        lose();
        gap.close();
    }

    private void begin(Rigidbody taken, Component newOwner, holdWay newWay, Action newLost)
    {
        (body, owner, way, lost) = (taken, newOwner, newWay, newLost);
        Enabled = true;
        gap.open(Object, newOwner.Object);
        (ownTag, ownLayer, hadWeight) = (Object.Tag, Object.Layer, taken.UseGravity);
        if (way.tag.Length > 0)
        {
            Object.Tag = way.tag;
        }

        if (way.layer.Length > 0)
        {
            Object.SetLayer(way.layer);
        }

        taken.IsKinematic = false;
        taken.UseGravity = false;
        place = taken.WorldCentreOfMass;
        turn = Transform.Rotation;
        width = measure();
        artificialObjectGravity? gravity = Get<artificialObjectGravity>();
        hadOwnGravity = gravity is { active: true };
        gravity?.active = false;
        couldBreak = Get<crate>()?.canBeBroken ?? Get<explosiveBarrel>()?.canExplode ?? false;
        allowBreaking(way.canBreak && couldBreak);
        Get<launchedObjects>()?.activateCollision();
        grabbedObjectState marker = Object.GetOrAdd<grabbedObjectState>();
        marker.setCurrentHolder(newOwner.Object);
        marker.setGrabbedState(true);
        Object.Send("pauseAI", true);
        Get<grabObjectEventSystem>()?.callEventOnGrab();
    }

    private void restore()
    {
        (Object.Tag, Object.Layer) = (ownTag, ownLayer);
        body.OrNull()?.UseGravity = hadWeight;
        if (hadOwnGravity)
        {
            Get<artificialObjectGravity>()?.active = true;
        }

        allowBreaking(couldBreak);
        Object.Send("pauseAI", false);
        if (Get<grabbedObjectState>() is { } marker)
        {
            marker.setGrabbedState(false);
            marker.setCurrentHolder(null);
            marker.checkGravityRoomState();
            if (!marker.isInsideZeroGravityRoom())
            {
                Scene.Destroy(marker);
            }
        }

        Get<grabObjectEventSystem>()?.callEventOnDrop();
    }

    private float measure()
    {
        Vector3 size = Get<Collider>()?.Bounds.Size ?? Transform.Scale;
        return MathF.Min(size.X, size.Z);
    }

    private void allowBreaking(bool state)
    {
        Get<crate>()?.crateCanBeBrokenState(state);
        Get<explosiveBarrel>()?.canExplodeState(state);
    }

    /// <summary>Force has its limit, and the weight takes its share of it.</summary>
    private void pull(Rigidbody held)
    {
        float strongest = way.strength / (held.Mass + LeastInertia);
        Vector3 gravity = hadWeight ? held.Gravity : Vector3.Zero;
        float spare = MathF.Max(1f, strongest - gravity.Length());
        Vector3 gap = place - held.WorldCentreOfMass;
        float distance = gap.Length();
        float speed = MathF.Min(MathF.Min(distance * way.speed, MathF.Sqrt(2f * spare * distance) * Swing), FastestPull);
        Vector3 wanted = ((gap.Normalized() * speed) - held.Velocity) / Time.Delta;
        Vector3 force = wanted - gravity;
        if (force.Length() > strongest)
        {
            force = force.Normalized() * strongest;
        }

        held.Velocity += (force + gravity) * Time.Delta;
    }

    private void straighten(Rigidbody held)
    {
        Vector3 wanted = Rotation.Between(Transform.Rotation, turn) * TurnSpeed;
        held.AngularVelocity = Vector3.Lerp(held.AngularVelocity, wanted, MathF.Min(1f, 8f / (held.Mass + LeastInertia)));
    }

    private void part()
    {
        partingTime -= Time.Delta;
        if (partingTime <= 0f && gap.isClear())
        {
            Enabled = false;
        }
    }
}
