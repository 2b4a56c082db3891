namespace Tarnwick.Game;

/// <summary>Where to walk for the sake of the target, and how fast: towards it, away from it, or not at all.</summary>
[ActsOnce]
public sealed class walkingPlan : ComponentPart<AINavMesh>
{
    /// <summary>Beyond the target as seen from the character; far enough that no step there brings it nearer.</summary>
    private const float FleeFactor = 10f;

    /// <summary>Cosine of the angle, seen from the enemy, within which one stands in the partner's way to him.</summary>
    private const float InTheWay = 0.6f;

    /// <summary>Sine of the angle from which on the camera looks at a fight from the side.</summary>
    private const float Aslant = 0.3f;

    /// <summary>Fists reach no farther.</summary>
    private const float ArmLength = 2f;

    /// <summary>Round an enemy: radians a second of the sway, the part of it in which one stands, and how one goes.</summary>
    private const float SwaysASecond = 1.4f;
    private const float Rest = 0.4f;
    private const float DegreesRound = 40f;
    private const float PaceRound = 0.5f;

    /// <summary>Round a friend in his line he goes on to one side for longer, or he would never get past him.</summary>
    private const float SwaysRoundFriend = 0.35f;

    /// <summary>The same for whoever shoots: he stands longer, and goes so many metres.</summary>
    private const float RestToShoot = 0.7f;
    private const float StepToShoot = 1.4f;

    /// <summary>Seconds for the steps back from a friend, after a fight beside him.</summary>
    private const double TimeToMakeRoom = 3;

    public float minDistanceToFriend;
    public float minDistanceToEnemy;

    /// <summary>From noises and things to pick up.</summary>
    public float minDistanceToObjects;

    /// <summary>Between the distance at which one stops and that at which one backs off; without it one would dance.</summary>
    private const float Ease = 0.8f;

    /// <summary>Nearer than this the character backs off.</summary>
    public float minDistanceToMoveBack;

    /// <summary>Walk slowly when a friend is near.</summary>
    public bool smoothSpeedWhenCloseToTarget = true;

    /// <summary>Metres from a friend on a ferry, and from one who lies dead.</summary>
    private const float OnDeck = 1.8f;
    private const float AtDead = 1.4f;

    private float extraDistance;
    private bool comesCloser;
    private Transform? lastTarget;
    private double makesRoomUntil;

    /// <summary>On the way; false once near enough.</summary>
    public bool followingTarget { get; internal set; }

    public float currentDistanceToTarget { get; private set; }

    public float navSpeed { get; private set; } = 1f;

    public float currentMinDistance => goesToPlace || (comesCloser && !isWithFriend) ? minDistanceToObjects
        : (isWithFriend ? minDistanceToFriend : minDistanceToEnemy) + extraDistance;

    /// <summary>Nobody backs off from a place, be he right on it.</summary>
    private bool goesToPlace => Owner.choice.targetIsObject || Owner.orders.isCharacterHiding();

    /// <summary>Follows somebody, and isn't sent elsewhere.</summary>
    private bool isWithFriend =>
        Owner.choice.targetIsFriendly && !Owner.choice.targetIsObject
        && !Owner.orders.isCharacterHiding() && !Owner.orders.isCharacterAttacking();

    internal Vector3 destination { get; private set; }

    /// <summary>A friend stands between him and whom he would shoot.</summary>
    internal bool isLineTaken { get; set; }

    /// <summary>From there fists reach an enemy, though no way leads to him: he stands on a block or a table.</summary>
    internal bool strikesFrom(Vector3 place) =>
        !goesToPlace && !isWithFriend && currentMinDistance <= ArmLength && Vector3.Distance(place, destination) < ArmLength;

    /// <summary>
    /// A step back, with the eyes on whoever came too near, or round an enemy. Longer ways from a friend are walked forwards.
    /// </summary>
    internal bool keepsFacing { get; private set; }

    /// <summary>Goes up to an enemy, however far off it would else keep.</summary>
    public void comeCloser(bool state) => comesCloser = state;

    public bool isFollowingTarget() => followingTarget;

    /// <summary>Keeps more distance from friends and enemies that sit in something large.</summary>
    public void setExtraMinDistanceState(bool state, float extraDistance) => this.extraDistance = state ? extraDistance : 0f;

    /// <summary>False when there is nowhere to go.</summary>
    internal bool choose(Transform target)
    {
        Vector3 place = Transform.Position, goal = target.Position;
        currentDistanceToTarget = Vector3.Distance(place, goal);
        Vector3 away = currentDistanceToTarget > 1e-3f ? (place - goal) / currentDistanceToTarget : -Transform.Forward;
        destination = goal;
        keepsFacing = false;
        if (target != lastTarget)
        {
            // Whoever has only just met him has no reason to turn away.
            (lastTarget, makesRoomUntil) = (target, isWithFriend && lastTarget is not null ? Time.Now + TimeToMakeRoom : 0);
        }

        bool makesRoom = Time.Now < makesRoomUntil;
        float tooNear = makesRoom ? minDistanceToFriend : minDistanceToMoveBack;
        if (Owner.choice.patrolling)
        {
            navSpeed = Owner.choice.patrollingPaused ? 0f : Owner.choice.patrolSpeed;
        }
        else if (Owner.choice.runFromTarget)
        {
            destination += away * (MathF.Max(currentDistanceToTarget, 1f) * FleeFactor);
            navSpeed = speedAt(20f / MathF.Max(currentDistanceToTarget, 0.1f));
        }
        else if (isWithFriend && !Owner.orders.isCharacterWaiting() && Owner.wheels.door is { } door)
        {
            destination = door;
            navSpeed = 1f;
        }
        else if (findPlaceAtDead(target) is { } atDead)
        {
            destination = atDead;
            navSpeed = 1f;
        }
        else if (sideOf(goal, away) is { } side)
        {
            destination += side * currentMinDistance;
            navSpeed = 1f;
        }
        else if (currentDistanceToTarget > currentMinDistance || (isWithFriend && isAtTheEdge(target.Object)))
        {
            navSpeed = speedAt(currentDistanceToTarget / 20f);
        }
        else if (isWithFriend && Owner.wheels.findPlaceBeside() is { } beside)
        {
            destination = beside;
            navSpeed = 1f;
        }
        else if (!goesToPlace && currentDistanceToTarget < MathF.Min(tooNear, currentMinDistance * Ease))
        {
            keepsFacing = !makesRoom;
            destination += away * (tooNear + 1f);
            navSpeed = makesRoom ? 0.5f : isWithFriend ? Maths.Clamp(currentDistanceToTarget / 20f, 0.1f, 1f) : 1f;
        }
        else if (findStepRound(target, away) is { } round)
        {
            keepsFacing = true;
            destination += round;
            navSpeed = PaceRound;
        }
        else
        {
            arrive();
            return false;
        }

        followingTarget = true;
        return true;
    }

    /// <summary>However near his friend is: a ferry would part them, or he would stand on its very edge.</summary>
    private bool isAtTheEdge(SceneObject friend)
    {
        Ground ground = Ground.Of(friend);
        SceneObject? deck = ground.Deck;

        // Whoever leaps up there hasn't left it.
        return ground.Object != null && (deck != Ground.Of(Object).Deck || (deck != null && currentDistanceToTarget > OnDeck));
    }

    /// <summary>Beside a friend who lies dead, and not before his camera; null where he is there, or that one lives.</summary>
    private Vector3? findPlaceAtDead(Transform friend)
    {
        if (!isWithFriend || friend.Get<playerController>() is not { isDead: true } dead
            || dead.playerCameraManager?.mainCamera.OrNull() is not { } eye)
        {
            return null;
        }

        Vector3 up = Transform.Up, toMe = (Transform.Position - friend.Position).OnPlane(up);
        Vector3 toEye = (eye.Transform.Position - friend.Position).OnPlane(up).Normalized(), side = Vector3.Cross(up, toEye);
        bool isThere = toMe.Length() < AtDead * 1.5f && Vector3.Dot(toMe.Normalized(), toEye) < InTheWay;
        return isThere ? null : friend.Position + (side * (Vector3.Dot(side, toMe) < 0f ? -AtDead : AtDead));
    }

    /// <summary>
    /// The way from an enemy to his side, for whoever would else step into the partner's blows, or before his camera.
    /// </summary>
    private Vector3? sideOf(Vector3 enemy, Vector3 away)
    {
        if (goesToPlace || isWithFriend || currentMinDistance > ArmLength || Owner.orders.partner.OrNull() is not { } partner)
        {
            return null;
        }

        Vector3 up = Transform.Up, toMe = away.OnPlane(up), toPartner = (partner.Position - enemy).OnPlane(up).Normalized();
        Camera? eye = partner.Get<playerController>()?.playerCameraManager?.mainCamera.OrNull();
        Vector3 toEye = eye == null ? toPartner : (eye.Transform.Position - enemy).OnPlane(up).Normalized();
        if (MathF.Max(Vector3.Dot(toPartner, toMe), Vector3.Dot(toEye, toMe)) < InTheWay)
        {
            return null;
        }

        Vector3 side = Vector3.Cross(up, toPartner);
        float hides = Vector3.Dot(side, toEye);
        bool isWrong = MathF.Abs(hides) > Aslant ? hides > 0f : Vector3.Dot(side, toMe) < 0f;
        return isWrong ? -side : side;
    }

    /// <summary>
    /// Whoever fights doesn't stand there like a post: now and then he goes a few steps round his enemy, or one aside between two shots.
    /// </summary>
    private Vector3? findStepRound(Transform enemy, Vector3 away)
    {
        bool boxes = currentMinDistance <= ArmLength;
        if (goesToPlace || isWithFriend || !applyDamage.isCharacter(enemy.Object) || !(boxes
            ? Owner.Get<closeCombatSystem>() is { stance.isUp: true, isStriking: false, habits.isDrawing: false }
            : Owner.playerControllerManager!.isPlayerAiming()))
        {
            return null;
        }

        // Not all who stand around one go the same way at the same time. Straight steps on a circle would lead ever nearer.
        float sway = MathF.Sin((float)(Time.Now * (isLineTaken ? SwaysRoundFriend : SwaysASecond)) + Transform.SiblingIndex);
        float degrees = boxes ? DegreesRound : StepToShoot / currentDistanceToTarget * Maths.RadiansToDegrees;
        return MathF.Abs(sway) < (boxes ? Rest : isLineTaken ? 0f : RestToShoot) ? null
            : Vector3.Transform(away, Rotation.AngleAxis(degrees * MathF.Sign(sway), Transform.Up))
                * MathF.Max(currentDistanceToTarget, currentMinDistance);
    }

    /// <summary>Only friends are worth an unhurried step.</summary>
    private float speedAt(float share) =>
        smoothSpeedWhenCloseToTarget && isWithFriend ? Maths.Clamp(share, 0.1f, 1f) : 1f;

    private void arrive()
    {
        Owner.request.moveNavMesh(Vector3.Zero, crouch: false, jump: false);
        Owner.way.rest();
        if (Owner.choice.targetIsObject)
        {
            Owner.choice.removeTarget();
        }
    }
}
