namespace Tarnwick.Game;

/// <summary>Holds a thing before the view, nearer or farther, and turns it.</summary>
public sealed class grabHold : ComponentPart<grabObjects>
{
    /// <summary>Seconds until a thing that comes near counts as held.</summary>
    private const float ArrivalSeconds = 0.5f;

    /// <summary>Between the character's back to the camera and the thing before it.</summary>
    private const float RoomBeforeBody = 1.3f;

    private readonly holdWay way = new();
    private heldThing? held;
    private float timer;
    private float zoom;

    /// <summary>Metres from the camera; half of the thing's width comes on top.</summary>
    public float holdDistance = 3f;

    /// <summary>What is held back so far from the camera is lost.</summary>
    public float maxDistanceHeld = 4f;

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

    /// <summary>Metres a second for each metre that the thing is behind.</summary>
    public float holdSpeed { get => way.speed; set => way.speed = value; }

    /// <summary>Newtons: what is heavier than this is only dragged.</summary>
    public float holdStrength { get => way.strength; set => way.strength = value; }

    public string grabbedObjectTag { get => way.tag; set => way.tag = value; }

    public string grabbedObjectLayer { get => way.layer; set => way.layer = value; }

    public bool grabbedObjectCanBeBroken { get => way.canBreak; set => way.canBreak = value; }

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
            grabCurrenObject(thing);
        }
    }

    public void grabCurrenObject(SceneObject objectToGrab)
    {
        if (!Owner.finder.checkTypeObject(objectToGrab) && !Owner.finder.objectInphysicalObjectToGrabFoundList(objectToGrab))
        {
            return;
        }

        dropObject();
        held = heldThing.take(Owner.finder.wholeOf(objectToGrab), Owner, way, forget);
        if (held is null)
        {
            return;
        }

        (timer, zoom) = (0f, 0f);
        Owner.finder.forget();
        Owner.throwing.unload();
        Owner.playerControllerManager.OrNull()?.occupy(Owner, claims.hands, interrupt: dropObject);
        if (enableTransparency && pickableShader != null)
        {
            held.Object.GetInChildren<outlineObjectSystem>()?.setTransparencyState(true, pickableShader, alphaTransparency);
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
        zoom = Math.Clamp(holdDistance + zoom + (MathF.Sign(zoomType) * zoomSpeed * Time.Delta), minZoomDistance, maxZoomDistance) - holdDistance;

    internal void follow()
    {
        if (held is not { } thing || !thing.IsAlive())
        {
            return;
        }

        Transform eye = Owner.eye;
        float width = thing.width;
        float usual = holdDistance + width;
        float distance = usual + zoom;
        if (!Owner.isFirstPerson)
        {
            float toBody = Vector3.Dot(Transform.Position - eye.Position, eye.Forward);
            distance = MathF.Max(distance, toBody + RoomBeforeBody + (width * 0.5f));
        }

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
        else if (rotateToCameraInFreePosition)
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
        inputSetRotateObjectState(false);
        Owner.throwing.unload();
        Owner.playerControllerManager.OrNull()?.release(Owner);
    }
}
