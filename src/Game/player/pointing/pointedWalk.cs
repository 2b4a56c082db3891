namespace Tarnwick.Game;

/// <summary>Leads the character along the walkable ground to where the player pointed.</summary>
[ActsOnce]
public sealed class pointedWalk : ComponentPart<playerNavMeshSystem>
{
    /// <summary>A way that ends before its goal is walked to this far from its end.</summary>
    private const float PartialRest = 2f;
    private const float SameGoal = 0.1f;

    /// <summary>Seconds: whoever gets no farther for so long, as before a car, is as near as he can come.</summary>
    private const float Patience = 1.5f;
    private const float LeastProgress = 0.3f;

    public float minDistanceToFriend;
    public float minDistanceToEnemy;
    public float minDistanceToObjects;
    public float minDistanceToSurface;

    /// <summary>A goal that moved farther than this gets a new way at once, else after the rates below.</summary>
    public float maxDistanceToRecalculatePath = 1f;
    public float updateNavMeshPositionRate = 0.5f;
    public float calculatePathRate = 0.5f;
    public bool smoothSpeedWhenCloseToTarget = true;

    /// <summary>The character's eyes turn to the goal.</summary>
    public Transform? rayCastPosition;

    /// <summary>Marks the goal. Made at the first press if there is none.</summary>
    public Transform? transformToFollow;
    public SceneObject? particlesInTransformToFollow;

    private readonly AINavMeshMoveInfo moveRequest = new();
    private GroundPlace pointedAt;
    private Vector3 lastPathTargetPosition;
    private double lastTimeCalculatePath = double.NegativeInfinity;
    private bool hasLeftGround;
    private GroundPlace lastPlace;
    private double lastTimeMoved;

    public Transform? targetToReach { get; private set; }

    public bool followingTarget { get; private set; }

    public bool targetIsSurface { get; private set; }

    public bool targetIsObject { get; private set; }

    public bool targetIsFriendly { get; private set; }

    /// <summary>In the air over a link; the way is held until the character stands again.</summary>
    public bool lookingPathAfterJump { get; private set; }

    public bool isFollowingTarget() => followingTarget;

    public void setTargetType(bool isFriendly, bool isObject, bool isSurface)
    {
        targetIsFriendly = isFriendly;
        targetIsObject = isObject;
        targetIsSurface = isSurface;
    }

    public void setTarget(Transform currentTarget) => targetToReach = currentTarget;

    public void removeTarget()
    {
        targetToReach = null;
        rest();
        setTargetType(false, false, false);
        particlesInTransformToFollow.OrNull()?.SetActive(false);
    }

    public void lookAtTaget(bool state) => moveRequest.lookAtTarget = state;

    public void jumpStart() { }

    public void jumpEnded()
    {
        lookingPathAfterJump = hasLeftGround = false;
        lastTimeCalculatePath = float.NegativeInfinity;
        Owner.agent!.CompleteLink();
        Owner.agent.IsStopped = false;
    }

    /// <summary>Whoever walks by his keys again has no goal to be shown.</summary>
    internal void showGoal(bool state) => transformToFollow.OrNull()?.Object.SetActive(state);

    internal void goTo(Vector3 place)
    {
        if (!transformToFollow.IsAlive())
        {
            transformToFollow = Scene.Create("Goal", place).Transform;
        }

        pointedAt = Ground.Below(Transform, place).Mark(place, Transform.Rotation);
        transformToFollow.SetPose(place, Transform.Rotation);
        transformToFollow.Object.SetActive(true);
        ownMark.give(particlesInTransformToFollow, Owner.playerCameraManager);
        particlesInTransformToFollow.OrNull()?.SetActive(true);
        targetToReach = transformToFollow;
        lastTimeCalculatePath = float.NegativeInfinity;
        lastTimeMoved = Time.Now;
    }

    internal void go()
    {
        if (!Owner.playerControllerManager!.isFree(claims.legs))
        {
            // Whoever does something else, such as driving away, has forgotten it afterwards.
            removeTarget();
        }

        if (Owner.pause.holds() || !targetToReach.IsAlive() || Owner.playerControllerManager.isPlayerAiming())
        {
            lastTimeMoved = Time.Now;
            ask(Vector3.Zero, jump: false);
            rest();
            return;
        }

        if (targetToReach == transformToFollow)
        {
            targetToReach.Position = pointedAt.Position;
        }

        float distance = Vector3.Distance(Transform.Position, targetToReach.Position);
        if (distance <= currentMinDistance || isStopped())
        {
            Owner.buttons.arrive();
            ask(Vector3.Zero, jump: false);
            removeTarget();
            return;
        }

        followingTarget = true;
        lookAt(targetToReach.Position);
        refresh(targetToReach.Position);
        walk(targetIsFriendly && smoothSpeedWhenCloseToTarget ? Maths.Clamp(distance / 20f, 0.1f, 1f) : 1f);
    }

    private bool isStopped()
    {
        if (lookingPathAfterJump || Vector3.Distance(lastPlace.Position, Transform.Position) > LeastProgress)
        {
            (lastPlace, lastTimeMoved) = (Ground.Of(Object).Mark(Transform), Time.Now);
        }

        return Time.Now > lastTimeMoved + Patience;
    }

    private float currentMinDistance => Owner.thing.customElementMinDistance is { } custom && targetIsObject ? custom
        : targetIsObject ? minDistanceToObjects
        : targetIsSurface ? minDistanceToSurface
        : targetIsFriendly ? minDistanceToFriend
        : minDistanceToEnemy;

    private void walk(float speed)
    {
        NavigationAgent agent = Owner.agent!;
        NavigationPath path = agent.Path;
        bool isAtItsEnd = path.Status == PathStatus.Invalid || path.Corners.Count == 0
            || (path.Status == PathStatus.Partial && Vector3.Distance(Transform.Position, path.Corners[^1]) <= PartialRest);
        bool jumps = agent.Link != null && !lookingPathAfterJump;
        ask(isAtItsEnd ? Vector3.Zero : agent.WantedVelocity * speed, jumps);
        lookingPathAfterJump |= jumps;
        hasLeftGround |= lookingPathAfterJump && !Owner.onGround;
        if (hasLeftGround && Owner.onGround)
        {
            jumpEnded();
        }
        else if (!jumps && !hasLeftGround)
        {
            // The jump was refused; ask again.
            lookingPathAfterJump = false;
        }

        Owner.way.show(agent);
    }

    private void refresh(Vector3 goal)
    {
        float moved = Vector3.Distance(goal, lastPathTargetPosition);
        bool isOld = Time.Now > lastTimeCalculatePath + MathF.Max(calculatePathRate, updateNavMeshPositionRate);

        // A good way is kept. Of two that are equally long, each new plan might choose the other one.
        bool isGood = moved < SameGoal && Owner.agent!.Path.Status == PathStatus.Complete;
        if (!lookingPathAfterJump && (moved > maxDistanceToRecalculatePath || (isOld && !isGood)))
        {
            lastPathTargetPosition = goal;
            lastTimeCalculatePath = Time.Now;
            Owner.agent!.GoTo(goal);
        }
    }

    private void ask(Vector3 move, bool jump)
    {
        moveRequest.moveInput = move;
        moveRequest.jumpInput = jump;
        Owner.playerControllerManager!.Move(moveRequest);
        Owner.playerCameraManager?.Rotate((rayCastPosition.OrNull() ?? Transform).Forward);
    }

    private void rest()
    {
        Owner.way.hide();
        if (followingTarget)
        {
            followingTarget = false;
            lookingPathAfterJump = hasLeftGround = false;
            Owner.agent?.ResetPath();
        }
    }

    private void lookAt(Vector3 goal)
    {
        if (rayCastPosition.IsAlive() && goal != rayCastPosition.Position)
        {
            rayCastPosition.Rotation = Rotation.Slerp(
                rayCastPosition.Rotation, Rotation.Look(goal - rayCastPosition.Position, Transform.Up), Time.Delta * 10f);
        }
    }
}
