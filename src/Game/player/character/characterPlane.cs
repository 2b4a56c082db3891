/*
 * Turns, crouches and confines a character that moves along one line under a locked camera. It
 * counts as on the plane only while the camera is locked and the 2.5D mode is set. chooseTurn and
 * answerVerticalInput translate the stick, while keepOn2_5dPlane puts position and velocity back
 * on the line and looks after the passage through a friend. The turn flags and the passed friend
 * outlast a call, so later calls carry on a half-made turn or an open passage.
 */
namespace Tarnwick.Game;

/// <summary>The flat world: the character walks on a plane and ends up facing one of its two ends.</summary>
public sealed class characterPlane : characterPart
{
    /// <summary>Of a whole push on the stick: whoever only goes aside doesn't duck.</summary>
    private const float ClearPush = 0.5f;

    public bool crouchVerticalInput2_5dEnabled;

    /// <summary>
    /// At most one of this pair is set, by the sign of the last horizontal push. They outlive the
    /// push so that the turn can finish.
    /// </summary>
    private bool rotatingPlayerIn2_5dToRight;
    private bool rotatingPlayerIn2_5dToRLeft;

    private readonly passage wayPast = new();

    /// <summary>Through whom this one walks.</summary>
    private playerController? passedFriend;

    public enum lockedPlayerMovementMode
    {
        world3d = 0,
        world2_5d = 1,
    }

    public lockedPlayerMovementMode lockedPlayerMovement { get; private set; }

    internal bool isOnPlane => Owner.perspective.lockedCameraActive && lockedPlayerMovement == lockedPlayerMovementMode.world2_5d;

    public void set3dOr2_5dWorldType(bool movingOn3dWorld) =>
        lockedPlayerMovement = movingOn3dWorld ? lockedPlayerMovementMode.world3d : lockedPlayerMovementMode.world2_5d;

    public bool isPlayerMovingOn3dWorld() => lockedPlayerMovement == lockedPlayerMovementMode.world3d;

    /// <summary>The turn that the character still has to make, also when the stick is let go half way.</summary>
    internal float chooseTurn(float wantedTurn)
    {
        if (Owner.stick.horizontalInput != 0f)
        {
            rotatingPlayerIn2_5dToRight = Owner.stick.horizontalInput > 0f;
            rotatingPlayerIn2_5dToRLeft = Owner.stick.horizontalInput < 0f;
        }

        Vector3 right = (Owner.heading.currentLockedCameraTransform.OrNull() ?? view).Right;
        // At full push the wanted turn stays as it was passed in. At anything less, zero included,
        // the turn toward the remembered end replaces it.
        bool goesOn = MathF.Abs(Owner.stick.horizontalInput) < 1f;
        if (rotatingPlayerIn2_5dToRight && goesOn)
        {
            rotatingPlayerIn2_5dToRight = turnToward(right, out wantedTurn);
        }

        if (rotatingPlayerIn2_5dToRLeft && goesOn)
        {
            rotatingPlayerIn2_5dToRLeft = turnToward(-right, out wantedTurn);
        }

        // Whoever aims or looks along the camera moves aside without turning. Clearing both flags
        // keeps an older turn from resuming when the stick is let go.
        if ((Owner.aim.isPlayerAiming() || Owner.facing.lookInCameraDirectionActive) && Owner.stick.horizontalInput != 0f)
        {
            wantedTurn = 0f;
            rotatingPlayerIn2_5dToRight = false;
            rotatingPlayerIn2_5dToRLeft = false;
        }

        return wantedTurn;
    }

    internal void answerVerticalInput()
    {
        // Positive means a push toward the other posture: down when standing, up when crouching. A
        // stick held at -1 gives 1 and crouches him; after that it gives -1, so he doesn't bob up
        // again.
        float towardsOther = Owner.posture.crouching ? Owner.stick.verticalInput : -Owner.stick.verticalInput;
        if (crouchVerticalInput2_5dEnabled && towardsOther > ClearPush)
        {
            Owner.posture.hideOrStand();
        }

        if (Owner.floating.isPlayerOnFFOrZeroGravityModeOn())
        {
            Owner.floating.moveVertically(Owner.stick.rawAxisValues.Y != 0f);
        }
    }

    internal void keepOn2_5dPlane()
    {
        // Comes before the guard, since a passage opened on the plane also has to be closed after
        // leaving it.
        letFriendsPass();
        if (!isOnPlane || !Owner.playerCameraManager.IsAlive())
        {
            return;
        }

        Vector3 position = Transform.Position, kept = findOnPlane(position, Owner.playerCameraManager);
        if (kept != position)
        {
            Transform.Position = kept;
        }

        // Speed along the depth would carry the body off the plane again in the next step.
        body.Velocity = body.Velocity.OnPlane(Owner.playerCameraManager.flatWorld.depth);
    }

    internal static Vector3 findOnPlane(Vector3 place, playerCamera rig)
    {
        Vector3 plane = rig.originalLockedCameraPivotPosition;
        // Only the coordinate across the line is replaced: moving along X with the pivot at Z 4,
        // (7, 1, 4.3) becomes (7, 1, 4).
        return rig.moveInXAxisOn2_5d ? place with { Z = plane.Z } : place with { X = plane.X };
    }

    /// <summary>
    /// On a single line nobody gets round his friend, so whoever walks goes through him. Those who stand keep beside each other.
    /// </summary>
    private void letFriendsPass()
    {
        bool walks = isOnPlane && Owner.heading.isMoving;
        if (passedFriend == null)
        {
            passedFriend = walks ? findFriendOnPlane() : null;
            if (passedFriend != null)
            {
                wayPast.open(passedFriend.Object, Object);
            }
        }
        else if (!passedFriend.IsAlive() || (!walks && Owner.footing.playerOnGround && wayPast.isClear()))
        {
            // Reached when the friend is gone, or when this one stands on the ground, clear of
            // him. Until then the passage stays open, even if the walking stops halfway through.
            wayPast.close();
            passedFriend = null;
        }
    }

    private playerController? findFriendOnPlane()
    {
        foreach (playerController friend in localPlayers.In(Scene))
        {
            // A friend who already passes through this one is skipped, as his own passage covers
            // the pair. The first match is taken, not the nearest.
            if (friend != Owner && friend.plane.isOnPlane && friend.plane.passedFriend != Owner)
            {
                return friend;
            }
        }

        return null;
    }

    /// <summary>False once the body faces that way.</summary>
    private bool turnToward(Vector3 direction, out float turn)
    {
        float angle = Maths.SignedAngle(Transform.Forward, direction, Transform.Up);
        bool turns = MathF.Abs(angle) > 5f;
        // Signed and in radians: 90 degrees gives about 1.57, while 5 or less gives 0 and ends the
        // turn.
        turn = turns ? angle * Maths.DegreesToRadians : 0f;
        return turns;
    }
}
