namespace Tarnwick.Game;

/// <summary>From hanging to standing on top, or down again.</summary>
[ActsOnce]
public sealed class ledgeClimb : ComponentPart<climbLedgeSystem>
{
    /// <summary>Seconds in which nobody climbs or lets go yet.</summary>
    private const float FirstGrip = 0.6f;

    /// <summary>The last seconds of the climb bring the feet exactly to their place.</summary>
    private const float LastStep = 0.35f;
    private const float SpeedOfLettingGo = 10f;

    /// <summary>The sine of 30 degrees: what leads along the wall neither climbs nor lets go.</summary>
    private const float Sideways = 0.5f;

    public int climbLedgeActionID = 1;
    public float timeToClimbLedgeThirdPerson = 2f;
    public float timeToClimbLedgeFirstPerson = 1f;
    public float climbLedgeSpeedFirstPerson = 1f;

    /// <summary>The part of the climb, from 0 to 1, in which the right hand is drawn to the edge, and how much.</summary>
    public float matchStartValue;
    public float matchEndValue;
    public Vector3 matchMaskValue;
    public float matchMaskRotationValue;
    public float handOffset = 0.2f;

    /// <summary>Ground right below the hanging feet starts the climb.</summary>
    public bool climbIfSurfaceFoundBelowPlayer;
    public float raycastRadiusToCheckSurfaceBelowPlayer;

    private double end;

    /// <summary>The animation lifts the body. A climb that began in first person goes on without, whatever the view is then.</summary>
    private bool isAnimated;

    /// <summary>The climb has begun.</summary>
    internal bool isActive { get; private set; }

    internal bool isPossible => Owner.rules.canClimbCurrentLedgeZone && Owner.probe.hasRoomToStand();

    public void startClimbLedgeAction()
    {
        if (!isPossible)
        {
            return;
        }

        Owner.grip.stopAdjusting();
        isActive = true;
        isAnimated = !Owner.character.firstPersonActive;
        end = Time.Now + (isAnimated ? timeToClimbLedgeThirdPerson : timeToClimbLedgeFirstPerson);
        Owner.soundClimb();
        Owner.sight.lower();
        if (!isAnimated)
        {
            return;
        }

        Owner.character.setApplyRootMotionAlwaysActiveState(true);
        Owner.character.overrideOnGroundAnimatorValue(timeToClimbLedgeThirdPerson + 0.5f);
        Owner.animator?.SetInteger("Action ID", climbLedgeActionID);
        Owner.mainRigidbody!.IsKinematic = false;
    }

    public void startLoseLedgeAction()
    {
        if (!Owner.grip.isHolding)
        {
            return;
        }

        Vector3 ride = Owner.grip.ride;
        Owner.grip.resumePlayer();
        Owner.mainRigidbody!.Velocity = Transform.Up * -SpeedOfLettingGo;
        Owner.character.ride.leaveWith(ride);
        Owner.raise(Owner.eventOnLedgeLose);
    }

    internal void stop() => isActive = false;

    internal void update()
    {
        if (isActive)
        {
            climb();
            return;
        }

        Vector2 axis = Owner.playerInput?.getPlayerRawMovementAxis() ?? Vector2.Zero;
        if (axis == Vector2.Zero)
        {
            // The key that led him over the edge would bring him back up at once.
            Owner.drop.forgetWalk();
        }

        if (Time.Now > Owner.grip.lastTimeHoldOnEdge + FirstGrip)
        {
            Transform.Rotation = Owner.grip.playerTargetRotation;
            answer(Owner.drop.hasWalked ? Vector2.Zero : axis);
        }
    }

    private void climb()
    {
        Transform top = Owner.probe.climbLedgZone!;
        float left = Time.Until(end);
        if (left <= 0f)
        {
            Transform.Position = top.Position;
            Owner.grip.resumePlayer();
        }
        else if (!isAnimated || Owner.character.firstPersonActive)
        {
            float speed = climbLedgeSpeedFirstPerson > 0f ? climbLedgeSpeedFirstPerson : float.PositiveInfinity;
            Transform.Position = Maths.MoveTowards(
                Transform.Position, top.Position,
                MathF.Max(speed * Time.Delta, Vector3.Distance(Transform.Position, top.Position) * Time.Delta / left));
        }
        else
        {
            Owner.animator?.MatchTarget(
                top.Position + (Transform.Forward * handOffset), top.Rotation, IkGoal.RightHand, matchMaskValue, matchMaskRotationValue,
                matchStartValue, matchEndValue);
            if (left < LastStep)
            {
                Transform.Position = Vector3.Lerp(Transform.Position, top.Position, Maths.Clamp01(Time.Delta / left));
            }
        }
    }

    private void answer(Vector2 axis)
    {
        if (climbIfSurfaceFoundBelowPlayer && isOverGround(raycastRadiusToCheckSurfaceBelowPlayer))
        {
            startClimbLedgeAction();
            return;
        }

        if (axis == Vector2.Zero || !Owner.hearsPlayer)
        {
            return;
        }

        float toWall = wayToWall(axis);
        if (toWall > Sideways)
        {
            startClimbLedgeAction();
        }
        else if (toWall < -Sideways)
        {
            startLoseLedgeAction();
        }
    }

    /// <summary>
    /// 1 straight at the wall, -1 away from it. Keys lead to one of its four sides, whichever way the view is a little askew: else the same
    /// key pulls up at one moment and lets go at the next. Whoever looks along the wall also goes on with the key for ahead, and lets go
    /// with the one for back.
    /// </summary>
    private float wayToWall(Vector2 axis)
    {
        if (Owner.character.plane.isOnPlane)
        {
            // Seen from the side, the wall is at the left or at the right of the picture.
            return (axis.Y + (axis.X * MathF.Sign(Vector3.Dot(Owner.character.currentRightDirection, Transform.Forward)))) / axis.Length();
        }

        float view = Maths.SignedAngle(Transform.Forward, Owner.character.currentForwardDirection, Transform.Up);
        return MathF.Round(view / 90f) switch
        {
            0f => axis.Y,
            1f => axis.Y - axis.X,
            -1f => axis.Y + axis.X,
            _ => -axis.Y,
        } / axis.Length();
    }

    /// <summary>A sphere that reaches into the ground from the start doesn't feel it; a ray does.</summary>
    private bool isOverGround(float radius) =>
        Physics.Look(Transform.Position, -Transform.Up, radius * 2f, Owner.probe.layerMaskToCheck)
        || Physics.LookWide(Transform.Position, radius, -Transform.Up, out _, radius, Owner.probe.layerMaskToCheck);
}
