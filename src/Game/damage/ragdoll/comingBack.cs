namespace Tarnwick.Game;

/// <summary>How the player goes on after death.</summary>
public sealed class comingBack : ComponentPart<ragdollActivator>
{
    private const float RestBeforeGettingUp = 0.3f;

    /// <summary>For the death menu: back to the last checkpoint, or up from where the body lies, as the level has it.</summary>
    public void checkLastCheckpoint() => setcheckToGetUpState();

    public void setcheckToGetUpState()
    {
        checkpointSystem? checkpoints = Scene.Find<checkpointSystem>();
        if (Owner.usedByAI || checkpoints == null || !checkpoints.thereIsLasCheckpoint())
        {
            if (!goBackToStart(checkpoints))
            {
                standUpHere();
            }

            return;
        }

        switch (checkpoints.deathLoackCheckpointType)
        {
            case checkpointSystem.deathLoadCheckpoint.reloadScene:
                Owner.playerControllerManager.OrNull()?.getPlayerManagersParentGameObject()?.Get<saveGameSystem>()?.reloadLastCheckpoint();
                break;
            case checkpointSystem.deathLoadCheckpoint.respawn:
                quickGetUp();
                checkpoints.respawnPlayer(Object);
                break;
            case checkpointSystem.deathLoadCheckpoint.none:
                Owner.rise.getUp();
                break;
        }
    }

    /// <summary>Stands at once, for a respawn elsewhere.</summary>
    public void quickGetUp()
    {
        Owner.rise.revive();
        Owner.model.takeBones();
        Owner.limbs.setKinematic(true);
        Owner.blend.setPlayerToRegularState();
        Owner.currentState = ragdollActivator.ragdollState.animated;
        Owner.playerState = ragdollActivator.healthState.alive;
        Owner.onGround = false;
        Owner.rise.breakOff();
        Owner.model.previouslyRagdolled = false;
        Owner.setLimbsState(true);
        if (Owner.playerControllerManager.IsAlive())
        {
            Owner.playerControllerManager.Enabled = true;
        }

        Owner.setDeadState(false, Owner.cameraFollowsBody);
        Owner.view.reset();
        if (Owner.mainAnimator.IsAlive())
        {
            Owner.mainAnimator.Enabled = true;
            Owner.mainAnimator.SetBool(Owner.death.deathName, false);
        }

        Owner.limbs.damageDirection = Vector3.Zero;
        Owner.rise.resetLastTimeMoved();
        Owner.weaponsManager.OrNull()?.setDeadState(false);
        Owner.rise.checkDrawWeaponsWhenResurrect();
    }

    /// <summary>
    /// The body fell out of the world. Who lives stands again, and wants to be put somewhere: true. Who is dead stops falling, and a player
    /// sees the menu at once.
    /// </summary>
    public bool returnFromAbyss()
    {
        if (Owner.playerState != ragdollActivator.healthState.dead)
        {
            quickGetUp();
            return true;
        }

        Owner.limbs.setKinematic(true);
        if (!Owner.usedByAI && Owner.deadMenuTimer > 0f)
        {
            Owner.deadMenuTimer = 0f;
            Owner.pauseManager.OrNull()?.death();
        }

        return false;
    }

    /// <summary>Where the dead come back at checkpoints, whoever reached none must not get up among his killers.</summary>
    private bool goBackToStart(checkpointSystem? checkpoints)
    {
        if (Owner.usedByAI || checkpoints is not { deathLoackCheckpointType: checkpointSystem.deathLoadCheckpoint.respawn }
            || Scene.Find<wayBack>() is not { } way || !Owner.mainRigidbody.IsAlive())
        {
            return false;
        }

        quickGetUp();
        way.bringBack(Owner.mainRigidbody);
        return true;
    }

    private void standUpHere()
    {
        Owner.deadMenuTimer = RestBeforeGettingUp;
        Owner.playerState = ragdollActivator.healthState.fallen;
        Owner.healthManager.OrNull()?.resurrect();
    }
}
