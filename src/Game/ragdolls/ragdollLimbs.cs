namespace Tarnwick.Game;

/// <summary>Gives the limbs to the animation or to physics, and a push to what was hit.</summary>
public sealed class ragdollLimbs : ComponentPart<ragdollActivator>
{
    /// <summary>Metres; bodies that lie farther from the hit aren't hit.</summary>
    private const float Reach = 100f;

    /// <summary>The part of the character's velocity that its limbs begin with.</summary>
    private const float Swing = 1f / 1.75f;

    /// <summary>Metres a second up. What something heavy has pressed into the ground would else shoot out of it into the sky.</summary>
    private const float FastestRise = 10f;

    /// <summary>
    /// Whoever lies on his face with his hips up keeps his shins in the air: their knees bend no farther. For so many seconds after a fall
    /// these push themselves over, at so many metres a second, each second, as long as a foot is so many metres over its knee.
    /// </summary>
    private const float Settling = 6f;
    private const float Straightening = 7f;
    private const float FootInTheAir = 0.2f;

    /// <summary>
    /// Afterwards a limb that is slower than so many metres a second keeps this part of its spin from step to step: an arm that its own
    /// joints push about would swing for ever.
    /// </summary>
    private const float Slow = 1f;
    private const float Calm = 0.5f;

    /// <summary>How much of a hit goes into the part that was struck.</summary>
    public float extraForceOnRagdoll = 5f;

    /// <summary>What a lying enemy's limbs are tagged with.</summary>
    [NameOf<TagName>] public string tagForColliders = "box";

    [BeginsAnew("tells of the last fall"), NotLevelData] public Rigidbody? closestPart;

    /// <summary>The next fall pushes every part, not only the one that was hit.</summary>
    public bool pushAllBodyParts { get; private set; }

    /// <summary>Where the hit landed, and which way it went; zero when there was none.</summary>
    [BeginsAnew("tells of the last fall")] public Vector3 damagePos { get; private set; }

    public Vector3 damageDirection { get; private set; }

    /// <summary>As the ground saw it on which the character stood.</summary>
    [BeginsAnew("tells of the last fall")] public Vector3 playerVelocity { get; private set; }

    private double fallsSince;

    /// <summary>What took the character along when it fell, and does so with its limbs: a push comes on top of that.</summary>
    private Ground carrier;

    /// <summary>The part that is nearest to the hit.</summary>
    public Rigidbody? searchClosestBodyPart()
    {
        Rigidbody? closest = null;
        float nearest = Reach;
        foreach (Rigidbody part in Owner.body.rigidbodyBodyParts)
        {
            if (part.IsAlive() && Tarnwick_Utils.distance(part.Transform.Position, damagePos) is var distance && distance < nearest)
            {
                (closest, nearest) = (part, distance);
            }
        }

        return closest;
    }

    /// <summary>Gives the limbs to the animation, or to physics.</summary>
    public void setKinematic(bool state)
    {
        if (Owner.body.colliderBodyParts.Count == 0)
        {
            Owner.body.setBodyColliderList();
        }

        Vector3 damageVelocity = damageDirection * extraForceOnRagdoll;
        if (damageVelocity == Vector3.Zero)
        {
            damageVelocity = playerVelocity * Swing;
        }

        closestPart = state ? closestPart : searchClosestBodyPart();
        fallsSince = Time.Now;
        foreach (Collider part in Owner.body.colliderBodyParts)
        {
            if (!part.IsAlive())
            {
                continue;
            }

            if (part.Get<Rigidbody>() is not { } limb)
            {
                Owner.mainCollider.OrNull()?.Ignore(part);
                continue;
            }

            // While it is animated, physics has nothing to do with it: a hundred walkers would cost twice as much.
            limb.Enabled = part.Enabled = !state;
            limb.IsKinematic = state;

            // What the place where it lay did to its weight ends with the fall.
            part.Get<artificialObjectGravity>()?.removeGravity();
            mark(part.Object, state);
            if (!state)
            {
                limb.FallLike(Object);
                limb.Velocity = beginWith(limb, damageVelocity) + carrier.VelocityAt(limb.Transform.Position);
            }
        }

        pushAllBodyParts = false;
    }

    /// <summary>Its limbs go on as fast as it went, and with its ground. A vehicle below it doesn't take them along.</summary>
    /// <param name="place">Where the character was hit.</param>
    internal void beginFall(Vector3 place)
    {
        damagePos = place;
        Ground ground = Ground.Of(Object);
        carrier = ground.IsLoose ? default : ground;
        Rigidbody? main = Owner.mainRigidbody.OrNull();
        playerVelocity = (ground.IsLoose ? main?.Velocity : main?.OwnVelocity) ?? Vector3.Zero;
    }

    /// <summary>The next fall goes this way.</summary>
    internal void feelPush(Vector3 direction) => damageDirection = direction;

    internal void feelPushAllOver() => pushAllBodyParts = true;

    /// <summary>Who withstood a push, or is up again, isn't thrown by it when he falls some other time.</summary>
    internal void forgetPush()
    {
        damageDirection = Vector3.Zero;
        pushAllBodyParts = false;
    }

    /// <summary>The same again for somebody who lies there already.</summary>
    internal void pushOn(Vector3 direction)
    {
        Ground ground = Owner.body.hipsRigidbody.IsAlive() ? Ground.Of(Owner.body.hipsRigidbody.Object) : default;
        foreach (Rigidbody limb in Owner.body.rigidbodyBodyParts)
        {
            limb.OrNull()?.Velocity = (direction * (extraForceOnRagdoll * 0.5f)) + ground.VelocityAt(limb.Transform.Position);
        }
    }

    /// <summary>Each step, while the body is left to physics.</summary>
    internal void holdDown()
    {
        bool isSettled = Time.Now > fallsSince + Settling;
        foreach (Rigidbody limb in Owner.body.rigidbodyBodyParts)
        {
            if (!limb.IsAlive())
            {
                continue;
            }

            if (limb.Up is var up && Vector3.Dot(limb.Velocity, up) - FastestRise is > 0f and var tooFast)
            {
                limb.Velocity -= up * tooFast;
            }

            if (isSettled && limb.AngularVelocity != Vector3.Zero && limb.Velocity.Length() < Slow)
            {
                limb.AngularVelocity *= Calm;
            }
        }

        // In somebody's hands they hang, and he would turn like a propeller.
        if (!isSettled && heldThing.Of(Owner.body.rootMotion.OrNull()?.Object) == null)
        {
            straighten(Owner.body.leftFootTransform);
            straighten(Owner.body.rightFootTransform);
        }
    }

    private void straighten(Transform? foot)
    {
        if (!foot.IsAlive() || foot.Parent is not { Parent: { } hip } knee || knee.Get<Rigidbody>() is not { } shin)
        {
            return;
        }

        Vector3 up = shin.Up;
        if (Vector3.Dot(foot.Position - knee.Position, up) > FootInTheAir)
        {
            shin.Velocity += (knee.Position - hip.Position).OnPlane(up).Normalized() * (Straightening * Time.StepLength);
        }
    }

    private void mark(SceneObject part, bool state)
    {
        if (!Owner.usedByAI)
        {
            part.SetLayer(state ? "Default" : "Ignore Rays");
        }
        else if (Owner.playerState != ragdollActivator.healthState.fallen)
        {
            part.Tag = state ? "Untagged" : tagForColliders;
        }
    }

    private Vector3 beginWith(Rigidbody limb, Vector3 damageVelocity) =>
        pushAllBodyParts ? damageDirection * (extraForceOnRagdoll * 0.5f)
        : limb == closestPart ? damageVelocity
        : playerVelocity * Swing;
}
