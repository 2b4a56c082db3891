namespace Tarnwick.Game;

/// <summary>Making oneself small.</summary>
public sealed class characterPosture : characterPart
{
    public float capsuleHeightOnCrouch = 1f;

    /// <summary>Weapons and powers are used crouched, too, when one sees him from outside. Others stand up for them.</summary>
    public bool fightsCrouched;

    /// <summary>Crouch by itself in front of something low: the first ray passes over it, the second one hits.</summary>
    public bool useAutoCrouch;
    public Transform? autoCrouchRayPosition;

    /// <summary>As seen from the character.</summary>
    public Vector3 secondRaycastOffset;
    public float raycastDistanceToAutoCrouch;
    public LayerMask layerToCrouch;

    /// <summary>The part of his width that has to be free over him. A wall at his shoulder doesn't keep him down.</summary>
    private const float FreeWidth = 0.85f;

    private float originalHeight;
    private float originalRadius;

    public bool crouching { get; private set; }

    private bool canChange => !Owner.floating.gravityPowerActive && Owner.footing.playerOnGround;

    /// <summary>Seen from outside, most have no weapon in hand while they crouch.</summary>
    internal bool needsEmptyHands => crouching && !canFightCrouched;

    /// <summary>Crouched he would have his head under water.</summary>
    internal bool isInDeepWater => Owner.wading.depthNow > capsuleHeightOnCrouch;

    private bool canFightCrouched => fightsCrouched || Owner.perspective.firstPersonActive;

    public bool isCrouching() => crouching;

    public void inputCrouch()
    {
        if (Owner.canAnswerInput() || Owner.flight.isOnlyWearingJetpack)
        {
            hideOrStand();
        }
    }

    /// <summary>A player who holds a weapon wants to hide, not to be refused: it is put away until he stands.</summary>
    internal void hideOrStand()
    {
        if (!crouching && isInDeepWater)
        {
            return;
        }

        if (!Owner.activity.isFree(claims.armed) && !checkWeaponsState() && canChange)
        {
            Owner.hands.rest();
            take(true);
        }
        else
        {
            crouch();
        }
    }

    /// <summary>Crouches, or stands up again where there is room.</summary>
    [ActsOnce]
    public void crouch()
    {
        if (!checkWeaponsState() || !canChange)
        {
            return;
        }

        take(!crouching || !playerCanGetUpFromCrouch());
    }

    /// <summary>Stands up where there is room. Whoever stands already may go on.</summary>
    internal bool standUp()
    {
        if (crouching && playerCanGetUpFromCrouch())
        {
            take(false);
        }

        return !crouching;
    }

    /// <summary>
    /// Only feet on the ground carry somebody who makes himself small. Whatever else moves him, be it a rope, wings or a room without
    /// weight, has him as tall as he is, as soon as there is room.
    /// </summary>
    internal void riseOffFeet()
    {
        if (crouching && (!Owner.activity.isFree(claims.body) || Owner.flight.isFlying || Owner.floating.isAdrift
            || Owner.floating.gravityPowerActive))
        {
            standUp();
        }
    }

    /// <summary>To handle a weapon or a power. False without room to get up for it.</summary>
    internal bool risesToFight()
    {
        if (needsEmptyHands)
        {
            crouch();
        }

        return !needsEmptyHands;
    }

    /// <summary>Whatever is in the hands or below the feet.</summary>
    internal void crouchAtOnce() => take(true);

    private void take(bool state)
    {
        crouching = state;

        // Whoever sits down or takes a cable in the same moment is told nothing more.
        Owner.animator?.SetBool("Crouch", crouching);
        Owner.playerCameraManager?.crouch(crouching);
        Owner.healthManager?.changePlaceToShootPosition(crouching);
        scaleCapsule(crouching);
        Owner.control.setLastTimeMoved();
    }

    /// <summary>With a weapon in hand, third person lets most characters only stand up.</summary>
    public bool checkWeaponsState()
    {
        bool isArmed = (Owner.powersManager?.isAimingPower() ?? false) || !Owner.activity.isFree(claims.armed)
            || (Owner.IKSystemManager?.usingWeapons ?? false);
        return crouching || !isArmed || canFightCrouched;
    }

    public bool playerCanGetUpFromCrouch() => !feelAbove(out _);

    /// <summary>What lies or hangs there loosely, such as a crate in his own arms, is no roof.</summary>
    internal bool isUnderRoof() => feelAbove(out RayHit hit) && hit.Body is null or { IsKinematic: true };

    private bool feelAbove(out RayHit hit)
    {
        // From his middle: whoever floats up has his head at the ceiling already, and what one touches at the start isn't met.
        float radius = originalRadius * FreeWidth, start = MathF.Max(radius, capsuleHeightOnCrouch * 0.5f);
        Vector3 up = Transform.Up;
        return Physics.FeelWide(
            shape, Transform.Position + (up * start), radius, up, out hit, originalHeight - radius - start, Owner.footing.layer);
    }

    public void scaleCapsule(bool state)
    {
        float height = state ? capsuleHeightOnCrouch : originalHeight;
        shape.Height = height;
        shape.Centre = new Vector3(0f, height * 0.5f, 0f);
    }

    public float getCharacterHeight() => originalHeight;

    internal void rememberStart()
    {
        originalHeight = shape.Height;
        originalRadius = shape.Radius;
        scaleCapsule(false);
    }

    /// <summary>Whoever wades in crouched stands up before his head goes under.</summary>
    internal void riseFromWater()
    {
        if (crouching && isInDeepWater)
        {
            standUp();
        }
    }

    internal void checkAutoCrouch()
    {
        if (!useAutoCrouch || crouching || !autoCrouchRayPosition.IsAlive())
        {
            return;
        }

        Vector3 origin = autoCrouchRayPosition.Position, forward = Transform.Forward;
        if (!Physics.Look(origin, forward, raycastDistanceToAutoCrouch, layerToCrouch)
            && Physics.Look(origin + Transform.ToWorldDirection(secondRaycastOffset), forward, raycastDistanceToAutoCrouch, layerToCrouch))
        {
            hideOrStand();
        }
    }
}
