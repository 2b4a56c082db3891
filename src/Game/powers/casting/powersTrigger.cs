namespace Tarnwick.Game;

/// <summary>The fire button of powers. A press waits until the weapon is away and the arm is up, so that none is lost.</summary>
public sealed class powersTrigger : ComponentPart<otherPowers>
{
    /// <summary>Of the arm's way.</summary>
    private const float Up = 0.85f;

    private bool isHeld;
    private bool waits;
    private bool shootsByItself;

    /// <summary>The fire button is down.</summary>
    public bool shooting => isHeld;

    private bool isArmUp => Owner.aim.aimingInFirstPerson
        || (Owner.aim.aimingInThirdPerson && (Owner.IKSystemManager?.reach.isUp(Up) ?? true));

    public void inputHoldOrReleaseShootPower(bool holdingButton)
    {
        if (holdingButton)
        {
            isHeld = waits = Owner.mode.isComing;
            if (Owner.aim.isOnlyFiring)
            {
                Owner.aimedBody.helpAgain();
            }

            hold();
        }
        else if (isHeld)
        {
            isHeld = false;
            if (!waits)
            {
                letGo();
            }
        }
    }

    /// <summary>For each frame in which it is held.</summary>
    public void inputHoldShootPower() => hold();

    internal void advance()
    {
        if (!Owner.mode.isComing)
        {
            cancel();
        }

        if (!Owner.mode.isReady)
        {
            return;
        }

        if (waits && !Owner.aim.isAimingPower())
        {
            // Nothing lets him aim.
            waits = false;
            Owner.aim.fire(isHeld);
        }

        if (waits && isArmUp)
        {
            waits = false;
            Owner.shot.shootPower(true);
            if (!isHeld)
            {
                letGo();
            }
        }

        shootAtSight();
    }

    /// <summary>Somebody else has the hands now.</summary>
    internal void cancel()
    {
        if (isHeld || waits || shootsByItself)
        {
            isHeld = waits = shootsByItself = false;
            Owner.aim.fire(false);
        }

        Owner.shot.cancel();
    }

    private void letGo()
    {
        Owner.shot.shootPower(false);
        Owner.aim.fire(false);
    }

    private void hold()
    {
        if (!isHeld)
        {
            return;
        }

        Owner.aim.fire(true);
        if (!waits && isArmUp && Owner.choice.currentPower is { automatic: true, useBurst: false })
        {
            Owner.shot.shootPower(true);
        }
    }

    /// <summary>Some powers go off by themselves at what they are meant for.</summary>
    private void shootAtSight()
    {
        bool isOnTarget = Owner.choice.currentPower is { autoShootOnTag: true } power && isArmUp
            && Owner.sight.find(out RayHit hit, power.maxDistanceToRaycast, power.layerToAutoShoot)
            && weaponsMarking.isTarget(
                Object, hit.Object, power.autoShootTagList, power.shootAtLayerToo ? power.layerToAutoShoot : LayerMask.Nothing);
        if (isOnTarget || shootsByItself)
        {
            shootsByItself = isOnTarget;
            Owner.shot.shootPower(isOnTarget);
        }
    }
}
