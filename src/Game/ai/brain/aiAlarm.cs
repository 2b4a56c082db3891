namespace Tarnwick.Game;

/// <summary>Whether the character is after an enemy, or on the run from one, and what changes with that.</summary>
[ActsOnce]
public sealed class aiAlarm : ComponentPart<findObjectivesSystem>
{
    /// <summary>Flee.</summary>
    public bool avoidEnemies;

    /// <summary>Warn members of the faction nearby.</summary>
    public bool alertFactionOnSpotted;
    public float alertFactionRadius = 10f;
    public string surprisedCharacterStateName = "Surprised";
    public bool useEventOnSpotted;
    public SceneEvent eventOnSpotted = new();
    public bool useEventOnNoEnemies;
    [Ends(nameof(eventOnSpotted), isSuccess: true)] public SceneEvent eventOnNoEnemies = new();

    /// <summary>Metres within which all comrades hear of his fight, and seconds between two calls.</summary>
    private const float Beside = 5f;
    private const float CallInterval = 1f;

    private double nextCall;

    public bool onSpotted { get; private set; }

    public bool runningAway { get; private set; }

    /// <summary>When the last enemy was lost. Long ago at the start of a level, so that noises count from the first second on.</summary>
    public double lastTimeSpotted { get; private set; } = double.NegativeInfinity;

    /// <summary>The target is spotted.</summary>
    public void targetAdquired()
    {
        onSpotted = true;
        levelWitnesses.note(Object, Owner.target.enemyToShoot);
        Owner.ears.forget();
        Owner.suspicion.resetCheckThreatValues();
        checkEventOnSpottedStateChange();
        Owner.sphere.widen(Owner.target.distanceToTarget);
        Owner.navigation.lookAtTaget(true);
        Owner.faction.addDetectedEnemyFromFaction(Owner.target.enemyToShoot!);
        Owner.playerControllerManager!.setCharacterStateIcon(surprisedCharacterStateName);
        if (alertFactionOnSpotted)
        {
            Owner.faction.alertFactionOnSpotted(alertFactionRadius, Owner.target.enemyToShoot, Transform.Position);
        }
    }

    internal void write(savedValues kept)
    {
        if (onSpotted)
        {
            kept.put("hunts within", Owner.sphere.fovTrigger!.Radius);
        }
    }

    /// <summary>
    /// He was after somebody when the game was saved, and still is. His senses reach as far as then before he looks for him, and what his
    /// chase began is told again, or its end would be.
    /// </summary>
    internal void goOn(savedValues kept)
    {
        if (kept.has("hunts within"))
        {
            onSpotted = true;
            Owner.sphere.reach(kept.number("hunts within"));
            Owner.navigation.lookAtTaget(true);
            checkEventOnSpottedStateChange();
            Owner.target.closestTarget();
        }
    }

    public void checkEventOnSpottedStateChange()
    {
        if (onSpotted ? useEventOnSpotted : useEventOnNoEnemies)
        {
            (onSpotted ? eventOnSpotted : eventOnNoEnemies).Raise();
        }
    }

    /// <summary>Leads the navigation to the target or away from it. Every frame: an order may have come in between.</summary>
    internal void pursue(SceneObject enemy)
    {
        AINavMesh navigation = Owner.navigation;
        Owner.faction.addDetectedEnemyFromFaction(Owner.target.met ?? enemy);
        runningAway = avoidEnemies || Owner.patience.isInCover;
        navigation.setAvoidTargetState(runningAway);
        navigation.setTarget(enemy.Transform);
        navigation.setTargetType(isFriendly: false, isObject: false);
        navigation.setPatrolState(false);
        if (alertFactionOnSpotted && Time.Now > nextCall && Owner.faction.factionManager is { } factions && factions.IsAlive())
        {
            nextCall = Time.Now + CallInterval;
            callThoseBeside(factions, Owner.target.met ?? enemy);
        }
    }

    /// <summary>No enemy is left: back to the partner, or to the patrol.</summary>
    internal void end()
    {
        Owner.target.forget();
        if (!onSpotted && !runningAway)
        {
            return;
        }

        Owner.known.coolDown();
        Owner.faction.clearDetectedEnemyFromFaction();
        onSpotted = runningAway = false;
        lastTimeSpotted = Time.Now;
        checkEventOnSpottedStateChange();
        Owner.sphere.restore();
        Owner.navigation.removeTarget();
        Owner.navigation.setAvoidTargetState(false);
        Owner.attack.putAway();
        Owner.navigation.lookAtTaget(false);
        goBack();
    }

    /// <summary>To the partner, or to the patrol; without either it stays where it is.</summary>
    internal void goBack()
    {
        if (!Owner.company.followAgain() && Owner.AIPatrolManager.IsAlive())
        {
            Owner.AIPatrolManager.setClosestWayPoint();
        }
    }

    /// <summary>Whoever came only now, or lay there when the fight began, hears of it too.</summary>
    private void callThoseBeside(factionSystem factions, SceneObject enemy)
    {
        foreach (characterFactionManager member in factions.characterFactionManagerList)
        {
            if (member.IsAlive() && member.factionName == Owner.faction.factionName
                && Vector3.Distance(member.Transform.Position, Transform.Position) < Beside
                && member.Get<findObjectivesSystem>() is { IsRunning: true, onSpotted: false, paused: false } comrade)
            {
                comrade.enemyAlert(enemy);
            }
        }
    }
}
