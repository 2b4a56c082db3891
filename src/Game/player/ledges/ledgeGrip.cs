namespace Tarnwick.Game;

/// <summary>Holding on: takes the character over, brings it into the hanging pose, and gives it back.</summary>
[ActsOnce]
public sealed class ledgeGrip : ComponentPart<climbLedgeSystem>
{
    /// <summary>Seconds after a release before the hands catch again.</summary>
    private const float Rest = 0.6f;

    /// <summary>Metres a second, and metres.</summary>
    private const float Still = 0.05f;
    private const float Near = 0.04f;

    public string holdOnLedgeActionName = "Hold On Ledge";

    /// <summary>From the edge to the character's feet: right, up and ahead.</summary>
    public Vector3 holdOnLedgeOffset;
    public float adjustToHoldOnLedgePositionSpeed = 3f;
    public float adjustToHoldOnLedgeRotationSpeed = 10f;
    public bool keepWeaponsOnLedgeDetected;
    public bool drawWeaponsAfterClimbLedgeIfPreviouslyCarried;

    private Routine? adjustment;
    private double lastTimeLedgeChecked = double.NegativeInfinity;
    private bool isOnPlatform;
    private Transform? previousParent;

    /// <summary>From the edge to the marker, which moves on to where the feet will be, and turns with what holds them.</summary>
    private Vector3 fromEdge;
    private readonly List<RayHit> ahead = [];

    /// <summary>A ledge is held or being climbed.</summary>
    public bool climbingLedge { get; private set; }

    /// <summary>A wall is held that has no edge here.</summary>
    public bool grabbingSurface { get; private set; }

    internal bool isHolding => climbingLedge || grabbingSurface;

    internal bool isReady => Time.Now > lastTimeLedgeChecked + Rest;

    internal double lastTimeHoldOnEdge { get; private set; }

    /// <summary>Where the hands are, between them. It moves with what they hold.</summary>
    internal Vector3 edge => Owner.probe.holdLedgeZone!.Position - playerTargetRotation.Rotate(fromEdge);

    internal Quaternion playerTargetRotation => Owner.probe.holdLedgeZone!.Rotation;

    /// <summary>Metres a second at which he is taken along.</summary>
    internal Vector3 ride => isOnPlatform ? Ground.Of(Object).VelocityAt(Transform.Position) : Vector3.Zero;

    public void activateGrabLedge()
    {
        climbingLedge = true;
        take();
        hang();
    }

    /// <summary>An event may call it at any time.</summary>
    public void resumePlayer()
    {
        if (!isHolding)
        {
            return;
        }

        StopRoutine(adjustment);
        Owner.climb.stop();
        Owner.low.stop();
        Owner.sight.lower();
        leavePlatform();
        lastTimeLedgeChecked = Time.Now;
        climbingLedge = false;
        grabbingSurface = false;
        Owner.drop.forgetWalk();
        giveBack(Owner.character);
        if (!drawWeaponsAfterClimbLedgeIfPreviouslyCarried)
        {
            Owner.character.hands.stayEmpty();
        }

        Owner.raise(Owner.eventOnLedgeClimbed);
    }

    internal void holdWall()
    {
        grabbingSurface = true;
        take();
        Owner.probe.markWall();
        hang();
    }

    internal void holdLowWall(Quaternion towardWall)
    {
        climbingLedge = true;
        fromEdge = Vector3.Zero;
        Owner.probe.holdLedgeZone!.Rotation = towardWall;
        take();
        freeHands();
    }

    /// <summary>Whoever gets up a low wall has got up in a loaded game.</summary>
    internal void write(savedValues kept)
    {
        if (isHolding && !Owner.low.isActive)
        {
            kept.put("edge", edge);
            kept.put("turn", playerTargetRotation);
            kept.put("top", Owner.probe.climbLedgZone!.Position);
            kept.put("is wall", grabbingSurface);
        }
    }

    /// <summary>Whoever saved by himself hangs there again. Others have got up, see <see cref="climbLedgeSystem.standAbove"/>.</summary>
    internal void holdAgain(savedValues kept)
    {
        Vector3 hands = kept.vector("edge");
        Quaternion turn = kept.turn("turn");
        if (savedProgress.isSameMoment(Scene) && Owner.probe.findHold(hands, turn))
        {
            Owner.probe.holdLedgeZone!.Position = hands;
            Owner.probe.climbLedgZone!.Position = kept.vector("top");
            Transform.SetPose(hands + turn.Rotate(holdOnLedgeOffset), turn);
            (climbingLedge, grabbingSurface) = (!kept.isTrue("is wall"), kept.isTrue("is wall"));
            take();
            hang();
        }
    }

    /// <summary>In each frame: hands tell their body from what it hangs, which may set off only now.</summary>
    internal void tellGround()
    {
        if (isHolding && Owner.probe.hold.IsAlive())
        {
            if (!isOnPlatform)
            {
                rideAlong();
            }

            Owner.mainRigidbody!.StandOn(Owner.probe.hold);
        }
    }

    /// <summary>
    /// What he hangs from takes him against a wall, or sinks until his feet touch the ground. His body passes through both as long as he
    /// holds on.
    /// </summary>
    internal bool meetsObstacle()
    {
        Vector3 motion = ride;
        if (motion.LengthSquared() < Still * Still)
        {
            return false;
        }

        CapsuleCollider shape = Owner.character.shape;
        Vector3 up = Transform.Up;
        float girth = shape.Radius * 0.9f, reach = (motion.Length() * Time.Delta * 2f) + Near;
        for (float height = shape.Radius; height < shape.Height; height += (shape.Height - (shape.Radius * 2f)) * 0.49f)
        {
            Physics.LookWideAll(Transform.Position + (up * height), girth, motion, ahead, reach, Owner.probe.layerMaskToCheck);
            foreach (RayHit hit in ahead)
            {
                if (surfaceProbes.isFirm(hit.Collider) && !hit.Transform.IsAtOrBelow(Transform.Parent ?? Transform))
                {
                    return true;
                }
            }
        }

        return false;
    }

    internal void stopAdjusting() => StopRoutine(adjustment);

    private void take()
    {
        playerController player = Owner.character;
        Owner.drop.stopHangFromLedge();
        player.setPlayerVelocityToZero();
        player.occupy(
            Owner, claims.control | claims.hands | claims.devices | claims.body | claims.headBob
                | (keepWeaponsOnLedgeDetected ? claims.emptyHands : claims.none), interrupt: resumePlayer);
        player.actionActive = true;
        player.setGravityForcePuase(true);
        player.checkOnGroungPaused = true;
        player.setFootStepManagerState(true);
        Owner.playerCameraManager?.stopShakeCamera();

        // Out of his own eyes nobody sees it, but he may step out of them any time.
        Owner.animator?.SetBool("Action Active", true);
        Owner.animator?.CrossFade(holdOnLedgeActionName, 0.1f);
        rideAlong();
    }

    private void hang()
    {
        StopRoutine(adjustment);
        adjustment = StartRoutine(adjust());
        Owner.sight.raise();
        lastTimeHoldOnEdge = Time.Now;
        freeHands();
    }

    private void freeHands()
    {
        if (Owner.powersManager?.isAimingPower() ?? false)
        {
            Owner.powersManager?.deactivateAimMode();
        }

        Owner.voice?.PlayOnce(Owner.grabSound, 0.6f);
        Owner.raise(Owner.eventOnLedgeGrabbed);
    }

    private void giveBack(playerController player)
    {
        player.setLastTimeFalling();
        player.setApplyRootMotionAlwaysActiveState(false);
        player.actionActive = false;
        player.setGravityForcePuase(false);
        player.checkOnGroungPaused = false;
        player.setFootStepManagerState(false);
        Owner.animator?.SetInteger("Action ID", 0);
        Owner.animator?.SetBool("Action Active", false);
        Owner.headBobManager?.pauseHeadBodWithDelay(0.5f);
        player.release(Owner);
    }

    /// <summary>What he holds takes the character along when it moves.</summary>
    private void rideAlong()
    {
        SceneObject? hold = Owner.probe.hold.OrNull()?.Object;
        if ((hold?.Get<parentAssignedSystem>()?.getAssignedParent() ?? hold?.GetInParents<Rigidbody>()?.Object) is not { } platform)
        {
            return;
        }

        isOnPlatform = true;
        previousParent = Owner.character.playerSetAsChildOfParent ? Transform.Parent : null;
        Owner.character.setPlayerAndCameraParent(platform.Transform);
        Owner.probe.holdLedgeZone!.SetParent(platform.Transform, keepPose: true);
        Owner.probe.climbLedgZone!.SetParent(platform.Transform, keepPose: true);
    }

    private void leavePlatform()
    {
        if (isOnPlatform)
        {
            isOnPlatform = false;
            Owner.character.setPlayerAndCameraParent(previousParent.OrNull());
            Owner.probe.holdLedgeZone.OrNull()?.SetParent(null, keepPose: true);
            Owner.probe.climbLedgZone.OrNull()?.SetParent(null, keepPose: true);
        }
    }

    private IEnumerator<Wait> adjust()
    {
        Transform place = Owner.probe.holdLedgeZone!;
        Quaternion start = Transform.Rotation;
        Vector3 up = Transform.Up;
        place.Rotation = Rotation.Look(-Owner.probe.surfaceFoundNormal.OnPlane(up).Normalized(), up);
        fromEdge = holdOnLedgeOffset;
        place.Position += place.Rotation.Rotate(fromEdge);

        // The edge may move meanwhile.
        Vector3 way = Transform.Position - place.Position;
        float duration = adjustToHoldOnLedgePositionSpeed > 0f ? way.Length() / adjustToHoldOnLedgePositionSpeed : 0f;
        for (float elapsed = 0f, moved = 0f, turned = 0f; elapsed <= duration + 1f && (moved < 1f || turned < 1f); elapsed += Time.Delta)
        {
            moved = duration > 0f ? MathF.Min(1f, moved + (Time.Delta / duration)) : 1f;
            turned = MathF.Min(1f, turned + (Time.Delta * adjustToHoldOnLedgeRotationSpeed));
            Transform.SetPose(place.Position + (way * (1f - moved) * (1f - moved)), Rotation.Slerp(start, playerTargetRotation, turned));
            yield return Wait.NextFrame;
        }
    }
}
