namespace Tarnwick.Game;

/// <summary>Keeps the way to the destination fresh, without planning more often than needed, and walks it.</summary>
public sealed class pathKeeping : ComponentPart<AINavMesh>
{
    /// <summary>Where a goal off the walkable ground is looked for.</summary>
    private const float SampleReach = 4f;

    /// <summary>A way that ends before the goal is walked to this far from its end.</summary>
    private const float PartialRest = 2f;

    /// <summary>As near as possible is near enough, or one would fidget there.</summary>
    private const float SampleRest = 0.5f;

    /// <summary>Arms are short: whoever is to be struck from the end of the way is struck from its very end.</summary>
    private const float StrikingRest = 0.1f;

    /// <summary>Metres that one sees ahead on a small planet.</summary>
    private const float Horizon = 4f;

    /// <summary>A target that moved farther than this gets a new way at once.</summary>
    public float maxDistanceToRecalculatePath = 1f;

    /// <summary>One that moved less is followed after so many seconds.</summary>
    public float updateNavMeshPositionRate = 0.5f;

    /// <summary>No way is kept for more seconds than this.</summary>
    public float calculatePathRate = 0.5f;

    /// <summary>
    /// So many times longer it is kept while the goal stands still: of two equal ways round a wall one is as good as the other.
    /// </summary>
    private const float StillGoalPatience = 6f;

    private Vector3 lastPathTargetPosition;
    private double lastTimeCalculatePath = double.NegativeInfinity;
    private bool hasLeftGround;
    private bool isAtItsEnd;

    /// <summary>The goal can't be walked on; the character goes to a place near it.</summary>
    public bool usingSamplePosition { get; private set; }

    /// <summary>In the air over a link.</summary>
    public bool lookingPathAfterJump { get; private set; }

    /// <summary>Which way the next corner lies; zero when there is none.</summary>
    public Vector3 getMovementDirection() => Owner.agent?.WantedVelocity.Normalized() ?? Vector3.Zero;

    /// <summary>A leap begins when the way says so; an event may tell it all the same, as it tells the end.</summary>
    public void jumpStart() { }

    /// <summary>The character landed: on along the way.</summary>
    public void jumpEnded()
    {
        lookingPathAfterJump = hasLeftGround = false;
        lastTimeCalculatePath = float.NegativeInfinity;
        if (Owner.agent.IsAlive())
        {
            Owner.agent.Enabled = true;
            Owner.agent.CompleteLink();
            Owner.agent.IsStopped = false;
        }
    }

    public void recalculatePath()
    {
        if (Owner.agent is { Enabled: true } agent && agent.IsAlive())
        {
            agent.IsStopped = false;
        }
    }

    /// <summary>He stands as near to it as anybody gets: right below it, before the wall or beside the car that is there now.</summary>
    internal bool endsBefore(Transform goal) =>
        isAtItsEnd && Vector3.Distance(lastPathTargetPosition, goal.Position) <= maxDistanceToRecalculatePath;

    /// <summary>Stands still and forgets the way.</summary>
    internal void rest()
    {
        usingSamplePosition = isAtItsEnd = false;
        Owner.line.hide();
        if (Owner.plan.followingTarget)
        {
            Owner.plan.followingTarget = false;
            lastTimeCalculatePath = float.NegativeInfinity;
            Owner.agent?.ResetPath();
        }
    }

    internal void walk()
    {
        if (!lookingPathAfterJump)
        {
            refresh(leadsOverTheHorizon() ? horizon : Owner.plan.destination);
        }

        NavigationAgent agent = Owner.agent!;
        if (Owner.lift.ride(agent))
        {
            return;
        }

        Vector3 stepDown = Owner.down.find(agent);
        if (stepDown != Vector3.Zero)
        {
            isAtItsEnd = false;
            Owner.request.moveNavMesh(stepDown, crouch: false, jump: false);
            return;
        }

        bool isNearEnough = (usingSamplePosition || agent.Path.Status == PathStatus.Partial) && agent.Path.Corners is [.., var end]
            && Vector3.Distance(Transform.Position, end) <= findRest(end);
        Vector3 move = isNearEnough ? Vector3.Zero : agent.WantedVelocity * Owner.plan.navSpeed;
        isAtItsEnd = agent.Link == null && float.IsFinite(agent.RemainingDistance)
            && (isNearEnough || agent.NextCorner >= agent.Path.Corners.Count);

        bool jumps = agent.Link != null && !lookingPathAfterJump;
        Owner.request.moveNavMesh(move, crouch: false, jumps);
        followJump(jumps);
        Owner.line.show(agent);
    }

    private float findRest(Vector3 end) =>
        Owner.plan.strikesFrom(end) ? StrikingRest : usingSamplePosition ? SampleRest : PartialRest;

    private void refresh(Vector3 destination)
    {
        float age = Time.Since(lastTimeCalculatePath);
        float patience = destination != lastPathTargetPosition ? MathF.Min(calculatePathRate, updateNavMeshPositionRate)
            : Owner.agent!.Path.Status == PathStatus.Complete ? StillGoalPatience * calculatePathRate : calculatePathRate;
        if (age <= patience && Vector3.Distance(destination, lastPathTargetPosition) <= maxDistanceToRecalculatePath)
        {
            return;
        }

        // Planning takes turns: not all characters that were made together plan in the same frame.
        lastTimeCalculatePath = Time.Now - (age < 2f * calculatePathRate ? 0f : Scene.Random.Range(0f, calculatePathRate * 0.5f));
        lastPathTargetPosition = destination;
        usingSamplePosition = !Owner.agent!.GoTo(destination)
            && Owner.agent.FindNearest(
                destination + Transform.Up,
                Owner.choice.runFromTarget || standsOnAnotherWall() ? float.PositiveInfinity : SampleReach, out Vector3 place)
            && Owner.agent.GoTo(place);
    }

    private Vector3 horizon =>
        Transform.Position + ((Owner.plan.destination - Transform.Position).OnPlane(Transform.Up).Normalized() * Horizon);

    /// <summary>Round a planet up is never what it was a few steps before: the way goes on from there.</summary>
    private bool leadsOverTheHorizon() => (Owner.gravityManager?.circumnavigableSurfaceFound ?? false) && standsOnAnotherWall();

    /// <summary>Then the character comes as near as its own wall leads.</summary>
    private bool standsOnAnotherWall() =>
        Owner.choice.currentTarget is { } target && target.IsAlive() && Maths.Angle(Physics.UpOf(target.Object), Transform.Up) > 45f;

    /// <summary>Over a link the way is held until the character stands again.</summary>
    private void followJump(bool jumps)
    {
        lookingPathAfterJump |= jumps;
        if (lookingPathAfterJump && !Owner.onGround)
        {
            hasLeftGround = true;
        }
        else if (lookingPathAfterJump && hasLeftGround)
        {
            jumpEnded();
        }
        else if (!jumps)
        {
            // The jump was refused; ask again.
            lookingPathAfterJump = false;
        }
    }
}
