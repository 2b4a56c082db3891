namespace Tarnwick.Game;

/// <summary>
/// Aiming in a view that doesn't turn with the hand: the hand moves a point or a cursor instead, and the character turns to what it
/// points at.
/// </summary>
public sealed class lockedAim : ComponentPart<playerCamera>
{
    private bool wasAiming;
    private long lastLed = -2;

    /// <summary>The aim of this time is set up.</summary>
    public bool setLookDirection { get; private set; }

    /// <summary>What is aimed at.</summary>
    public Vector3 pointTargetPosition { get; private set; }

    /// <summary>With a weapon or a power, or with whatever else he points.</summary>
    internal bool isAiming => isLed || Owner.playerControllerManager?.isPlayerAiming() == true;

    private bool isLed => Time.FrameCount <= lastLed + 1;

    /// <summary>In each frame in which he points something that is no weapon: his hand moves the mark for it.</summary>
    internal void lead() => lastLed = Time.FrameCount;

    internal void aim(lockedCameraSystem.cameraAxis view, float deltaTime)
    {
        Owner.cursor.offerMark(isLed);
        bool hasJustChanged = isAiming != wasAiming;
        wasAiming = isAiming;
        if (!isAiming)
        {
            rest();
        }
        else if (Owner.cursor.currentLockedCameraCursor.IsAlive() && !hasJustChanged)
        {
            bool isFree = Owner.modes.cameraCanBeUsed && !Owner.targets.lookingAtFixedTarget;
            Vector2 hand = isFree ? Owner.look.lookAxes * view.moveCameraCursorSpeed * (deltaTime / pace.UsualFrame) : Vector2.Zero;
            pointTargetPosition = point(view, hand, deltaTime);
            turnBody();
        }
    }

    /// <summary>The rig looks where the character does, to turn on from there.</summary>
    internal void faceLikeCharacter() => Transform.Rotation = Owner.playerControllerManager!.Transform.Rotation;

    /// <summary>The mark stays near the character, and on the way to a target that is farther away.</summary>
    internal static Vector2 bringNear(Vector2 target, Vector2 across, Vector2 along)
    {
        float part = MathF.Min(partOf(target.X, across), partOf(target.Y, along));
        return target * part;

        static float partOf(float place, Vector2 limits) =>
            place > limits.Y && limits.Y >= 0f ? limits.Y / place : place < limits.X && limits.X <= 0f ? limits.X / place : 1f;
    }

    /// <summary>Whoever goes on aiming with his own eyes begins anew below the next camera.</summary>
    internal void leave() => setLookDirection = false;

    private Vector3 point(lockedCameraSystem.cameraAxis view, Vector2 hand, float deltaTime)
    {
        bool begins = !setLookDirection;
        setLookDirection = true;
        if (begins)
        {
            faceLikeCharacter();
            Owner.look.setLookAngleValue(Vector2.Zero);
            Owner.pivotCameraTransform!.LocalRotation = Quaternion.Identity;
            pointTargetPosition = Owner.aiming.ahead;
        }

        return Owner.flatWorld.using2_5ViewActive ? Owner.sideAim.point(view, hand, begins, deltaTime)
            : Owner.flatWorld.useTopDownView ? Owner.topDownAim.point(view, hand, begins)
            : Owner.cursorAim.point(hand, begins) ?? pointTargetPosition;
    }

    /// <summary>Weapons turn him by themselves.</summary>
    private void turnBody()
    {
        if (Owner.playerControllerManager is { } body && !body.isPlayerAiming() && !body.isPlayerMoving(0.1f) && body.isFree(claims.body))
        {
            body.facing.hurryTo(pointTargetPosition - body.Transform.Position);
        }
    }

    private void rest()
    {
        if (setLookDirection)
        {
            setLookDirection = false;
            Transform direction = Owner.stage.lookCameraDirection!;
            if (Owner.flatWorld.using2_5ViewActive)
            {
                direction.LocalPosition = Vector3.Zero;
                faceLikeCharacter();
            }
            else if (Owner.flatWorld.useTopDownView)
            {
                direction.LocalPosition = new Vector3(0f, direction.LocalPosition.Y, 0f);
            }
        }

        if (Owner.flatWorld.using2_5ViewActive && Owner.modes.freeFloatingModeOn)
        {
            faceLikeCharacter();
        }
    }
}
