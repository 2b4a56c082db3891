namespace Tarnwick.Game;

/// <summary>Chooses the nearest enemy in range, before all others one whom it sees, and decides when it counts as spotted.</summary>
[ActsOnce]
public sealed class turretTarget : ComponentPart<manageAITarget>
{
    /// <summary>Outside the field of view an enemy is noticed from so near.</summary>
    public float minDistanceToAdquireTarget = 2f;
    public bool allowDetectionWhenTooCloseEvenNotVisible;
    public string surprisedCharacterStateName = "Surprised";

    /// <summary>Warn members of the faction nearby.</summary>
    public bool alertFactionOnSpotted;
    public float alertFactionRadius = 10f;

    private float distance;

    /// <summary>The nearest enemy himself, even when he is reached through a vehicle.</summary>
    private SceneObject? met;
    private SceneObject? certainOf;

    public bool onSpotted { get; private set; }

    [BeginsAnew("a turret looks for enemies anew", OnlyIfSpared = true)] public SceneObject? enemyToShoot { get; private set; }

    [BeginsAnew("a turret looks for enemies anew", OnlyIfSpared = true)] public Transform? placeToShoot { get; private set; }

    internal static Vector3 aimPointOf(SceneObject seen) =>
        applyDamage.getPlaceToShoot(seen)?.Position ?? (seen.Transform.Position + seen.Transform.Up);

    /// <summary>Keeps the target up to date; without enemies the turret comes to rest.</summary>
    public void closestTarget()
    {
        Owner.known.forgetThoseAfar();
        SceneObject? noticed = onSpotted ? null : findNearest(onlyNoticed: true);
        if ((noticed ?? findNearest(onlyNoticed: false)) is not { } nearest)
        {
            lose();
            return;
        }

        if (applyDamage.checkIfDead(nearest) || isOutOfReach(nearest))
        {
            Owner.known.removeEnemy(met ?? nearest);
            Owner.known.removeEnemy(nearest);
            return;
        }

        enemyToShoot = nearest;
        placeToShoot = applyDamage.getPlaceToShoot(nearest) ?? nearest.Transform;
        if (noticed != null)
        {
            Owner.known.calmDown();
            Owner.hack.forgive();
            targetAdquired(nearest);
        }
    }

    internal void write(savedValues kept)
    {
        if (onSpotted)
        {
            kept.put("fires within", Owner.sight.fovTrigger!.Radius);
        }
    }

    /// <summary>It was after somebody when the game was saved, and still is.</summary>
    internal void goOn(savedValues kept)
    {
        if (kept.has("fires within"))
        {
            onSpotted = true;
            Owner.sight.reach(kept.number("fires within"));
            closestTarget();
            Object.Get<AITurret>()?.setOnSpottedState(onSpotted);
        }
    }

    /// <summary>It has looked at him for long enough, even if he crouches.</summary>
    internal void expect(SceneObject enemy) => certainOf = enemy;

    private SceneObject? findNearest(bool onlyNoticed)
    {
        SceneObject? nearest = null;
        distance = float.PositiveInfinity;
        for (int i = Owner.known.enemies.Count - 1; i >= 0; i--)
        {
            if (!Owner.known.enemies[i].IsAlive())
            {
                Owner.known.enemies.RemoveAt(i);
                continue;
            }

            if (aiTarget.isLeftInPeace(Owner.known.enemies[i]))
            {
                continue;
            }

            SceneObject reached = aiTarget.reachedThrough(Owner.known.enemies[i]);
            float way = Vector3.Distance(Owner.known.enemies[i].Transform.Position, Transform.Position);
            if (way <= distance && (!onlyNoticed || isNoticed(Owner.known.enemies[i], reached, way)))
            {
                (met, nearest, distance) = (Owner.known.enemies[i], reached, way);
            }
        }

        return nearest;
    }

    /// <summary>
    /// A passenger is reached through his vehicle, and an empty one is nobody. Who drives from afar stands there for all to see.
    /// </summary>
    private static bool isOutOfReach(SceneObject enemy) =>
        enemy.Get<playerController>() is { } character ? character.occupation.isInVehicle
        : enemy.Get<vehicleHUDManager>() is { } vehicle && !aiTarget.isManned(vehicle);

    private bool isNoticed(SceneObject enemy, SceneObject target, float way) =>
        (!Owner.sight.checkRaycastToViewTarget || Owner.sight.checkIfTargetIsPhysicallyVisible(enemy)
            || (target != enemy && Owner.sight.checkIfTargetIsPhysicallyVisible(target)))
        && aiTarget.isNoticed(
            target, Owner.sight.isInCone(target) || Owner.known.isWarned,
            isSure: Owner.hack.hackFailed || Owner.known.isWarned || target == certainOf, isNear: way < minDistanceToAdquireTarget,
            allowDetectionWhenTooCloseEvenNotVisible);

    private void targetAdquired(SceneObject enemy)
    {
        onSpotted = true;
        levelWitnesses.note(Object, enemy);
        Owner.suspicion.resetCheckThreatValues();
        Owner.sight.follow(distance);
        Object.Send("setOnSpottedState", true);
        Owner.faction.addDetectedEnemyFromFaction(enemy);
        Owner.characterStateIconManager?.setCharacterStateIcon(surprisedCharacterStateName);
        if (alertFactionOnSpotted)
        {
            Owner.faction.alertFactionOnSpotted(alertFactionRadius, enemy, Transform.Position);
        }
    }

    private void lose()
    {
        SceneObject? lost = enemyToShoot;
        enemyToShoot = certainOf = null;
        placeToShoot = null;
        if (onSpotted)
        {
            onSpotted = false;
            Owner.patience.begin(lost);
            Owner.sight.restore();
            Owner.hack.forgive();
            Object.Send("setOnSpottedState", false);
        }
    }
}
