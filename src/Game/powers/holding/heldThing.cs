namespace Tarnwick.Game;

/// <summary>
/// The one way to hold a thing, whoever does it: it has one owner at a time, follows a place as fast as its weight allows, bumps into what
/// is in its way, and is afterwards as it was before.
/// </summary>
[Order(20)]
[ActsOnce]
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
    private const float FastestGroundTurn = 1.4f;

    /// <summary>Radians a second: whoever lies there and is taken up isn't slung round.</summary>
    private const float FastestBodyTurn = 6f;

    /// <summary>Between somebody's back to the camera and the thing before him.</summary>
    private const float RoomBeforeBody = 1.3f;

    /// <summary>The part of its weight with which a limb hangs on the hips that are held. With all of it they tremble.</summary>
    private const float Limpness = 0.4f;

    /// <summary>The part of its own motion that a limb loses in each step: soon it hangs there calmly.</summary>
    private const float Calming = 0.1f;

    /// <summary>Seconds in which it passes its thrower: it may have hung at his back when he turned round.</summary>
    private const float SecondsToPass = 0.5f;

    private readonly passage gap = new();

    /// <summary>What hangs on it by joints, such as the limbs of somebody who is held by the hips.</summary>
    private readonly List<Rigidbody> limbs = [];
    private holdWay way = new();
    private Action lost = static () => { };
    private Rigidbody? body;
    private Vector3? ownPlaceVelocity;
    private float partingTime;
    private double heldUntil = double.NegativeInfinity;
    private string ownTag = "";
    private int ownLayer;
    private bool couldBreak;
    private bool hadOwnGravity;
    private bool isBody;

    /// <summary>Who holds it, or null.</summary>
    [NotLevelData]
    public Component? owner { get; private set; }

    /// <summary>Where its middle should be. Until it is first set, it stays where it was taken.</summary>
    [NotLevelData]
    public Vector3 place { get; set; }

    /// <summary>How it should be turned; at first as it was taken.</summary>
    [NotLevelData, BeginsAnew("whoever takes it again takes it as it is")]
    public Quaternion turn { get; set; }

    /// <summary>
    /// How fast that place moves by itself: what is in somebody's hands goes along with him. Until it is set, as its owner's ground does.
    /// </summary>
    [NotLevelData]
    public Vector3 placeVelocity { get => ownPlaceVelocity ?? groundOf(owner.OrNull()?.Object); set => ownPlaceVelocity = value; }

    /// <summary>How much room it takes to the side.</summary>
    internal float width { get; private set; }

    /// <summary>Metres by which a vehicle wants to be further away than other things of its size.</summary>
    internal float extraDistance { get; private set; }

    /// <summary>How fast it got ahead in the last step. What a pull adds since, a wall before it will take away again.</summary>
    internal Vector3 progress { get; private set; }

    internal Vector3 velocity => body.OrNull()?.Velocity ?? Vector3.Zero;

    internal Vector3 middle => body.IsAlive() ? body.WorldCentreOfMass : Transform.Position;

    /// <summary>The hold on a thing, if somebody holds it.</summary>
    public static heldThing? Of(SceneObject? thing) => thing.OrNull()?.Get<heldThing>() is { owner: not null } held ? held : null;

    /// <summary>Somebody holds it, or has just let go of it: it is on its way to where it will lie.</summary>
    internal static bool isInHands(SceneObject thing) =>
        thing.Get<heldThing>() is { } held && (held.owner != null || held.Time.Now < held.heldUntil + SecondsToPass);

    /// <summary>
    /// What stood on a cart doesn't go along with it any more, and outlives it. A limb stays with its body, and a character with its
    /// player.
    /// </summary>
    internal static void takeAway(SceneObject thing)
    {
        if (!applyDamage.isPart(thing) && thing.Get<playerController>() == null)
        {
            thing.Transform.SetParent(null, keepPose: true);
        }
    }

    /// <summary>The thing sits in a socket for good.</summary>
    internal static bool isLockedIn(SceneObject thing) => thing.Get<objectToPlaceSystem>() is { isLockedIn: true };

    /// <summary>
    /// Takes a thing away from whoever held it. Null if it has no body to be moved, sits in a socket for good, is a vehicle that stands
    /// firm, or was lost at once.
    /// </summary>
    /// <param name="lost">Something else ended the hold; <see cref="letGo"/> doesn't call it.</param>
    public static heldThing? take(SceneObject thing, Component owner, holdWay way, Action lost)
    {
        Rigidbody? body = thing.Get<Rigidbody>();
        if ((way.isGuided ? !thing.IsActive : body is not { IsRunning: true }) || isLockedIn(thing)
            || (body is { IsKinematic: true } && thing.Get<vehicleHUDManager>() != null) || bears(thing, owner, way))
        {
            return null;
        }

        heldThing held = thing.GetOrAdd<heldThing>();
        held.lose();
        held.begin(body, owner, way, lost);

        // What follows from it may have taken it away at once.
        return held.owner == owner ? held : null;
    }

    /// <summary>Nobody pulls himself up by what he stands on: he would end up in it.</summary>
    private static bool bears(SceneObject thing, Component owner, holdWay way) =>
        !way.isGuided && Ground.Of(owner.Object).Object == thing;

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
        partingTime = way.partingSeconds;
        heldUntil = Time.Now;
        restore();
    }

    /// <summary>Lets go of it with this velocity, as its thrower sees it. Whom it hits is hurt by its speed.</summary>
    /// <param name="thrower">The character that answers for it.</param>
    public void launch(Vector3 velocity, SceneObject thrower)
    {
        letGo();
        velocity += groundOf(thrower);
        partingTime = MathF.Max(partingTime, SecondsToPass);
        body.OrNull()?.Velocity = velocity;
        foreach (Rigidbody limb in limbs)
        {
            limb.OrNull()?.Velocity = velocity;
        }

        Object.GetOrAdd<launchedObjects>().setCurrentPlayer(thrower);
    }

    /// <summary>Adds this to its speed.</summary>
    internal void push(Vector3 change) => body.OrNull()?.Velocity += change;

    /// <summary>Adds this to the speed of all that it consists of.</summary>
    internal void jolt(Vector3 change)
    {
        push(change);
        foreach (Rigidbody limb in limbs)
        {
            limb.OrNull()?.Velocity += change;
        }
    }

    /// <summary>Takes it out of the hold and lets it fall in another direction, until it lies on something there.</summary>
    public void fallToward(Vector3 direction, LayerMask ground, string newLayer, SurfaceMaterial? material)
    {
        lose();
        if (newLayer.Length > 0)
        {
            Object.SetLayer(newLayer);
        }

        Object.GetOrAdd<artificialObjectGravity>().enableGravity(ground, material, direction);
    }

    /// <summary>Metres from a camera that looks over somebody's shoulder, so that the thing is before him and not in him.</summary>
    internal float distanceBefore(Transform holder, Transform eye, float usual) =>
        MathF.Max(usual, Vector3.Dot(holder.Position - eye.Position, eye.Forward) + RoomBeforeBody + (width * 0.5f));

    protected override void OnStep()
    {
        if (owner is null)
        {
            part();
        }
        else if (!owner.IsAlive() || !owner.IsRunning || (!body.IsAlive() && !way.isGuided))
        {
            lose();
        }
        else if (body.IsAlive() && !way.isGuided)
        {
            progress = body.Velocity;
            pull(body);
            straighten(body);
            if (isBody)
            {
                hang(body);
            }
        }
    }

    /// <summary>Switched off, put into a bag or destroyed, it leaves its owner at once.</summary>
    protected override void OnDisable()
    {
        lose();
        gap.close();
    }

    private void begin(Rigidbody? taken, Component newOwner, holdWay newWay, Action newLost)
    {
        (body, owner, way, lost) = (taken, newOwner, newWay, newLost);
        Enabled = true;
        (ownTag, ownLayer) = (Object.Tag, Object.Layer);
        (place, turn, ownPlaceVelocity) = (middle, Transform.Rotation, null);
        width = measure();
        extraDistance = Get<vehicleHUDManager>()?.extraGrabDistance ?? 0f;
        if (taken != null && !way.isGuided)
        {
            seize(taken, newOwner);
        }

        seeThrough(true);
        Get<explosiveBarrel>()?.setExplosiveBarrelOwner(newOwner.Object);
        Get<launchedObjects>()?.activateCollision();
        grabbedObjectState marker = Object.GetOrAdd<grabbedObjectState>();
        marker.setCurrentHolder(newOwner.Object);
        marker.setGrabbedState(true);
        Object.Send("pauseAI", true);
        Get<objectToPlaceSystem>()?.setObjectInGrabbedState(true);
        Get<grabObjectEventSystem>()?.callEventOnGrab();
    }

    /// <summary>From now on the body goes where its holder wants it.</summary>
    private void seize(Rigidbody taken, Component newOwner)
    {
        if (!way.staysOnGround)
        {
            gap.open(Object, newOwner.Object);
        }

        if (way.grabbedObjectTag.Length > 0)
        {
            Object.Tag = way.grabbedObjectTag;
        }

        if (way.grabbedObjectLayer.Length > 0)
        {
            Object.SetLayer(way.grabbedObjectLayer);
        }

        takeAway(Object);
        Object.GetInChildren(limbs);
        limbs.Remove(taken);
        isBody = !way.staysOnGround && applyDamage.isPart(Object);
        taken.IsKinematic = false;
        taken.Bear(this, !way.staysOnGround);
        artificialObjectGravity? gravity = Get<artificialObjectGravity>();
        hadOwnGravity = gravity is { active: true };
        gravity?.active = false;
        couldBreak = Get<crate>()?.canBeBroken ?? Get<explosiveBarrel>()?.canExplode ?? false;
        allowBreaking(way.grabbedObjectCanBeBroken && couldBreak);
    }

    private void restore()
    {
        if (!way.isGuided)
        {
            release();
        }

        seeThrough(false);
        Object.Send("dropCharacter", true);
        Object.Send("pauseAI", false);
        if (Get<grabbedObjectState>() is { } marker)
        {
            marker.setGrabbedState(false);
            marker.setCurrentHolder(null);
            marker.checkGravityRoomState();
            if (!marker.insideZeroGravityRoom)
            {
                Scene.Destroy(marker);
            }
        }

        Get<objectToPlaceSystem>()?.setObjectInGrabbedState(false);
        Get<grabObjectEventSystem>()?.callEventOnDrop();
    }

    private void release()
    {
        (Object.Tag, Object.Layer) = (ownTag, ownLayer);
        body.OrNull()?.Bear(this, false);
        if (hadOwnGravity)
        {
            Get<artificialObjectGravity>()?.active = true;
        }

        allowBreaking(couldBreak);
    }

    private void seeThrough(bool state)
    {
        if (way is { enableTransparency: true, pickableShader: not null })
        {
            Object.GetInChildren<outlineObjectSystem>()
                ?.setTransparencyState(state, state ? way.pickableShader : null, way.alphaTransparency);
        }
    }

    private Vector3 groundOf(SceneObject? who) => who.IsAlive() ? Ground.Of(who).VelocityAt(middle) : Vector3.Zero;

    private float measure()
    {
        foreach (Component part in Object.Components)
        {
            if (part is Collider { IsTrigger: false } solid)
            {
                return MathF.Min(solid.Bounds.Size.X, solid.Bounds.Size.Z);
            }
        }

        return MathF.Min(Transform.Scale.X, Transform.Scale.Z);
    }

    private void allowBreaking(bool state)
    {
        Get<crate>()?.crateCanBeBrokenState(state);
        Get<explosiveBarrel>()?.canExplodeState(state);
    }

    /// <summary>Force has its limit, and the weight takes its share of it.</summary>
    private void pull(Rigidbody held)
    {
        float mass = held.Mass + LeastInertia;
        foreach (Rigidbody limb in limbs)
        {
            mass += limb.IsAlive() ? limb.Mass : 0f;
        }

        float strongest = way.holdStrength / mass;
        Vector3 gravity = held.UseGravity && !way.staysOnGround ? held.Gravity : Vector3.Zero;
        float spare = MathF.Max(1f, strongest - gravity.Length());
        Vector3 gap = place - held.WorldCentreOfMass;
        gap = way.staysOnGround ? gap.OnPlane(held.Up) : gap;
        float distance = gap.Length();
        float speed = MathF.Min(MathF.Min(distance * way.holdSpeed, MathF.Sqrt(2f * spare * distance) * Swing), FastestPull);
        Vector3 wanted = ((gap.Normalized() * speed) + placeVelocity - held.Velocity) / Time.Delta;
        Vector3 force = (way.staysOnGround ? wanted.OnPlane(held.Up) : wanted) - gravity;
        if (force.Length() > strongest)
        {
            force = force.Normalized() * strongest;
        }

        held.Velocity += (force + gravity) * Time.Delta;
        foreach (Rigidbody limb in limbs)
        {
            limb.OrNull()?.Velocity += force * Time.Delta;
        }
    }

    private void straighten(Rigidbody held)
    {
        Vector3 wanted = Rotation.Between(Transform.Rotation, turn) * TurnSpeed;
        if (way.staysOnGround)
        {
            // It lies as the ground does, and is turned against its friction.
            wanted = wanted.Along(held.Up).ClampLength(FastestGroundTurn);
            held.AngularVelocity = wanted + held.AngularVelocity.OnPlane(held.Up);
            return;
        }

        wanted = isBody ? wanted.ClampLength(FastestBodyTurn) : wanted;
        float share = MathF.Min(1f, 8f / (held.Mass + LeastInertia));
        held.AngularVelocity += (wanted - held.AngularVelocity) * share;
        if (isBody)
        {
            // The hips alone are too light to turn what hangs on them. Each limb takes only what it lacks: while something holds the hips
            // fast, it would turn ever faster.
            foreach (Rigidbody limb in limbs)
            {
                if (limb.IsAlive())
                {
                    Vector3 change = (wanted - limb.AngularVelocity) * share;
                    limb.AngularVelocity += change;
                    limb.Velocity += Vector3.Cross(change, limb.WorldCentreOfMass - held.WorldCentreOfMass);
                }
            }
        }
    }

    /// <summary>Only the hips are held: they bear the limbs, which hang down by their own weight.</summary>
    private void hang(Rigidbody hips)
    {
        (Vector3 speed, Vector3 spin, Vector3 load) = (hips.Velocity, hips.AngularVelocity, Vector3.Zero);
        foreach (Rigidbody limb in limbs)
        {
            if (limb.IsAlive())
            {
                Vector3 weight = limb.Gravity * (Limpness * Time.Delta);
                load += weight * limb.Mass;
                limb.Velocity += weight + ((speed - limb.Velocity) * Calming);
                limb.AngularVelocity += (spin - limb.AngularVelocity) * Calming;
            }
        }

        hips.Velocity -= load / hips.Mass;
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
