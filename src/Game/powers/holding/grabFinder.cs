namespace Tarnwick.Game;

/// <summary>
/// What the character could take now: what it looks at, or the nearest of the things in reach that are carried in the hands.
/// </summary>
public sealed class grabFinder : ComponentPart<grabObjects>
{
    private const float ChestHeight = 1.2f;

    /// <summary>Metres that somebody reaches with a step.</summary>
    private const float ArmReach = 1.6f;

    /// <summary>Degrees to the side.</summary>
    private const float WidestAngle = 35f;

    private readonly List<Collider> around = [];

    /// <summary>How far it looks, in metres before the character.</summary>
    public float maxDistanceGrab = 10f;
    public LayerMask layer;
    [NameOf<TagName>] public List<string> ableToGrabTags = [];

    /// <summary>The finder looks for things all the time; else only while it aims.</summary>
    public bool findsWithoutAiming;
    public bool useObjectToGrabFoundShader;
    public Shader? objectToGrabFoundShader;
    public float shaderOutlineWidth;
    public Colour shaderOutlineColor;

    /// <summary>Of several things in reach, the one nearest to the middle of the picture.</summary>
    public bool getClosestDeviceToCameraCenter;
    public bool useMaxDistanceToCameraCenter;

    /// <summary>In units of the canvas.</summary>
    public float maxDistanceToCameraCenter;

    private readonly List<SceneObject> physicalObjectToGrabFoundList = [];
    private outlineObjectSystem? currentOutlineObjectSystem;

    [NotLevelData]
    public bool aiming { get; private set; }

    /// <summary>The look rests on something that can be taken.</summary>
    [NotLevelData]
    public bool objectFocus => currentObjectToGrabFound.IsAlive();

    [NotLevelData]
    [BeginsAnew("what was last in reach")] public SceneObject? currentObjectToGrabFound { get; private set; }

    [NotLevelData]
    public SceneObject? currentPhysicalObjectToGrabFound { get; private set; }

    /// <summary>What the grab key would take.</summary>
    internal SceneObject? found => currentPhysicalObjectToGrabFound.OrNull() ?? currentObjectToGrabFound.OrNull();

    public bool isCurrentObjectToGrabFound(SceneObject objectToCheck) =>
        objectToCheck == currentObjectToGrabFound || objectToCheck == currentPhysicalObjectToGrabFound;

    public bool physicalObjectToGrabFound() => currentPhysicalObjectToGrabFound.IsAlive();

    public bool objectInphysicalObjectToGrabFoundList(SceneObject objectToCheck) => physicalObjectToGrabFoundList.Contains(objectToCheck);

    public void addCurrentPhysicalObjectToGrabFound(SceneObject objectToGrab)
    {
        if (!physicalObjectToGrabFoundList.Contains(objectToGrab))
        {
            physicalObjectToGrabFoundList.Add(objectToGrab);
        }
    }

    public void removeCurrentPhysicalObjectToGrabFound(SceneObject objectToGrab) => physicalObjectToGrabFoundList.Remove(objectToGrab);

    public void setAimingState(bool state) => aiming = state;

    /// <summary>Whether the character may take this.</summary>
    public bool checkTypeObject(SceneObject objectToCheck) => canBeTaken(objectToCheck, ableToGrabTags);

    internal static bool canBeTaken(SceneObject objectToCheck, List<string> tags) =>
        !isTaken(objectToCheck) && (tags.Contains(objectToCheck.Tag)
        || objectToCheck.Get<vehicleDamageReceiver>() != null || objectToCheck.Get<vehicleHUDManager>() != null
        || objectToCheck.Get<grabObjectParent>() != null
        || (objectToCheck.Get<characterDamageReceiver>() != null
            && applyDamage.getCharacterOrVehicle(objectToCheck) is { } character && tags.Contains(character.Tag)));

    /// <summary>By a socket, or by a friend who works at the table that it belongs to.</summary>
    private static bool isTaken(SceneObject thing) =>
        heldThing.isLockedIn(thing) || thing.GetInParents<puzzleSystem>() is { usingPuzzle: true };

    /// <summary>What was hit, or the body that it is a part of.</summary>
    internal static SceneObject? takableAt(Collider part, List<string> tags) =>
        canBeTaken(part.Object, tags) ? part.Object : part.Body is { } body && canBeTaken(body.Object, tags) ? body.Object : null;

    internal void look()
    {
        SceneObject? before = found;
        bool mayLook = Owner.grabObjectsEnabled && !Owner.hold.isGrabbedObject() && Owner.hasFreeHands;
        currentPhysicalObjectToGrabFound = mayLook ? findNearest() : null;
        currentObjectToGrabFound = mayLook && (aiming || findsWithoutAiming) && currentPhysicalObjectToGrabFound == null
            ? findAhead() : null;
        if (found != before || (found == null && currentOutlineObjectSystem is not null))
        {
            outline(found);
        }
    }

    internal void forget()
    {
        currentObjectToGrabFound = currentPhysicalObjectToGrabFound = null;
        outline(null);
    }

    /// <summary>The thing as a whole: a part stands for what it belongs to.</summary>
    internal SceneObject wholeOf(SceneObject part) =>
        applyDamage.getVehicle(part) ?? part.Get<grabObjectParent>()?.getObjectToGrab() ?? bodyOf(part) ?? part;

    /// <summary>Whoever lies there is carried by the hips, whatever limb one looks at.</summary>
    private SceneObject? bodyOf(SceneObject limb) => limb.Get<characterDamageReceiver>() != null
        && applyDamage.getCharacterOrVehicle(limb)?.Get<ragdollActivator>()?.rootMotion.OrNull()?.Object is { } hips
        && Owner.carry.asCarried(hips) != null
        ? hips : null;

    private SceneObject? findAhead()
    {
        Transform eye = Owner.eye;

        // From behind the character, what lies between the camera and its back is out of reach.
        float behind = Owner.isFirstPerson ? 0f : MathF.Max(0f, Vector3.Dot(Transform.Position - eye.Position, eye.Forward));
        return Physics.Look(eye.Position + (eye.Forward * behind), eye.Forward, out RayHit hit, maxDistanceGrab, layer)
            && thingAt(hit.Collider) is { } thing
            ? thing : findsWithoutAiming ? findBeforeFeet(eye) : null;
    }

    /// <summary>
    /// What lies before the character can be taken without looking at the ground: the thing nearest to the line of sight.
    /// </summary>
    private SceneObject? findBeforeFeet(Transform eye)
    {
        Vector3 up = Physics.UpOf(Object), chest = Transform.Position + (up * ChestHeight);
        Vector3 ahead = eye.Forward.OnPlane(up).Normalized();
        around.Clear();
        Physics.OverlapSphere(Transform.Position + (ahead * ArmReach) + (up * 0.5f), ArmReach, around, layer);
        SceneObject? best = null;
        float least = WidestAngle;
        foreach (Collider part in around)
        {
            if (part.IsTrigger || thingAt(part) is not { } thing)
            {
                continue;
            }

            Vector3 middle = part.Bounds.Centre;
            float angle = Maths.Angle((middle - Transform.Position).OnPlane(up), ahead);
            if (angle < least && (!Physics.LookBetween(chest, middle, out RayHit hit, layer) || hit.Collider == part))
            {
                (best, least) = (thing, angle);
            }
        }

        return best;
    }

    /// <summary>The thing that this belongs to, if it can be taken.</summary>
    private SceneObject? thingAt(Collider part)
    {
        SceneObject? thing = takableAt(part, ableToGrabTags) is { } one ? wholeOf(one) : null;

        // Only who is said to be so strong lifts a car: beside it the use key counts.
        return thing != null && (thing.Get<Rigidbody>() != null || grabGuides.guides(thing))
            && (thing.Get<vehicleHUDManager>() == null || ableToGrabTags.Contains(thing.Tag)) ? thing : null;
    }

    private SceneObject? findNearest()
    {
        SceneObject? best = null;
        float least = float.PositiveInfinity;
        for (int i = physicalObjectToGrabFoundList.Count - 1; i >= 0; i--)
        {
            SceneObject thing = physicalObjectToGrabFoundList[i];
            if (!thing.IsAlive())
            {
                physicalObjectToGrabFoundList.RemoveAt(i);
                continue;
            }

            float distance = measure(thing);
            if (distance < least && thing.IsActive && heldThing.Of(thing) == null && !isTaken(thing))
            {
                (best, least) = (thing, distance);
            }
        }

        return best;
    }

    /// <summary>How far it is from being chosen; endless if it can't be.</summary>
    private float measure(SceneObject thing)
    {
        if (!getClosestDeviceToCameraCenter || Owner.playerCameraManager is not { } rig || !rig.isCameraTypeFree()
            || rig.mainCamera is not { } camera || Owner.playerInput?.pauseManager is not { } menus)
        {
            return Vector3.Distance(thing.Transform.Position, Transform.Position);
        }

        var point = overlayPoint.Of(thing.Transform.Position, camera, menus.getMainCanvasSizeDelta());
        float pixels = point.Offset.Length();
        return point.IsOnScreen && (!useMaxDistanceToCameraCenter || pixels < maxDistanceToCameraCenter) ? pixels : float.PositiveInfinity;
    }

    private void outline(SceneObject? thing)
    {
        if (!useObjectToGrabFoundShader)
        {
            return;
        }

        outlineObjectSystem? next = thing.OrNull()?.GetInChildren<outlineObjectSystem>();
        if (currentOutlineObjectSystem != next)
        {
            currentOutlineObjectSystem.OrNull()?.endOutline(this);
        }

        next?.outline(this, Owner.playerControllerManager, objectToGrabFoundShader, shaderOutlineWidth, shaderOutlineColor);
        currentOutlineObjectSystem = next;
    }
}
