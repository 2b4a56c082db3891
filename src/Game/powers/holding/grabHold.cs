/*
 * Runs one hold from taking to letting go and picks who moves the thing meanwhile: the guides, the
 * hands, or the place before the view. The input methods and take start it, follow keeps it going,
 * and dropObject ends it through forget, which resets the helpers that share the hold. The held
 * field decides whether a hold is on, so it is set before the helpers begin and cleared first when
 * they end.
 */
namespace Tarnwick.Game;

/// <summary>Holds a thing before the view, nearer or farther, and turns it.</summary>
[ActsOnce]
public sealed class grabHold : ComponentPart<grabObjects>
{
    private readonly liftedCharacter lifted = new();
    private heldThing? held;
    public AudioClip? takeSound;
    public bool objectCanBeRotated;

    /// <summary>Degrees for each unit of the look axis.</summary>
    public float rotateSpeed;

    [NotLevelData]
    public bool rotatingObject { get; private set; }

    /// <summary>
    /// Null as soon as the thing is destroyed, while isGrabbedObject stays true until forget has
    /// run.
    /// </summary>
    [NotLevelData]
    public SceneObject? objectHeld => held is not null && held.IsAlive() ? held.Object : null;

    public bool isGrabbedObject() => held is not null;

    public SceneObject? getGrabbedObject() => objectHeld;

    /// <summary>Takes what is found; with something in hand, puts that down.</summary>
    public void inputGrabObject()
    {
        if (!Owner.hearsPlayer)
        {
            return;
        }

        if (isGrabbedObject())
        {
            dropObject();
        }
        else if (Owner.grabObjectsEnabled && Owner.hasFreeHands)
        {
            grabObject();
        }
    }

    /// <summary>
    /// Asks neither for hearsPlayer nor for free hands; inputGrabObject does that before it comes
    /// here.
    /// </summary>
    public void grabObject()
    {
        if (Owner.finder.found is { } thing)
        {
            take(thing);
        }
    }

    public void grabCurrenObject(SceneObject objectToGrab)
    {
        // Things listed as in reach pass without the tag check. A part is exchanged for the whole
        // it belongs to before it is taken.
        if (Owner.finder.checkTypeObject(objectToGrab) || Owner.finder.objectInphysicalObjectToGrabFoundList(objectToGrab))
        {
            take(Owner.finder.wholeOf(objectToGrab));
        }
    }

    internal void take(SceneObject whole)
    {
        // The former hold must end first: forget resets helpers that both holds share, and later
        // it would wipe out what the new one has set up.
        dropObject();
        grabPhysicalObjectSystem? carried = Owner.carry.asCarried(whole);
        bool isGuided = grabGuides.guides(whole);
        whole = carried == null ? lifted.lift(whole) : whole;
        // A guided thing takes the guides' way even if hands could carry it, in the same order as
        // the branches below. The thing also gets forget, to call back when the hold ends.
        held = heldThing.take(whole, Owner, isGuided ? Owner.guided.way : carried == null ? Owner.way : Owner.carry.way, forget);
        if (held is null)
        {
            // Only the lift has been started by now, so it is all there is to undo.
            lifted.letGo();
            return;
        }

        Owner.Get<AudioSource>()?.PlayOnce(takeSound, 0.5f);
        Owner.place.begin(held, Owner.eye);
        Owner.finder.forget();
        Owner.throws.unload();
        // Weapons may stay out only for a thing that hovers or is guided. What the hands carry
        // claims emptyHands in any case, and climbing as well.
        bool sharesHands = carried == null && Owner.Get<playerWeaponsManager>() is { canGrabObjectsCarryingWeapons: true };
        Owner.playerControllerManager?.occupy(
            Owner, claims.hands | claims.load | (carried == null ? claims.none : claims.climbing)
                | (sharesHands ? claims.none : claims.emptyHands), interrupt: dropObject);
        if (isGuided)
        {
            Owner.guided.begin(whole);
        }
        else if (carried != null)
        {
            Owner.carry.begin(held, carried);
        }
        else
        {
            Owner.playerControllerManager?.load.hovering = held;
            Owner.effects.begin(whole);
        }
    }

    /// <summary>Puts it down where it is.</summary>
    public void dropObject()
    {
        if (held is { } thing)
        {
            // Has to come before forget, which clears the carrier's reference to the thing;
            // setDown still needs it to slow the thing and bend the knees.
            Owner.carry.setDown();
            thing.letGo();
            forget();
        }
    }

    /// <summary>Lets go if that object is the one held.</summary>
    public void checkIfDropObject(SceneObject objectToCheck)
    {
        if (objectToCheck == objectHeld)
        {
            dropObject();
        }
    }

    /// <summary>Whoever has it hanging before him lets go; what his hands carry they keep.</summary>
    public void checkIfDropObjectIfNotPhysical(bool disableAimState)
    {
        if (disableAimState)
        {
            Owner.finder.setAimingState(false);
        }

        // Guided things are let go as well, not only hovering ones.
        if (!Owner.carry.isCarryingPhysicalObject())
        {
            dropObject();
        }
    }

    /// <summary>The thing hangs before the view, and neither in the hands nor on a hinge.</summary>
    internal bool canBeTurned => isGrabbedObject() && !Owner.carry.isCarryingPhysicalObject() && !Owner.guided.isGuiding;

    /// <summary>As long as it lasts, looking around turns the thing instead of the view.</summary>
    public void inputSetRotateObjectState(bool rotationEnabled)
    {
        // Turning on needs a hovering thing, but turning off doesn't, since forget calls this when
        // held is already null. An unchanged state leaves the camera alone.
        if (objectCanBeRotated && rotatingObject != rotationEnabled && (canBeTurned || !rotationEnabled))
        {
            rotatingObject = rotationEnabled;
            Owner.playerCameraManager?.changeCameraRotationState(!rotationEnabled);
        }
    }

    /// <summary>Brings what is held at its fixed place before the middle of the view.</summary>
    public void inputResetFixedGrabedTransformPosition()
    {
        // With nothing alive in hand, or without zoom, the key is passed on to the tool.
        if (held is { } thing && thing.IsAlive() && Owner.place.canUseZoomWhileGrabbed)
        {
            Owner.place.centre(thing, Owner.eye, between);
        }
        else
        {
            Owner.tool.OrNull()?.inputResetFixedGrabedTransformPosition();
        }
    }

    internal void follow()
    {
        if (held is not { } thing || !thing.IsAlive())
        {
            return;
        }

        if (Owner.carry.isCarryingPhysicalObject())
        {
            // The carrier moves the thing in its own follow; here the place only learns that the
            // hands have it, after 0.2 seconds.
            if (Owner.carry.hasArrived)
            {
                Owner.place.arrive();
            }

            return;
        }

        if (Owner.guided.isGuiding)
        {
            Owner.guided.move();
            return;
        }

        // Turning comes before placing, and while it lasts the place must not turn the thing with
        // the view too. If the place gives up and returns false, the thing is dropped.
        turn(thing);
        if (!Owner.place.follow(thing, Owner.eye, between, turnsWithView: !rotatingObject))
        {
            dropObject();
        }
    }

    /// <summary>From behind, the character stands before the thing.</summary>
    private Transform? between => Owner.isFirstPerson ? null : Transform;

    private void turn(heldThing thing)
    {
        if (rotatingObject && Owner.playerInput is { } hands)
        {
            Transform eye = Owner.eye;
            Vector2 look = turningHand.lookRound(Scene, hands) * rotateSpeed;
            // Multiplied from the left, so it turns about the axes of the view however the thing
            // already lies. A look of 0.5 to the side at rotateSpeed 10 turns it by -5 degrees
            // about the eye's up axis.
            thing.turn = Rotation.AngleAxis(-look.X, eye.Up) * Rotation.AngleAxis(look.Y, eye.Right) * thing.turn;
        }
    }

    /// <summary>
    /// Ends each kind of hold without asking which was on: the ends of carry and guided return at
    /// once if theirs never began.
    /// </summary>
    private void forget()
    {
        held = null;
        Owner.place.end();
        lifted.letGo();
        Owner.carry.end();
        Owner.guided.end();
        Owner.effects.end();
        Owner.playerControllerManager?.load.hovering = null;
        inputSetRotateObjectState(false);
        Owner.throws.unload();
        Owner.playerControllerManager?.release(Owner);
    }
}
