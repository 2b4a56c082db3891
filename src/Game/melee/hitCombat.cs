namespace Tarnwick.Game;

/// <summary>On the trigger of a hand or foot: hurts and pushes what it touches while it is armed.</summary>
[IgnoresTriggers]
public sealed class hitCombat : Component
{
    /// <summary>Metres a second: a hand that waits for the next blow may brush an arm, and strikes nobody.</summary>
    private const float LeastSpeed = 3f;

    /// <summary>Metres before the body: nearer, a fist is only on its way to the chin.</summary>
    private const float Stretched = 0.42f;

    /// <summary>What it touches since before the blow.</summary>
    private readonly List<Collider> brushed = [];
    private bool currentlyEnabled;
    private SceneObject? currentPlayer;

    /// <summary>Where it was in the last frame of this blow, seen from its owner.</summary>
    private Vector3? reach;
    private float speed;
    private Vector3 rest;

    /// <summary>How far the limb would go on if it didn't end at the skin of whom it hits. The trigger goes there.</summary>
    internal Vector3 swing { get; set; }

    private bool strikes => speed >= LeastSpeed && reach is { Z: > Stretched };

    public float hitDamage = 5f;
    public float addForceMultiplier;
    public ForceMode forceMode = ForceMode.Impulse;
    public bool applyImpactForceToVehicles = true;
    public float impactForceToVehiclesMultiplier = 0.2f;
    public LayerMask layerMask;

    /// <summary>Whatever a foot touches below this is ground, in metres above that of its owner.</summary>
    private const float GroundHeight = 0.3f;

    /// <summary>
    /// One of them sounds at each blow that lands on a body; it needs an `AudioSource` beside it. Things sound like their surface, also
    /// those that can be hurt, such as cars and barrels.
    /// </summary>
    public List<AudioClip> sounds = [];

    /// <summary>A template with a <see cref="ParticleSystem"/>, whose burst shows where a blow lands.</summary>
    public SceneObject? particles;

    public void getOwner(SceneObject owner)
    {
        currentPlayer = owner;
        if (owner.Get<Collider>() is { } body && Get<Collider>() is { } own)
        {
            own.Ignore(body);
        }
    }

    public void setCurrentState(bool state)
    {
        currentlyEnabled = state;
        if (!state)
        {
            brushed.Clear();
            reach = null;
            speed = 0f;
            swing = Vector3.Zero;
            Transform.LocalPosition = rest;
        }
    }

    protected override void OnCreate() => rest = Transform.LocalPosition;

    protected override void OnTriggerEnter(Collider other)
    {
        if (!strikes)
        {
            brushed.Add(other);
        }
        else
        {
            touch(other);
        }
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (strikes && brushed.Remove(other))
        {
            touch(other);
        }
    }

    protected override void OnTriggerExit(Collider other) => brushed.Remove(other);

    /// <summary>
    /// The next step finds the hand where the animation has brought it now. Nobody asks where the hands of those are who only stand about:
    /// it would cost each of them his pose.
    /// </summary>
    protected override void OnAfterFrame()
    {
        if (currentlyEnabled && currentPlayer.IsAlive() && Time.Delta > 0f)
        {
            Transform.LocalPosition = rest;
            Transform.Position += swing;
            Vector3 now = currentPlayer.Transform.ToLocalPoint(Transform.Position);
            speed = Vector3.Distance(now, reach ?? now) / Time.Delta;
            reach = now;
        }
    }

    internal void strike(Collider other, Vector3 place)
    {
        SceneObject target = other.Object;
        if (other.IsTrigger || !layerMask.Contains(target.Layer) || !currentPlayer.IsAlive()
            || target.Transform.IsAtOrBelow(currentPlayer.Transform)
            || isBehindWall(currentPlayer.Transform, other, place))
        {
            return;
        }

        SceneObject whole = applyDamage.getCharacterOrVehicle(target) ?? target;
        if (currentPlayer.Get<findObjectivesSystem>()?.attack.spares(whole) == true
            || currentPlayer.Get<closeCombatSystem>()?.aim.passes(whole) == true
            || whole.Get<otherPowers>()?.shield.wardsOff(currentPlayer, place) == true)
        {
            return;
        }

        closeCombatSystem? fists = currentPlayer.Get<closeCombatSystem>();
        if (fists?.limbs.touchFirst(whole) == false)
        {
            return;
        }

        // This blow may be the one that sets it off.
        target.Get<explosiveBarrel>()?.setExplosiveBarrelOwner(currentPlayer);

        // The blow comes from its owner, however fist and owner are turned.
        Vector3 source = (currentPlayer.Transform.Position - place).OnPlane(currentPlayer.Transform.Up).Normalized();
        bool isBody = whole.Get<ragdollActivator>() != null;
        weakSpotSearch? spots = whole.Get<health>()?.spots;
        spots?.meanTrunk(place, source);
        applyDamage.checkCanBeDamage(
            Object, target, hitDamage, source, place, currentPlayer, damageConstant: false, searchClosestWeakSpot: true);
        spots?.meanNothing();
        show(target, place, source, isBody);
        if (fists is { combo.isHard: true } && whole.Get<closeCombatSystem>() is not { isStriking: true })
        {
            whole.Get<playerController>()?.balance.stagger(-source);
        }

        push(target, currentPlayer.Transform);
    }

    private void touch(Collider other)
    {
        // Whoever looks through his own eyes strikes into the middle of the picture, and his body only shows it to others.
        if (currentlyEnabled && currentPlayer.IsAlive() && !isGround(other, currentPlayer.Transform)
            && currentPlayer.Get<closeCombatSystem>() is not { view.isActive: true })
        {
            strike(other, Transform.Position);
        }
    }

    /// <summary>
    /// An arm reaches through a wall, but hurts nobody there. A hand that is still before a thin one touches what stands behind it.
    /// </summary>
    private bool isBehindWall(Transform owner, Collider target, Vector3 place)
    {
        Vector3 trunk = owner.Position + (owner.Up * Vector3.Dot(place - owner.Position, owner.Up));
        Bounds bounds = target.Bounds;
        Vector3 touched = Vector3.Lerp(Vector3.Clamp(place, bounds.Min, bounds.Max), bounds.Centre, 0.1f);
        return isWallBetween(owner, trunk, place, target) || isWallBetween(owner, place, touched, target);
    }

    private bool isWallBetween(Transform owner, Vector3 from, Vector3 to, Collider target) =>
        Physics.LookPast(owner, from, to - from, out RayHit between, Vector3.Distance(from, to))
        && between.Collider != target && between.Body is null or { IsKinematic: true }
        && !applyDamage.isCharacter(between.Object) && !target.Transform.IsAtOrBelow(between.Collider.Transform);

    /// <summary>What one stands on is no target, though feet touch it in each kick.</summary>
    private bool isGround(Collider other, Transform owner) =>
        other.Body == null && !applyDamage.isCharacter(other.Object) && !applyDamage.isVehicle(other.Object)
        && Vector3.Dot(Transform.Position - owner.Position, owner.Up) < GroundHeight;

    private void show(SceneObject target, Vector3 place, Vector3 source, bool isBody)
    {
        if (!isBody)
        {
            decalManager.playImpact(target, place, 0.5f);
        }
        else if (sounds.Count > 0)
        {
            Get<AudioSource>()?.PlayOnce(Scene.Random.Pick(sounds));
        }

        if (particles.IsAlive())
        {
            particleEmitters.Emit(particles, decalManager.decalParent(), place, source, Object);
        }
    }

    private void push(SceneObject target, Transform owner)
    {
        Rigidbody? body = applyImpactForceToVehicles ? applyDamage.applyForce(target)
            : applyDamage.canApplyForce(target) ? target.Get<Rigidbody>() : null;
        float factor = applyImpactForceToVehicles && applyDamage.isVehicle(target) ? impactForceToVehiclesMultiplier : 1f;
        body?.AddPush((owner.Up + (owner.Forward * addForceMultiplier)) * (factor * body.Mass), forceMode);
    }
}
