/*
 * Finds a loose thing in the distance, holds it before the view and throws it or puts it down.
 * While the gun is drawn, usable and empty, OnFrame lets the finder look; grabObject takes what
 * was found, and from then on OnFrame moves it with place.follow until that fails. Holding has two
 * stages: `held` is set as soon as the thing is taken, but the launch key acts only once
 * place.grabbed is true. What grabCurrenObject sets up on the bearer, the finder and the slider is
 * undone by forget, so the two must be changed together.
 */
namespace Tarnwick.Game;

/// <summary>
/// A weapon that pulls a thing out of the distance, holds it before the view and shoots it away. It holds what people hold, by the same
/// rules, only from farther away and with more strength.
/// </summary>
public sealed partial class gravityGun : Component
{
    [Part] internal readonly holdWay way = new() { holdStrength = 4000f };
    [Part] internal readonly holdPlace place = new() { play = 2f };
    [Part] internal readonly throwWay throws = new();
    [Part] internal readonly gravityGunFinder finder = new();

    private const string WhileDrawn = "the gun wakes when it is drawn";

    private heldThing? held;
    private readonly liftedCharacter lifted = new();

    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public grabObjects? grabManager { get => field.OrNull(); set; }

    /// <summary>Left out, it is the player's camera.</summary>
    public Transform? mainCameraTransform;

    public grabMode currentGrabMode;

    /// <summary>Left out, it is the one at which the player sees all his throws.</summary>
    public Slider? powerSlider;

    /// <summary>Turns about its own z as long as the gun holds something, by so many degrees a second.</summary>
    public Transform? rotor;
    public float rotorRotationSpeed = 20f;
    public AudioClip? takeSound;
    public AudioClip? throwSound;

    public bool useEventOnObjectGrabbedDropped;
    [SwitchedBy(nameof(useEventOnObjectGrabbedDropped))] public SceneEvent eventOnObjectGrabbed = new();
    [Ends(nameof(eventOnObjectGrabbed))]
    [SwitchedBy(nameof(useEventOnObjectGrabbedDropped))] public SceneEvent eventOnObjectDropped = new();
    public SceneEvent secondaryFunctionEventPressDown = new();
    public SceneEvent secondaryFunctionEventPress = new();
    public SceneEvent secondaryFunctionEventPressUp = new();
    public bool canUseWeapon = true;

    public enum grabMode
    {
        powers = 0,
        realistic = 1,
    }

    [BeginsAnew(WhileDrawn), NotLevelData]
    public bool weaponActive { get; private set; }

    /// <summary>
    /// Null also when the thing was destroyed while `held` still refers to it; isGrabbedObject
    /// stays true then, until forget clears the field.
    /// </summary>
    [NotLevelData]
    public SceneObject? objectHeld => held is not null && held.IsAlive() ? held.Object : null;

    /// <summary>
    /// The transform set by hand wins, then the camera's aiming eye; a gun without either aims
    /// along itself.
    /// </summary>
    internal Transform eye => mainCameraTransform.OrNull() ?? playerCameraManager?.aiming.eye ?? Transform;

    /// <summary>From behind, the bearer stands before the thing.</summary>
    private Transform? between => playerCameraManager?.firstPersonActive ?? true ? null : holder;

    internal Transform holder => playerControllerManager?.Transform ?? Transform;

    public bool isCarryingObject() => place.grabbed;

    public bool isGrabbedObject() => held is not null;

    public SceneObject? getGrabbedObject() => objectHeld;

    /// <summary>The gun is drawn, or put away.</summary>
    [BeginsAnew(WhileDrawn)]
    public void setWeaponActiveState(bool state)
    {
        // Drawing and putting away both start from empty hands. A repeated call with the same
        // state changes nothing, so it doesn't drop what is held.
        if (weaponActive != state)
        {
            weaponActive = state;
            dropObject();
            finder.forget();
        }
    }

    public void setCanUseWeaponState(bool state)
    {
        canUseWeapon = state;
        if (!state)
        {
            dropObject();
            finder.forget();
        }
    }

    public void inputGrabObject()
    {
        if (!weaponActive || !canUseWeapon || isGrabbedObject() || playerControllerManager?.usingDevice == true)
        {
            return;
        }

        // grabObject returns nothing, so whether it worked is read from isGrabbedObject
        // afterwards. The refusal is shown only for a real attempt, not for the cases turned away
        // above.
        grabObject();
        deviceMessage? messages = playerControllerManager?.Get<usingDevicesSystem>()?.messages;
        if (isGrabbedObject())
        {
            messages?.endRefusal();
        }
        else
        {
            messages?.refuse("Nothing loose there");
        }
    }

    [ActsOnce]
    public void grabObject()
    {
        if (finder.currentObjectToGrabFound.OrNull() is { } thing)
        {
            grabCurrenObject(thing);
        }
    }

    [ActsOnce]
    public void grabCurrenObject(SceneObject objectToGrab)
    {
        if (!grabFinder.canBeTaken(objectToGrab, finder.ableToGrabTags))
        {
            return;
        }

        // The old thing must go before wholeOf runs: forget calls lifted.letGo, which would
        // otherwise undo the lift just made for the new one.
        dropObject();
        Component owner = playerControllerManager ?? (Component)this;
        // forget is handed over as a callback as well as being called by dropObject, so it must
        // bear running when nothing is held any more.
        held = heldThing.take(wholeOf(objectToGrab), owner, way, forget);
        if (held is null)
        {
            // wholeOf may already have lifted a character, although the take came to nothing.
            lifted.letGo();
            return;
        }

        holder.Get<AudioSource>()?.PlayOnce(takeSound);
        place.begin(held, eye);
        grabManager?.tool = this;
        throws.unload();
        finder.handOver();
        // The claims are made in the name of this gun, and forget releases them by the same name.
        // Whatever interrupts them makes the gun drop its load.
        playerControllerManager?.occupy(this, claims.climbing | claims.load, interrupt: dropObject);
        playerControllerManager?.load.hovering = held;
    }

    [ActsOnce]
    public void dropObject()
    {
        if (held is { } thing)
        {
            thing.letGo();
            forget();
        }
    }

    /// <summary>Lets go if that object is the one held.</summary>
    [ActsOnce]
    public void checkIfDropObject(SceneObject objectToCheck)
    {
        if (objectToCheck == objectHeld)
        {
            dropObject();
        }
    }

    /// <summary>Brings what is held at its fixed place before the middle of the view.</summary>
    public void inputResetFixedGrabedTransformPosition()
    {
        if (held is { } thing && thing.IsAlive())
        {
            place.centre(thing, eye, between);
        }
    }

    public void inputHoldToLaunchObject()
    {
        if (place.grabbed)
        {
            // The press is recorded in both modes, because the release asks for isPressed; only in
            // powers mode does the charge grow.
            throws.press(grows: currentGrabMode == grabMode.powers);
            showCharge();
        }
    }

    public void inputReleaseToLaunchObject()
    {
        if (place.grabbed && throws.isPressed)
        {
            launchObject();
            raise(eventOnObjectDropped);
        }
        else if (isGrabbedObject() && !place.grabbed)
        {
            // A release that comes while the thing is held but place.grabbed is still false throws
            // nothing and tells of the grab instead.
            raise(eventOnObjectGrabbed);
        }
    }

    /// <summary>Below the least charge it only drops the thing.</summary>
    [ActsOnce]
    public void launchObject()
    {
        // In realistic mode this puts the thing down whatever the charge; the throw of that mode
        // is throwRealisticGrabbedObject.
        if (currentGrabMode == grabMode.powers && throws.isCharged)
        {
            launch(throws.chargedSpeed);
        }
        else if (held is { } thing)
        {
            // No transform in between means first person, which is also assumed when there is no
            // camera manager.
            throws.putDown(thing, eye, between == null);
        }
    }

    [ActsOnce]
    public void throwRealisticGrabbedObject() => launch(throws.realisticSpeed);

    /// <summary>The thing falls to where the player looks.</summary>
    public void setNewGravityToGrabbedObject()
    {
        if (held is { } thing)
        {
            throws.letFall(thing, eye, playerControllerManager);
        }
    }

    [ActsOnce]
    public void activateSecondaryFunctionPressDown() => secondaryFunctionEventPressDown.Raise();

    [ActsOnce]
    public void activateSecondaryFunctionPress() => secondaryFunctionEventPress.Raise();

    [ActsOnce]
    public void activateSecondaryFunctionPressUp() => secondaryFunctionEventPressUp.Raise();

    /// <summary>
    /// Scaled by frame time: at 20 degrees a second, a frame of 0.02 seconds turns it by 0.4
    /// degrees.
    /// </summary>
    public void rotateRotor(float speed) => rotor.OrNull()?.Turn(Vector3.UnitZ, speed * Time.Delta);

    protected override void OnFrame()
    {
        if (held is { } thing && thing.IsAlive())
        {
            rotateRotor(rotorRotationSpeed);
            // A menu opened during a swing can swallow the release. Without unloading, the charge
            // would stay and go off with a later one. Without a controller the comparison with
            // false fails, and the charge is kept.
            if (throws.isPressed && playerControllerManager?.isFree(claims.playerMenu) == false)
            {
                throws.unload();
                showCharge();
            }

            if (!place.follow(thing, eye, between))
            {
                dropObject();
            }
        }
        else if (weaponActive && canUseWeapon)
        {
            finder.look();
        }
    }

    /// <summary>
    /// Dropping here also gives back the bearer's claims, which would otherwise outlast the gun.
    /// </summary>
    protected override void OnDisable()
    {
        dropObject();
        finder.forget();
    }

    /// <summary>A part stands for its vehicle, or for whatever it belongs to.</summary>
    private SceneObject wholeOf(SceneObject part) =>
        applyDamage.getVehicle(part) ?? part.Get<grabObjectParent>()?.getObjectToGrab() ?? lifted.lift(part);

    private void launch(float speed)
    {
        if (held is { } thing && thing.IsAlive())
        {
            // `held` isn't cleared here; that is left to the forget callback given to
            // heldThing.take.
            throws.launch(thing, eye, speed, holder.Object);
            holder.Get<AudioSource>()?.PlayOnce(throwSound);
        }
    }

    private void forget()
    {
        held = null;
        grabManager?.tool = null;
        place.end();
        throws.unload();
        // Must follow unload, so that the slider shows the emptied charge.
        showCharge();
        lifted.letGo();
        finder.closeClaws();
        playerControllerManager?.load.hovering = null;
        playerControllerManager?.release(this);
    }

    private void showCharge()
    {
        Slider? slider = powerSlider.OrNull() ?? grabManager?.powerSlider.OrNull();
        // Shown by the same test that launchObject uses, so in powers mode a visible slider means
        // that letting go throws instead of putting down.
        slider?.Object.SetActive(throws.isCharged);
        slider?.Value = throws.charge;
    }

    private void raise(SceneEvent what)
    {
        if (useEventOnObjectGrabbedDropped)
        {
            what.Raise();
        }
    }
}
