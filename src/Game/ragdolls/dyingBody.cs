namespace Tarnwick.Game;

/// <summary>Death, and the time until the death menu.</summary>
public sealed class dyingBody : ComponentPart<ragdollActivator>
{
    private const float GroundReach = 2f;

    /// <summary>Seconds after which he counts as lying even if the body still falls, rolls or floats.</summary>
    private const float LongestFall = 2f;

    private Vector3? diesSoonOf;
    private double diedAt;
    private string side = "";

    /// <summary>Seconds that a dead player lies on the ground before the menu comes. 0 is never.</summary>
    public float timeToShowMenu = 2f;
    public bool useDeathSound = true;
    public AudioClip? deathSound;
    public string deathName = "Dead";

    /// <summary>Told by the health, right before <see cref="die"/>.</summary>
    public void deathDirection(Vector3 direction) => Owner.limbs.feelPush(direction);

    /// <summary>
    /// The character dies of a hit at this place. No code calls this: the message does that <see cref="dying.deadFuncion"/> names.
    /// </summary>
    [ActsOnce]
    public void die(Vector3 position)
    {
        if (!Owner.body.isCollected)
        {
            // Made this very moment, into a fire or a fight: without his limbs he would hang in the air for ever.
            diesSoonOf = position;
            return;
        }

        Owner.statesManager?.disableVehicleDrivenRemotely();
        Owner.playerControllerManager?.interrupt(claims.body);
        Owner.rise.breakOff();
        Owner.goDown(ragdollActivator.healthState.dead);
        diedAt = Time.Now;

        Owner.weaponsManager?.setDeadState(true);
        Owner.statesManager?.neutral.settle();
        Owner.limbs.beginFall(position);
        if (!Owner.body.ragdollAdded)
        {
            Owner.dieByAnimation();
        }

        bool standsOnGround = !Owner.body.ragdollAdded || isGroundBelow(Transform.Position);
        Owner.setLimbsState(false);
        if (!standsOnGround || (Owner.typeOfDeath == ragdollActivator.deathType.ragdoll && !Owner.isInFirstPerson))
        {
            Owner.model.enableOrDisableRagdoll(true);
        }
        else
        {
            Owner.setDeadState(true, Owner.cameraFollowsBody);
            Owner.mainAnimator?.SetBool(deathName, true);
        }

        if (Owner.usedByAI)
        {
            leaveSide();
        }
        else
        {
            Owner.waitAnew(timeToShowMenu);
        }

        if (useDeathSound)
        {
            Owner.mainAudioSource.OrNull()?.PlayOnce(deathSound);
        }

        Owner.fall.stopSedateStateCoroutine();
    }

    /// <summary>A loaded game finds somebody dead as he lay. What he dropped lies there, too.</summary>
    internal void lieAgain(savedValues kept)
    {
        Owner.goDown(ragdollActivator.healthState.dead);
        diedAt = Time.Now;
        Owner.weaponsManager?.setDeadState(true);
        Owner.setLimbsState(false);
        if (Owner.body.ragdollAdded)
        {
            Owner.model.enableOrDisableRagdoll(true);
            Owner.lying.read(kept);
        }
        else
        {
            Owner.setDeadState(true, followHips: false);
            Owner.mainAnimator?.SetBool(deathName, true);
        }

        if (Owner.usedByAI)
        {
            leaveSide();
        }
        else
        {
            Owner.waitAnew(MathF.Min(timeToShowMenu, Owner.lying.timeLeft(kept)));
        }
    }

    /// <summary>Now that he has limbs that can fall.</summary>
    internal void catchUp()
    {
        if (diesSoonOf is { } place)
        {
            diesSoonOf = null;
            die(place);
        }
    }

    /// <summary>Friends and foes know him again.</summary>
    internal void end()
    {
        Object.Tag = side.Length > 0 ? side : Object.Tag;
        side = "";
        Owner.healthManager?.resurrect();
    }

    /// <summary>Each frame while a player lies dead.</summary>
    internal void wait()
    {
        Vector3 hips = Owner.body.rootMotion.OrNull()?.Position ?? Transform.Position;
        Owner.noticeGround(isGroundBelow(hips) && Owner.fall.isSlow());
        if (!Owner.onGround && Time.Now < diedAt + LongestFall)
        {
            return;
        }

        if (!Owner.view.dropCamera && Owner.isInFirstPerson)
        {
            Owner.view.drop();
        }

        // Somebody else may slow the world meanwhile.
        if (Owner.waitFor(Time.RealDelta))
        {
            Owner.pauseManager?.death();
        }
    }

    private bool isGroundBelow(Vector3 place) =>
        Physics.UpOf(Object) is var up && Physics.Look(place + up, -up, GroundReach, Owner.layer);

    private void leaveSide() => (side, Object.Tag) = (Object.Tag, "Untagged");
}
