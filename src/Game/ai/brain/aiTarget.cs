namespace Tarnwick.Game;

/// <summary>
/// Chooses the nearest enemy as the target, and decides when it counts as spotted: somebody unseen at its back doesn't hide whom it has
/// before its eyes.
/// </summary>
[ActsOnce]
public sealed class aiTarget : ComponentPart<findObjectivesSystem>
{
    /// <summary>Outside the field of view an enemy is noticed from so near.</summary>
    public float minDistanceToAdquireTarget = 2f;
    public bool allowDetectionWhenTooCloseEvenNotVisible;

    private const float KneeHeight = 0.6f;

    /// <summary>So much nearer than to a person, who leans into the blow.</summary>
    private const float ArmLength = 0.6f;

    /// <summary>
    /// Metres by which somebody whom no blow hurts counts as farther away: whoever comes to help him isn't left standing there.
    /// </summary>
    private const float Preference = 3f;

    /// <summary>Metres by which a barricade counts as farther away while somebody hurts him who isn't behind it.</summary>
    private const float Indifference = 1000f;

    private SceneObject? previousEnemy;

    /// <summary>The nearest enemy himself, even when he is reached through a vehicle.</summary>
    internal SceneObject? met { get; private set; }
    private SceneObject? certainOf;

    /// <summary>Who hurt him last.</summary>
    private SceneObject? offender;
    private Transform? aimPoint;

    [BeginsAnew("a guard looks for enemies anew", OnlyIfSpared = true)] public SceneObject? enemyToShoot { get; private set; }

    [BeginsAnew("a guard looks for enemies anew", OnlyIfSpared = true)] public Transform? placeToShoot => aimPoint.OrNull();

    [BeginsAnew("a guard looks for enemies anew", OnlyIfSpared = true)] public float distanceToTarget { get; private set; }

    [BeginsAnew("a guard looks for enemies anew", OnlyIfSpared = true)] public bool targetIsCharacter { get; private set; }

    [BeginsAnew("a guard looks for enemies anew", OnlyIfSpared = true)] public bool targetIsVehicle { get; private set; }

    /// <summary>Looks for the nearest enemy; without any left the character calms down.</summary>
    public void closestTarget()
    {
        Owner.known.forgetThoseAfar();
        SceneObject? noticed = Owner.alarm.onSpotted ? null : findNearest(onlyNoticed: true);
        if ((noticed ?? findNearest(onlyNoticed: false)) is not { } nearest)
        {
            Owner.alarm.end();
            return;
        }

        aimPoint = aimTransformOf(nearest);
        enemyToShoot = nearest;
        if (isDead(nearest) || isOutOfReach(nearest) || (Owner.alarm.onSpotted && Owner.known.isBeyond(nearest)))
        {
            Owner.known.removeEnemy(met ?? nearest);
            Owner.known.removeEnemy(nearest);
            return;
        }

        bool isAnother = nearest != previousEnemy;
        if (isAnother || targetIsVehicle)
        {
            previousEnemy = nearest;
            float reach = targetIsVehicle ? reachOf(nearest.Get<vehicleHUDManager>()!) : 0f;
            Owner.attack.setExtraMinDistanceState(targetIsVehicle, reach);
            Owner.navigation.setExtraMinDistanceState(targetIsVehicle, reach);
        }

        if (noticed != null)
        {
            Owner.known.calmDown();
            Owner.alarm.targetAdquired();
        }
        else if (isAnother && Owner.alarm.onSpotted)
        {
            // He was after a friend of theirs, and turns to the player now.
            levelWitnesses.note(Object, nearest);
        }

        if (Owner.alarm.onSpotted)
        {
            Owner.alarm.pursue(nearest);
        }
    }

    /// <summary>Whoever is at a barricade turns to him who hurts him, though he may be farther away than he looked for others.</summary>
    internal void resent(SceneObject attacker)
    {
        offender = attacker;
        if (Owner.alarm.onSpotted && enemyToShoot.IsAlive() && isHarmless(enemyToShoot)
            && Owner.known.checkCharacterFaction(attacker, damageReceived: true))
        {
            Owner.known.addEnemy(attacker);
            Owner.sphere.widen(Vector3.Distance(attacker.Transform.Position, Transform.Position));
        }
    }

    /// <summary>The guard's mind is made up about somebody, even if he crouches.</summary>
    internal void expect(SceneObject enemy) => certainOf = enemy;

    internal void forget()
    {
        enemyToShoot = previousEnemy = certainOf = met = offender = null;
        aimPoint = null;
        targetIsCharacter = targetIsVehicle = false;
    }

    internal Transform? aimTransformOf(SceneObject target) =>
        target == enemyToShoot && aimPoint.IsAlive() ? aimPoint : applyDamage.getPlaceToShoot(target);

    internal Vector3 aimPointOf(SceneObject target) =>
        aimTransformOf(target)?.Position ?? (target.Transform.Position + target.Transform.Up);

    internal static bool isDead(SceneObject target) => applyDamage.checkIfDead(target);

    /// <summary>A player who has only just begun here.</summary>
    internal static bool isLeftInPeace(SceneObject enemy) => enemy.Get<playerController>() is { comeback.isLeftInPeace: true };

    /// <summary>The driver of a vehicle that is being driven; null for anything else.</summary>
    internal static SceneObject? driverOf(SceneObject vehicle) =>
        vehicle.Get<vehicleHUDManager>() is { } hub && hub.isVehicleBeingDriven() ? hub.getCurrentDriver() : null;

    /// <summary>Whoever sits in a vehicle is reached through it.</summary>
    internal static SceneObject reachedThrough(SceneObject enemy) =>
        enemy.Get<playerController>() is { occupation.isInVehicle: true } character
            ? character.getCurrentVehicle().OrNull() ?? enemy : enemy;

    /// <summary>Whether this is the target itself, the vehicle that he sits in, or somebody who sits in it.</summary>
    internal static bool isPartOf(Collider seen, SceneObject target) =>
        seen.Transform.IsAtOrBelow(target.Transform)
        || (reachedThrough(target).Get<vehicleHUDManager>()?.checkIfDetectSurfaceBelongToVehicle(seen) ?? false);

    /// <summary>How far a vehicle reaches towards him. Who shoots may keep to a circle round it; fists need its very side.</summary>
    private float reachOf(vehicleHUDManager vehicle)
    {
        Vector3 from = Transform.Position + (Transform.Up * KneeHeight);
        Vector3 middle = from + (vehicle.Transform.Position - from).OnPlane(Transform.Up);
        return Owner.attackType != AIAttackType.weapons && Physics.LookBetween(from, middle, out RayHit hit, Owner.eyes.layerMask)
            && vehicle.checkIfDetectSurfaceBelongToVehicle(hit.Collider)
                ? Vector3.Distance(hit.Point, middle) - ArmLength : vehicle.vehicleRadius;
    }

    /// <summary>What guards and turrets make of somebody to whom a free line leads.</summary>
    /// <param name="target">He himself, or the vehicle in which he sits.</param>
    /// <param name="isInView">Before its eyes, or it looks all around.</param>
    /// <param name="isSure">It minds who crouches.</param>
    /// <param name="isNear">So near that it needn't look.</param>
    /// <param name="feelsUnseen">It notices from so near whom nobody sees.</param>
    internal static bool isNoticed(SceneObject target, bool isInView, bool isSure, bool isNear, bool feelsUnseen)
    {
        playerController? character = target.Get<playerController>();
        bool isVisible = character?.isCharacterVisibleToAI() ?? true;
        return isInView ? isVisible && (isSure || isNear || character is not { crouching: true }) : isNear && (isVisible || feelsUnseen);
    }

    private SceneObject? findNearest(bool onlyNoticed)
    {
        SceneObject? nearest = null;
        float least = float.PositiveInfinity, way = 0f;
        for (int i = Owner.known.enemies.Count - 1; i >= 0; i--)
        {
            SceneObject enemy = Owner.known.enemies[i];
            if (!enemy.IsAlive())
            {
                Owner.known.enemies.RemoveAt(i);
                continue;
            }

            if (isLeftInPeace(enemy) || Owner.patience.leavesAlone(enemy))
            {
                continue;
            }

            float distance = Vector3.Distance(enemy.Transform.Position, Transform.Position);
            float weighed = distance + (applyDamage.isInvincible(enemy) ? Preference : 0f) + (canWait(enemy) ? Indifference : 0f);
            if (weighed <= least && reachedThrough(enemy) is var reached && (!onlyNoticed || isNoticed(enemy, reached, distance)))
            {
                (met, nearest, least, way) = (enemy, reached, weighed, distance);
            }
        }

        distanceToTarget = way;
        return nearest;
    }

    /// <summary>A thing that does nothing, while somebody who hurts him isn't behind it.</summary>
    private bool canWait(SceneObject enemy)
    {
        if (!offender.IsAlive() || offender == enemy || !isHarmless(enemy) || !Owner.known.enemies.Contains(offender) || isDead(offender))
        {
            return false;
        }

        Vector3 knee = Transform.Up * KneeHeight;
        return !Physics.LookBetween(Transform.Position + knee, offender.Transform.Position + knee, out RayHit hit, Owner.eyes.layerMask)
            || !isPartOf(hit.Collider, enemy);
    }

    private static bool isHarmless(SceneObject enemy) =>
        enemy.Get<playerController>() == null && enemy.Get<vehicleHUDManager>() == null && enemy.Get<manageAITarget>() == null;

    /// <summary>Whether anybody sits in it, or drives it from elsewhere.</summary>
    internal static bool isManned(vehicleHUDManager vehicle) => vehicle.isVehicleBeingDriven() || vehicle.passengersOnVehicle;

    /// <summary>
    /// A passenger is reached through his vehicle, and an empty one is nobody. Who drives from afar stands there for all to see.
    /// </summary>
    private bool isOutOfReach(SceneObject target)
    {
        if (target.Get<playerController>() is { } character)
        {
            targetIsVehicle = false;
            targetIsCharacter = !character.occupation.isInVehicle;
            return !targetIsCharacter;
        }

        targetIsCharacter = false;
        vehicleHUDManager? vehicle = target.Get<vehicleHUDManager>();
        targetIsVehicle = vehicle != null;
        return vehicle != null && !isManned(vehicle);
    }

    private bool isNoticed(SceneObject enemy, SceneObject target, float distance) =>
        (!Owner.eyes.checkRaycastToViewTarget || isVisible(enemy) || (target != enemy && isVisible(target)))
        && isNoticed(
            target, Owner.eyes.isInCone(target) || Owner.known.isWarned || Owner.eyes.ignoreVisionRangeActive,
            isSure: Owner.known.isWarned || target == certainOf, isNear: distance < minDistanceToAdquireTarget,
            allowDetectionWhenTooCloseEvenNotVisible);

    private bool isVisible(SceneObject seen) => Owner.eyes.checkIfTargetIsPhysicallyVisible(seen, checkingSuspect: false);
}
