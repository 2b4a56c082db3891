namespace Tarnwick.Game;

/// <summary>
/// Minds what the walkable ground doesn't know. Round parked cars and crates the way is planned; for what comes rolling he feels, and turns
/// aside.
/// </summary>
public sealed class obstacleSteering : ComponentPart<AINavMesh>
{
    /// <summary>Low enough for a barrel that rolls.</summary>
    private const float FeelerHeight = 0.5f;

    private const float Reach = 5f;

    public bool useDynamicObstacleDetection;
    public LayerMask dynamicObstacleLayer;

    /// <summary>How quickly the direction changes, in shares a second.</summary>
    public float dynamicAvoidSpeed = 4f;

    private Vector3 avoidDirection;
    private Vector3 newMoveDirection;
    private Vector3 currentMoveDirection;

    public bool obstacelDetected { get; private set; }

    public bool moveToRight { get; private set; } = true;

    internal Vector3 steer(Vector3 move)
    {
        NavigationAgent agent = Owner.agent!;
        agent.Obstacles = useDynamicObstacleDetection ? dynamicObstacleLayer : LayerMask.Nothing;

        // What he pushes moves, too: he goes after it, and doesn't dodge it.
        bool pushes = useDynamicObstacleDetection && Owner.shoulder.push(move);
        if (!useDynamicObstacleDetection || pushes || move == Vector3.Zero || (!obstacelDetected && !agent.SeesMotion(Reach)))
        {
            obstacelDetected &= !pushes;
            return currentMoveDirection = move;
        }

        if (!obstacelDetected)
        {
            newMoveDirection = move;
            detect(move.Normalized());
        }

        if (obstacelDetected)
        {
            turnAside();
        }

        return currentMoveDirection = Maths.Lerp(currentMoveDirection, newMoveDirection, Time.Delta * dynamicAvoidSpeed);
    }

    /// <summary>Decides on which side to pass; to the right unless there is something, too.</summary>
    private void detect(Vector3 direction)
    {
        if (feel(0f, 3f, out _))
        {
            (obstacelDetected, moveToRight) = (true, !feel(60f, 3f, out _));
        }
        else if (feel(60f, 0.5f, out _) || feel(90f, 1f, out _))
        {
            (obstacelDetected, moveToRight) = (true, false);
        }
        else if (feel(-60f, 0.5f, out _) || feel(-90f, 1f, out _))
        {
            obstacelDetected = true;
        }

        avoidDirection = direction;
    }

    private void turnAside()
    {
        bool isNear = feel(0f, 3f, out float nearest);
        foreach (float angle in (ReadOnlySpan<float>)[45f, -45f, 90f, -90f])
        {
            isNear |= feel(angle, 4f, out float distance);
            nearest = MathF.Min(nearest, distance);
        }

        if (!isNear)
        {
            (obstacelDetected, moveToRight) = (false, true);
            return;
        }

        float turn = nearest < 1f ? 85f : nearest < 2f ? 65f : nearest < 3f ? 45f : 30f;
        newMoveDirection = turned(avoidDirection, moveToRight ? turn : -turn).Normalized();
    }

    private bool feel(float angle, float length, out float distance)
    {
        bool isHit = Physics.Look(
                Transform.Position + (Transform.Up * FeelerHeight),
                turned(Transform.Forward, angle), out RayHit hit, length, dynamicObstacleLayer)
            && NavigationAgent.IsMovingObstacle(hit) && !isTarget(hit.Collider);
        distance = isHit ? hit.Distance : length;
        return isHit;
    }

    /// <summary>Nobody dodges whom he is after.</summary>
    private bool isTarget(Collider seen) =>
        Owner.choice.currentTarget is { } target && target.IsAlive() && aiTarget.isPartOf(seen, target.Object);

    private Vector3 turned(Vector3 direction, float angle) => Rotation.AngleAxis(angle, Transform.Up).Rotate(direction);
}
