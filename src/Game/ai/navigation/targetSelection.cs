/*
 * Holds the target and the manner of approach, which walkingPlan reads when it chooses a
 * destination and speed. Setting, avoiding and removing a target all overwrite one reference, so
 * the last call wins.
 */
namespace Tarnwick.Game;

/// <summary>Whom or what the character goes to, and in which manner.</summary>
public sealed class targetSelection : ComponentPart<AINavMesh>
{
    /// <summary>Flee from the target.</summary>
    public bool runFromTarget;

    /// <summary>Speed while patrolling, 0 to 1.</summary>
    public float patrolSpeed;

    public Transform? currentTarget { get; private set; }

    public bool targetIsFriendly { get; private set; }

    public bool targetIsObject { get; private set; }

    public bool patrolling { get; private set; }

    public bool patrollingPaused { get; private set; }

    [ActsOnce]
    public void setTarget(Transform? newTarget) => currentTarget = newTarget;

    /// <summary>
    /// Fleeing also needs runFromTarget; without it this target is treated like one given to
    /// setTarget.
    /// </summary>
    [ActsOnce]
    public void avoidTarget(Transform? targetToAvoid) => currentTarget = targetToAvoid;

    public void setAvoidTargetState(bool state) => runFromTarget = state;

    [ActsOnce]
    public void removeTarget() => currentTarget = null;

    public void setTargetType(bool isFriendly, bool isObject)
    {
        targetIsFriendly = isFriendly;
        targetIsObject = isObject;
        if (isFriendly)
        {
            Owner.orders.setCharacterStates(false, false, false, false);
        }
    }

    /// <summary>
    /// walkingPlan tests this before runFromTarget, so a patroller heads for his target even when
    /// told to flee.
    /// </summary>
    public void setPatrolState(bool state) => patrolling = state;

    public void setPatrolPauseState(bool state) => patrollingPaused = state;

    public void setPatrolSpeed(float value) => patrolSpeed = value;
}
