namespace Tarnwick.Game;

/// <summary>The way from the ground back to control.</summary>
public sealed class gettingUp : ComponentPart<ragdollActivator>
{
    /// <summary>Until then the animator has noticed that the body shall get up.</summary>
    private const float NoticeSeconds = 0.5f;

    /// <summary>Seconds from the start of the animation until the character obeys again.</summary>
    public float getUpDelay = 2f;
    public string getUpFromBellyName = "Get Up From Belly";
    public string getUpFromBackName = "Get Up From Back";

    /// <summary>The animation runs, and control hasn't returned yet.</summary>
    [NotLevelData] public bool enableBehaviour;
    [NotLevelData] public double lastTimeStateEnabled;

    /// <summary>The character gets up from where it lies; a dead one is revived.</summary>
    public void getUp()
    {
        revive();
        Owner.onGround = false;
        Owner.playerState = ragdollActivator.healthState.alive;
        if (Owner.mainCollider.IsAlive())
        {
            Owner.mainCollider.IsTrigger = false;
        }

        Owner.setLimbsState(true);
        if (Owner.currentState != ragdollActivator.ragdollState.animated
            || (Owner.typeOfDeath == ragdollActivator.deathType.ragdoll && !Owner.isInFirstPerson))
        {
            Owner.model.enableOrDisableRagdoll(false);

            // Who died in the air fell as a body, also in first person.
            if (Owner.view.dropCamera)
            {
                Owner.view.pickUp();
            }
        }
        else
        {
            Owner.mainAnimator.OrNull()?.SetBool(Owner.death.deathName, false);
            if (Owner.isInFirstPerson)
            {
                enableComponentsFromGettingUp(true);
            }
            else
            {
                Owner.mainAnimator.OrNull()?.SetBool(getUpFromBackName, true);
                begin();
            }
        }

        Owner.limbs.damageDirection = Vector3.Zero;
        resetLastTimeMoved();
        Owner.weaponsManager.OrNull()?.setDeadState(false);
    }

    /// <summary>Gives control back after a death by animation.</summary>
    public void enableComponentsFromGettingUp(bool isFirstPersonActive)
    {
        if (Owner.playerControllerManager.IsAlive())
        {
            Owner.playerControllerManager.Enabled = true;
        }

        if (isFirstPersonActive && Owner.view.dropCamera)
        {
            Owner.view.pickUp();
        }

        Owner.setDeadState(false, Owner.cameraFollowsBody);
        if (isFirstPersonActive)
        {
            Owner.renewMainCollider();
        }
    }

    /// <summary>Who held weapons when it fell draws them again, if they say so.</summary>
    public void checkDrawWeaponsWhenResurrect()
    {
        if (Owner.weaponsManager.OrNull()?.isDrawWeaponWhenResurrectActive() == false)
        {
            Owner.playerControllerManager.OrNull()?.hands.stayEmpty();
        }
    }

    /// <summary>Idle animations wait their time again.</summary>
    public void resetLastTimeMoved()
    {
        Owner.playerControllerManager.OrNull()?.setLastTimeMoved();
        Owner.cameraManager.OrNull()?.setLastTimeMoved();
        Owner.powersManager.OrNull()?.setLastTimeFired();
        Owner.weaponsManager.OrNull()?.setLastTimeFired();
    }

    internal void revive()
    {
        if (Owner.healthManager.IsAlive() && Owner.healthManager.isDead())
        {
            Owner.healthManager.resurrect();
        }
    }

    /// <summary>The animation starts now.</summary>
    internal void begin()
    {
        enableBehaviour = true;
        lastTimeStateEnabled = Time.Now;
    }

    /// <summary>It falls or dies again on the way: nobody gives control back to it.</summary>
    internal void breakOff()
    {
        enableBehaviour = false;
        forgetAnimation();
    }

    /// <summary>Each frame while the character is animated.</summary>
    internal void finish()
    {
        if (!enableBehaviour || Time.Now <= lastTimeStateEnabled + NoticeSeconds)
        {
            return;
        }

        forgetAnimation();
        if (Time.Now <= lastTimeStateEnabled + getUpDelay)
        {
            return;
        }

        enableBehaviour = false;
        if (Owner.typeOfDeath == ragdollActivator.deathType.animation && !Owner.model.previouslyRagdolled)
        {
            enableComponentsFromGettingUp(false);
            return;
        }

        Owner.gravityManager.OrNull()?.death(false);
        Owner.powersManager.OrNull()?.death(false);
        Owner.playerControllerManager.OrNull()?.setPlayerDeadState(false);
        Owner.eventOnExitRagdoll.Raise();
        if (Owner.playerControllerManager.OrNull()?.isCharacterControlOverrideActive() != true)
        {
            Owner.healthManager.OrNull()?.setSliderVisibleState(true);
        }

        checkDrawWeaponsWhenResurrect();

        Owner.model.previouslyRagdolled = false;
    }

    private void forgetAnimation()
    {
        Owner.mainAnimator.OrNull()?.SetBool(getUpFromBellyName, false);
        Owner.mainAnimator.OrNull()?.SetBool(getUpFromBackName, false);
    }
}
