/*
 * Plays a character's death and its return through Animator flags and the player's controller. die
 * switches the character off and may start the wait for the death menu; checkLastCheckpoint later
 * reloads the scene, or revives the character and lets getUp switch it on again. Both ways go
 * through setDeadState, which keeps controller and animator in step.
 */
namespace Tarnwick.Game;

/// <summary>Falls, death and getting up of a character.</summary>
[Outline("bodies that fall and get up")]
public sealed class ragdollActivator : Component
{
    [Partner] public playerController? playerControllerManager;
    [Partner] public menuPause? pauseManager;

    /// <summary>Seconds from death to the death menu.</summary>
    public float timeToShowMenu;

    /// <summary>The message of a death.</summary>
    public void die(Vector3 position)
    {
        setDeadState(true);
        // A time of 0 or less means that no menu is opened from here.
        if (pauseManager.IsAlive() && timeToShowMenu > 0f)
        {
            StartRoutine(showMenu(pauseManager));
        }
    }

    /// <summary>The player chose to go on: stands up at the last checkpoint, or where it lies.</summary>
    public void checkLastCheckpoint()
    {
        checkpointSystem? checkpoints = Scene.Find<checkpointSystem>();
        if (checkpoints?.thereIsLasCheckpoint() == true)
        {
            if (checkpoints.deathLoackCheckpointType == checkpointSystem.deathLoadCheckpoint.reloadScene)
            {
                playerControllerManager.OrNull()?.getPlayerManagersParentGameObject()?.Get<saveGameSystem>()?.reloadLastCheckpoint();
                // The reload replaces the scene, so there is nobody left to revive here.
                return;
            }

            if (checkpoints.deathLoackCheckpointType == checkpointSystem.deathLoadCheckpoint.respawn)
            {
                checkpoints.respawnPlayer(Object);
            }
        }

        // Reached after a respawn, with any other checkpoint type and without a checkpoint.
        Get<health>()?.resurrect();
        StartRoutine(getUp());
    }

    public void pushCharacter(Vector3 direction) { }

    public void sedateCharacter(float sedateDelay, bool sedateUntilReceiveDamage, float sedateDuration) { }

    public void stopSedateStateCoroutine() { }

    public void setImpactReceivedInfo(Vector3 impactVelocity, Collider impactCollider) { }

    private void setDeadState(bool state)
    {
        playerControllerManager.OrNull()?.changeScriptState(!state);
        playerControllerManager.OrNull()?.setPlayerDeadState(state);
        Get<Animator>()?.SetBool("Dead", state);
    }

    private IEnumerator<Wait> getUp()
    {
        // Set before "Dead" is cleared, so that the animator already knows how to leave the death
        // pose.
        Get<Animator>()?.SetBool("Get Up From Back", true);
        setDeadState(false);
        yield return Wait.Seconds(0.5f);
        // Left on, the flag would still be set at the next death.
        Get<Animator>()?.SetBool("Get Up From Back", false);
    }

    private IEnumerator<Wait> showMenu(menuPause menu)
    {
        yield return Wait.Seconds(timeToShowMenu);
        // The menu may have been destroyed during the wait, so it is checked again.
        menu.OrNull()?.death();
    }
}
