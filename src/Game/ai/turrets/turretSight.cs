namespace Tarnwick.Game;

/// <summary>The eye of a turret, its range, and what stands in its way.</summary>
[ActsOnce]
public sealed class turretSight : ComponentPart<manageAITarget>
{
    private const float TurnSpeed = 10f;

    /// <summary>The eye.</summary>
    public Transform? rayCastPosition;

    /// <summary>The range: a trigger on a layer that sight rays don't meet.</summary>
    public SphereCollider? fovTrigger;

    /// <summary>A trigger in which others raise suspicion.</summary>
    public SceneObject? viewTrigger;

    /// <summary>What stops the look at a suspect.</summary>
    public LayerMask layerMask;
    public bool checkRaycastToViewTarget = true;
    public LayerMask layerToCheckRaycastToViewTarget;

    /// <summary>The part of the way to the target at which the look begins, beyond the turret's own armour.</summary>
    public float checkIfTargetIsPhysicallyVisibleRadius = 0.2f;

    /// <summary>Whoever is spotted gets away only by coming this much farther.</summary>
    public float extraFieldOfViewRadiusOnSpot;

    /// <summary>Width of the field of view in degrees.</summary>
    public float visionRange = 90f;

    private TriggerEvents? around;

    /// <summary>Who is before its eye.</summary>
    internal TriggerEvents? ahead { get; private set; }

    public float originalFOVRaduis { get; private set; }

    public bool checkIfTargetIsPhysicallyVisible(SceneObject seen)
    {
        Vector3 origin = rayCastPosition!.Position, way = turretTarget.aimPointOf(seen) - origin;
        return Physics.Look(
                origin + (way * checkIfTargetIsPhysicallyVisibleRadius), way,
                out RayHit hit, float.PositiveInfinity, layerToCheckRaycastToViewTarget)
            && aiTarget.isPartOf(hit.Collider, seen);
    }

    /// <summary>Turns the eye softly.</summary>
    public void lootAtTarget(Transform? objective)
    {
        if (objective.IsAlive())
        {
            Quaternion straight = Rotation.Look(objective.Position - rayCastPosition!.Position, Transform.Up);
            rayCastPosition.Rotation = Rotation.Slerp(rayCastPosition.Rotation, straight, Time.Delta * TurnSpeed);
        }
    }

    /// <summary>Looks anew at everybody in range.</summary>
    internal void searchAround()
    {
        foreach (Collider who in around.OrNull()?.Inside.ToArray() ?? [])
        {
            if (who.IsAlive())
            {
                Owner.known.enter(who.Object);
            }
        }
    }

    internal void prepare()
    {
        originalFOVRaduis = fovTrigger!.Radius;
        fovTrigger.Notices = Owner.layerToCheckTargets;
        around = fovTrigger.Object.GetOrAdd<TriggerEvents>();
        around.Entered.Add(who => Owner.known.enter(who.Object));
        around.Left.Add(who => Owner.known.leave(who.Object));
        if (viewTrigger.IsAlive())
        {
            viewTrigger.Get<Collider>()?.Notices = Owner.layerToCheckTargets;
            ahead = viewTrigger.GetOrAdd<TriggerEvents>();
            ahead.Entered.Add(who => Owner.suspicion.checkSuspect(who.Object));
            ahead.Left.Add(who => Owner.suspicion.cancelCheckSuspect(who.Object));
        }
    }

    /// <summary>Null when the eye looks into the open.</summary>
    internal bool? restsOn(SceneObject suspect) =>
        Physics.Look(rayCastPosition!.Position, rayCastPosition.Forward, out RayHit hit, float.PositiveInfinity, layerMask)
            ? aiTarget.isPartOf(hit.Collider, suspect) : null;

    internal bool isInCone(SceneObject seen) =>
        Maths.Angle(rayCastPosition!.Forward, seen.Transform.Position - Transform.Position) < visionRange * 0.5f;

    internal void follow(float distance) => reach(distance + extraFieldOfViewRadiusOnSpot);

    internal void reach(float radius)
    {
        fovTrigger!.Radius = radius;
        viewTrigger.OrNull()?.SetActive(false);
    }

    internal void restore()
    {
        fovTrigger!.Radius = originalFOVRaduis;
        viewTrigger.OrNull()?.SetActive(true);
    }
}
