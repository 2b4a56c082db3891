namespace Tarnwick.Game;

/// <summary>Throws what is held: the longer the player holds the key, the harder. A short tap puts it down.</summary>
[ActsOnce]
public sealed class grabThrow : ComponentPart<grabObjects>
{
    public AudioClip? throwSound;

    /// <summary>Powers are in hand, too: then one can let what hangs before the view fall to where one looks.</summary>
    internal bool canUsePower => Owner.hold.canBeTurned
        && Owner.playerControllerManager?.powersManager is { powersModeActive: true, settings.shootEnabled: true };

    private heldThing? held => heldThing.Of(Owner.hold.objectHeld);

    public void inputHoldToLaunchObject()
    {
        if (Owner.place.grabbed && Owner.hearsPlayer)
        {
            addForceToLaunchObject();
        }
    }

    public void inputReleaseToLaunchObject()
    {
        if (Owner.place.grabbed && Owner.throws.isPressed && Owner.hearsPlayer)
        {
            launchObject();
        }
    }

    /// <summary>Whoever opens his bag in the middle of a swing lets go of the key there, and throws nothing with the next tap.</summary>
    internal void forgetInMenu()
    {
        if (Owner.throws.isPressed && !Owner.hearsPlayer)
        {
            Owner.throws.unload();
        }
    }

    public void addForceToLaunchObject()
    {
        bool isRealistic = Owner.currentGrabMode == grabObjects.grabMode.realistic;
        Owner.throws.press(grows: !isRealistic);
        if (isRealistic || Owner.throws.isThrow)
        {
            turnToGoal(atOnce: false);
        }
    }

    public void launchObject()
    {
        if (Owner.currentGrabMode == grabObjects.grabMode.realistic)
        {
            throwRealisticGrabbedObject();
        }
        else if (Owner.throws.isCharged)
        {
            launch(Owner.throws.chargedSpeed);
        }
        else if (held is { } thing)
        {
            Owner.throws.putDown(thing, Owner.eye, Owner.isFirstPerson);
        }
    }

    public void throwRealisticGrabbedObject() => launch(Owner.throws.realisticSpeed);

    /// <summary>The shot of a power at what is held: it falls to where the player looks, or is thrown by hand.</summary>
    public void checkGrabbedObjectAction()
    {
        if (Owner.currentGrabMode == grabObjects.grabMode.realistic)
        {
            throwRealisticGrabbedObject();
        }
        else if (held is { } thing)
        {
            Owner.throws.letFall(thing, Owner.eye, Owner.playerControllerManager);
        }
    }

    /// <summary>Nobody throws over his back, where only the view has turned.</summary>
    private void turnToGoal(bool atOnce)
    {
        if (Owner.playerControllerManager is { playerOnGround: true, usingAnimator: true } character && character.isPlayerMovingOn3dWorld())
        {
            character.facing.hurryTo(Owner.eye.Forward, atOnce);
        }
    }

    private void launch(float speed)
    {
        if (held is { } thing)
        {
            turnToGoal(atOnce: true);
            Owner.carry.swing();
            Owner.throws.launch(thing, Owner.eye, speed, Object);
            Owner.effects.flash(Owner.eye.Rotation);
            Owner.Get<AudioSource>()?.PlayOnce(throwSound);
        }
    }
}
