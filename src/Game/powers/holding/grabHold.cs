namespace Tarnwick.Game;

/// <summary>Holds a thing before the view, nearer or farther, and turns it.</summary>
public sealed class grabHold : ComponentPart<grabObjects>
{
    /// <summary>Seconds until a thing that comes near counts as held.</summary>
    private const float ArrivalSeconds = 0.5f;

    private heldThing? held;
    private float timer;
    private float zoom;

    /// <summary>As seen from the eye.</summary>
    private Vector3 fixedPlace;

    /// <summary>Metres from the camera; half of the thing's width comes on top.</summary>
    public float holdDistance = 3f;

    /// <summary>What is held back so far from the camera is lost.</summary>
    public float maxDistanceHeld = 4f;

    /// <summary>It stays where it was taken, as seen from the eye, instead of coming to the middle of the view.</summary>
    public bool grabInFixedPosition;
    public float closestHoldDistanceInFixedPosition;
    public bool rotateToCameraInFixedPosition;

    /// <summary>It turns with the view.</summary>
    public bool rotateToCameraInFreePosition;
    public bool objectCanBeRotated;

    /// <summary>Degrees for each unit of the look axis.</summary>
    public float rotateSpeed;
    public bool canUseZoomWhileGrabbed;

    /// <summary>Metres a second.</summary>
    public float zoomSpeed;
    public float maxZoomDistance;
    public float minZoomDistance;
    public bool enableTransparency = true;
    public Shader? pickableShader;
    public float alphaTransparency = 0.5f;

    /// <summary>The thing has arrived: it can be thrown, and lost.</summary>
    [NotLevelData]
    public bool grabbed { get; private set; }

    [NotLevelData]
    public bool rotatingObject { get; private set; }

    [NotLevelData]
    public SceneObject? objectHeld => held is not null && held.IsAlive() ? held.Object : null;

    public bool isGrabbedObject() => held is not null;

    public SceneObject? getGrabbedObject() => objectHeld;

    /// <summary>Takes what is found; with something in hand, puts that down.</summary>
    public void inputGrabObject()
    {
        if (isGrabbedObject())
        {
            dropObject();
        }
        else if (Owner.grabObjectsEnabled && Owner.hasFreeHands)
        {
            grabObject();
        }
    }

    public void grabObject()
    {
        if (Owner.finder.found is { } thing)
        {
            take(thing);
        }
    }

    public void grabCurrenObject(SceneObject objectToGrab)
    {
        if (Owner.finder.checkTypeObject(objectToGrab) || Owner.finder.objectInphysicalObjectToGrabFoundList(objectToGrab))
        {
            take(Owner.finder.wholeOf(objectToGrab));
        }
    }

    private void take(SceneObject whole)
    {
        dropObject();
        grabPhysicalObjectSystem? carried = Owner.carry.asCarried(whole);
        bool isGuided = grabGuides.guides(whole);
        held = heldThing.take(whole, Owner, isGuided ? Owner.guided.way : carried == null ? Owner.way : Owner.carry.way, forget);
        if (held is null)
        {
            return;
        }

        fixedPlace = Owner.eye.ToLocalPoint(held.middle);

        (timer, zoom) = (0f, 0f);
        Owner.finder.forget();
        Owner.throws.unload();
        bool sharesHands = carried == null && Owner.Get<playerWeaponsManager>() is { canGrabObjectsCarryingWeapons: true };
        Owner.playerControllerManager.OrNull()?.occupy(
            Owner, claims.hands | claims.load | (carried == null ? claims.none : claims.climbing) | (sharesHands ? claims.none : claims.emptyHands), interrupt: dropObject);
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
            Owner.effects.begin(whole);
            if (enableTransparency && pickableShader != null)
            {
                held.Object.GetInChildren<outlineObjectSystem>()?.setTransparencyState(true, pickableShader, alphaTransparency);
            }
        }
    }

    /// <summary>Puts it down where it is.</summary>
    public void dropObject()
    {
        if (held is { } thing)
        {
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

    public void checkIfDropObjectIfNotPhysical(bool disableAimState)
    {
        if (disableAimState)
        {
            Owner.finder.setAimingState(false);
        }

        dropObject();
    }

    /// <summary>As long as it lasts, looking around turns the thing instead of the view.</summary>
    public void inputSetRotateObjectState(bool rotationEnabled)
    {
        if (objectCanBeRotated && rotatingObject != rotationEnabled && (isGrabbedObject() || !rotationEnabled))
        {
            rotatingObject = rotationEnabled;
            Owner.playerCameraManager.OrNull()?.changeCameraRotationState(!rotationEnabled);
        }
    }

    public void inputZoomObject(bool zoomIn)
    {
        if (isGrabbedObject() && canUseZoomWhileGrabbed)
        {
            changeGrabbedZoom(zoomIn ? 1 : -1);
        }
    }

    /// <param name="zoomType">Above 0, the thing moves away.</param>
    public void changeGrabbedZoom(int zoomType) =>
        zoom = grabInFixedPosition
            ? MathF.Min(zoom + (MathF.Sign(zoomType) * zoomSpeed * Time.Delta), maxZoomDistance)
            : Math.Clamp(holdDistance + zoom + (MathF.Sign(zoomType) * zoomSpeed * Time.Delta), minZoomDistance, maxZoomDistance) - holdDistance;

    /// <summary>Brings what is held at its fixed place before the middle of the view.</summary>
    public void inputResetFixedGrabedTransformPosition()
    {
        if (held is { } thing && thing.IsAlive() && canUseZoomWhileGrabbed)
        {
            float usual = holdDistance + thing.width;
            float distance = Owner.isFirstPerson ? usual : thing.distanceBefore(Transform, Owner.eye, usual);
            (fixedPlace, zoom) = (new Vector3(0f, 0f, distance), 0f);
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
            grabbed |= Owner.carry.hasArrived;
            return;
        }

        if (Owner.guided.isGuiding)
        {
            Owner.guided.move();
            return;
        }

        Transform eye = Owner.eye;
        float usual = holdDistance + thing.width;
        if (grabInFixedPosition)
        {
            Vector3 ahead = fixedPlace with { Z = MathF.Max(fixedPlace.Z + zoom, closestHoldDistanceInFixedPosition) };
            thing.place = eye.ToWorldPoint(ahead);
            turn(thing, eye);
            keep(thing, eye, ahead.Length(), usual);
            return;
        }

        float distance = Owner.isFirstPerson ? usual + zoom : thing.distanceBefore(Transform, eye, usual + zoom);
        thing.place = eye.Position + (eye.Forward * distance);
        turn(thing, eye);
        keep(thing, eye, distance, usual);
    }

    private void turn(heldThing thing, Transform eye)
    {
        if (rotatingObject && Owner.playerInput.OrNull() is { } hands)
        {
            Vector2 look = hands.getPlayerMovementAxis("mouse") * rotateSpeed;
            thing.turn = Rotation.AngleAxis(-look.X, eye.Up) * Rotation.AngleAxis(look.Y, eye.Right) * thing.turn;
        }
        else if (grabInFixedPosition ? rotateToCameraInFixedPosition : rotateToCameraInFreePosition)
        {
            thing.turn = eye.Rotation;
        }
    }

    /// <summary>What hangs behind a pillar is lost, once it was there.</summary>
    private void keep(heldThing thing, Transform eye, float distance, float usual)
    {
        // Things larger than usual, and views from farther away, have the same play.
        float farthest = MathF.Max(maxDistanceHeld, distance + MathF.Max(0.5f, maxDistanceHeld - usual));
        bool isNear = Vector3.Distance(thing.middle, eye.Position) <= farthest;
        timer += Time.Delta;
        if (!grabbed && isNear && timer > ArrivalSeconds)
        {
            grabbed = true;
        }
        else if (grabbed && !isNear)
        {
            dropObject();
        }
    }

    private void forget()
    {
        if (held is { } thing && thing.IsAlive() && enableTransparency)
        {
            thing.Object.GetInChildren<outlineObjectSystem>()?.setTransparencyState(false, null, 1f);
        }

        held = null;
        grabbed = false;
        Owner.carry.end();
        Owner.guided.end();
        Owner.effects.end();
        inputSetRotateObjectState(false);
        Owner.throws.unload();
        Owner.playerControllerManager.OrNull()?.release(Owner);
    }
}
