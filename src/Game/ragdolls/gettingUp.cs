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
        Owner.live();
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
            Owner.mainAnimator?.SetBool(Owner.death.deathName, false);
            if (Owner.isInFirstPerson)
            {
                enableComponentsFromGettingUp(true);
            }
            else
            {
                Owner.mainAnimator?.SetBool(getUpFromBackName, true);
                begin();
            }
        }

        Owner.limbs.forgetPush();
        resetLastTimeMoved();
        Owner.weaponsManager?.setDeadState(false);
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

        Owner.tellUp();
    }

    /// <summary>Who held weapons when it fell draws them again, if they say so.</summary>
    [ActsOnce]
    public void checkDrawWeaponsWhenResurrect()
    {
        if (Owner.weaponsManager?.drawWeaponWhenResurrect == false)
        {
            Owner.playerControllerManager?.hands.stayEmpty();
        }
    }

    /// <summary>Idle animations wait their time again.</summary>
    public void resetLastTimeMoved()
    {
        Owner.playerControllerManager?.setLastTimeMoved();
        Owner.cameraManager?.setLastTimeMoved();
        Owner.powersManager?.setLastTimeFired();
        Owner.weaponsManager?.setLastTimeFired();
    }

    internal void revive()
    {
        if (Owner.fall.sedateActive)
        {
            // Somebody else has put him on his feet, as after a fall out of the world.
            Owner.fall.stopSedateStateCoroutine();
        }

        if (Owner.healthManager.IsAlive() && Owner.healthManager.dead)
        {
            Owner.death.end();
        }
    }

    /// <summary>The animation starts now.</summary>
    internal void begin()
    {
        enableBehaviour = true;
        lastTimeStateEnabled = Time.Now;
    }

    /// <summary>The body falls or dies again on the way: nobody gives control back to it.</summary>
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

        Owner.gravityManager?.death(false);
        Owner.powersManager?.death(false);
        Owner.playerControllerManager?.setPlayerDeadState(false);
        Owner.tellUp();
        checkDrawWeaponsWhenResurrect();

        Owner.model.forgetFall();
    }

    private void forgetAnimation()
    {
        Owner.mainAnimator?.SetBool(getUpFromBellyName, false);
        Owner.mainAnimator?.SetBool(getUpFromBackName, false);
    }
}
