/*
 * Brings a character back to rest by running up to eight separate steps, each chosen by a flag and
 * run in a fixed order. checkPlayerStates without arguments asks for all of them, settle() for all
 * but weapons and grabbing. The steps reach the other managers through Owner and tolerate missing
 * ones, and several look first whether their state is active at all.
 */
namespace Tarnwick.Game;

/// <summary>Ends whatever the character is doing, so that something else can take it over.</summary>
[ActsOnce]
public sealed class neutralState : ComponentPart<playerStatesManager>
{
    public void checkPlayerStates() => checkPlayerStates(true, true, true, true, true, true, true, true);

    /// <summary>For an activity that takes the character, and by that empties its hands. Whoever stands on a wall stays there.</summary>
    internal void settle() => checkPlayerStates(false, true, false, true, true, true, true, true);

    /// <summary>
    /// The flags are passed by position, so their order must match the callers. In settle() the
    /// first and third are false: weapons and grabbed things are skipped, the other six steps run.
    /// </summary>
    public void checkPlayerStates(
        bool disableWeaponsValue, bool disableAimModeValue, bool disableGrabModeValue, bool disableScannerModeValue,
        bool resetAnimatorStateValue, bool disableGrvityPowerValue, bool disablePowersValue, bool disablePlayerModesValue)
    {
        end(disableWeaponsValue, disableWeapons);
        end(disableAimModeValue, disableAimMode);
        end(disableGrabModeValue, disableGrabMode);
        end(disableScannerModeValue, disableScannerMode);
        end(resetAnimatorStateValue, resetAnimatorState);
        end(disableGrvityPowerValue, disableGravityPower);
        end(disablePowersValue, disablePowers);
        // The mode may survive this, since disablePlayerModes does nothing while
        // canSetRegularModeActive is false. Owner.controls is read even if the flag is false, so
        // it must exist.
        end(disablePlayerModesValue, Owner.controls.disablePlayerModes);
    }

    public void disableWeapons() => Owner.weaponsManager?.checkIfDisableCurrentWeapon();

    public void disableAimMode()
    {
        if (Owner.powersManager.IsAlive() && Owner.powersManager.aimingInThirdPerson)
        {
            Owner.powersManager.deactivateAimMode();
        }
    }

    /// <summary>
    /// Asks by claim, so this class need not know what is carrying the load.
    /// </summary>
    public void disableGrabMode() => Owner.playerManager?.interrupt(claims.load);

    public void disableScannerMode()
    {
        if (Owner.scannerManager.IsAlive() && Owner.scannerManager.scannerModeIsActivated)
        {
            Owner.scannerManager.disableScanner();
        }
    }

    public void resetAnimatorState()
    {
        if (!Owner.playerManager.IsAlive())
        {
            return;
        }

        // crouch() serves here to stand up, so it is called only for someone who is crouching.
        if (Owner.playerManager.crouching)
        {
            Owner.playerManager.crouch();
        }

        if (Owner.playerManager.animator.IsAlive())
        {
            Animator animator = Owner.playerManager.animator;
            // Takes the value left by the call above instead of a fixed false, so that animation
            // and controller agree.
            animator.SetBool("Crouch", Owner.playerManager.crouching);
            animator.SetFloat("Jump", 0f);
            animator.SetFloat("JumpLeg", 0f);
            animator.SetFloat("Turn", 0f);
            animator.SetFloat("Forward", 0f);
            animator.SetBool("OnGround", true);
        }
    }

    /// <summary>Whoever flies by it falls. Other ground under the feet needs no power.</summary>
    public void disableGravityPower()
    {
        if (Owner.gravityManager is { powerActivated: true } gravity)
        {
            gravity.stopGravityPower();
        }
    }

    public void disablePowers()
    {
        Owner.playerManager?.stopRun();
        // activateShield() serves here to end the shield, hence the check that it is up.
        if (Owner.powersManager is { activatedShield: true })
        {
            Owner.powersManager.activateShield();
        }
    }

    private static void end(bool isAsked, Action state)
    {
        if (isAsked)
        {
            state();
        }
    }
}
