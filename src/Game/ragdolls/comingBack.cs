namespace Tarnwick.Game;

/// <summary>How the player goes on after death.</summary>
[ActsOnce]
public sealed class comingBack : ComponentPart<ragdollActivator>
{
    private const float RestBeforeGettingUp = 0.3f;

    /// <summary>For the death menu: back to the last checkpoint, or up from where the body lies, as the level has it.</summary>
    public void checkLastCheckpoint() => setcheckToGetUpState();

    public void setcheckToGetUpState()
    {
        checkpointSystem? checkpoints = Owner.usedByAI ? null : Scene.Find<checkpointSystem>();
        if (checkpoints?.thereIsLasCheckpoint() != true)
        {
            if (checkpoints is { deathLoackCheckpointType: checkpointSystem.deathLoadCheckpoint.respawn }
                && Scene.Find<wayBack>() is { } way)
            {
                // Up from where he lies, he would stand among his killers.
                standElsewhere();
                way.bringBack(Owner.mainRigidbody!);
            }
            else
            {
                standUpHere();
            }

            return;
        }

        switch (checkpoints.deathLoackCheckpointType)
        {
            case checkpointSystem.deathLoadCheckpoint.reloadScene:
                reload();
                break;
            case checkpointSystem.deathLoadCheckpoint.respawn:
                standElsewhere();
                checkpoints.respawnPlayer(Object);
                break;
            case checkpointSystem.deathLoadCheckpoint.none:
                Owner.rise.getUp();
                break;
        }
    }

    /// <summary>His picture goes dark, and shows the other place as it clears.</summary>
    private void standElsewhere()
    {
        quickGetUp();
        fightWatch.Of(Scene).endFightOf(Object);
        Owner.pauseManager?.shade.close();
    }

    /// <summary>Stands at once, for a respawn elsewhere.</summary>
    public void quickGetUp()
    {
        Owner.rise.revive();
        Owner.model.takeBones();
        Owner.limbs.setKinematic(true);
        Owner.blend.setPlayerToRegularState();
        Owner.leaveToAnimation();
        Owner.live();
        Owner.rise.breakOff();
        Owner.model.forgetFall();
        Owner.setLimbsState(true);
        if (Owner.playerControllerManager.IsAlive())
        {
            Owner.playerControllerManager.Enabled = true;
        }

        Owner.setDeadState(false, Owner.cameraFollowsBody);
        Owner.view.reset();

        // Ahead, not up to whoever stood over him.
        Owner.cameraManager?.setLookAngleValue(Vector2.Zero);
        if (Owner.mainAnimator.IsAlive())
        {
            Owner.mainAnimator.Enabled = true;
            Owner.mainAnimator.SetBool(Owner.death.deathName, false);
        }

        Owner.limbs.forgetPush();
        Owner.rise.resetLastTimeMoved();
        Owner.weaponsManager?.setDeadState(false);
        Owner.rise.checkDrawWeaponsWhenResurrect();
        Owner.tellUp();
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
        if (!Owner.usedByAI && Owner.waitFor(Owner.deadMenuTimer))
        {
            Owner.pauseManager?.death();
        }

        return false;
    }

    /// <summary>Where a level can't save yet, he gets up, and its maker reads why.</summary>
    private void reload()
    {
        saveGameSystem? saves = Owner.playerControllerManager?.getPlayerManagersParentGameObject()?.Get<saveGameSystem>();
        string? missing = Scene.ActiveLevelIndex < 0 ? $"the `levels` of {Scene.Project.FileName} don't list this one"
            : saves is not { hasFiles: true, slots.checkpointNumber: >= 0 } ? "the menu of saved games has no place for checkpoints" : null;
        if (missing == null)
        {
            saves!.reloadLastCheckpoint();
        }
        else
        {
            Scene.Log.Error($"{Object.Path}: nobody can go back to the last checkpoint, since {missing}");
            standUpHere();
        }
    }

    private void standUpHere()
    {
        Owner.riseAfter(RestBeforeGettingUp);
        Owner.death.end();
    }
}
