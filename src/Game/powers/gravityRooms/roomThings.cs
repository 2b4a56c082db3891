/*
 * Keeps the list of loose bodies in the room and gives each the room's gravity. Things enter at
 * the start, by a look around in the first step, or through the room's trigger, and
 * setObjectInsideState then applies the room's flags; changeAll repeats that whenever they change.
 * Weightlessness and the usual gravity are held on the body in the room's name, while a direction
 * of the room's own needs an artificialObjectGravity. A grabbedObjectState on the thing names the
 * room in charge, so that a room left behind does not undo the work of the next.
 */
namespace Tarnwick.Game;

/// <summary>Loose things in a room with a gravity of its own.</summary>
public sealed class roomThings : ComponentPart<zeroGravityRoomSystem>
{
    /// <summary>
    /// When false, things are still listed and marked as inside, but fall as usual even while the
    /// room has no gravity.
    /// </summary>
    public bool objectsAffectedByGravity = true;

    /// <summary>How strongly things fall here, counted as for characters: negative is down.</summary>
    public bool changeGravityForceForObjects;
    public float newGravityForceForObjects;

    /// <summary>Tags of what the room leaves alone, with all below it.</summary>
    [NameOf<TagName>] public List<string> nonAffectedObjectsTagList = [];
    public List<SceneObject> objectsInsideList = [];

    /// <summary>All bodies below this object are inside from the start.</summary>
    public bool addObjectsInsideParent;
    public Transform? objectsInsideParent;

    public bool objectInsideRoom(SceneObject obj) => objectsInsideList.Contains(obj);

    [ActsOnce]
    public void addObjectsToRoom(Transform parent)
    {
        var bodies = new List<Rigidbody>();
        parent.Object.GetInChildren(bodies);
        foreach (Rigidbody body in bodies)
        {
            // What is kinematic, or has no collider beside its body, is passed over. The rest goes
            // through the room and not straight to add, because the room sorts characters from
            // things.
            if (!body.IsKinematic && body.Get<Collider>() != null)
            {
                Owner.checkObjectToAdd(body.Object);
            }
        }
    }

    /// <summary>Gives a thing the gravity of the room.</summary>
    [ActsOnce]
    public void setObjectInsideState(SceneObject? obj)
    {
        if (!obj.IsAlive() || obj.Get<Rigidbody>() is not { } body)
        {
            return;
        }

        grabbedObjectState marker = obj.GetOrAdd<grabbedObjectState>();
        marker.setInsideZeroGravityRoomState(true);
        marker.setCurrentZeroGravityRoom(Owner);
        artificialObjectGravity? own = obj.Get<artificialObjectGravity>();
        if (Owner.roomHasRegularGravity || Owner.roomHasZeroGravity || !objectsAffectedByGravity)
        {
            own?.removeGravity();
            bool floats = Owner.roomHasZeroGravity && objectsAffectedByGravity;
            // A floating thing is held at zero. One that is not to float is held at the usual
            // gravity only if its body has a gravity of its own; otherwise the room's hold is
            // simply given up.
            if (floats || body.OwnGravity != null)
            {
                body.HoldGravity(Owner, floats ? Vector3.Zero : Physics.Gravity);
            }
            else
            {
                body.ReleaseGravity(Owner);
            }

            return;
        }

        // A hold left from a weightless spell has to go before the thing can fall in the room's
        // direction. An artificialObjectGravity that is no longer active is not used again; a new
        // one is added.
        body.ReleaseGravity(Owner);
        own = own is { active: true } ? own : obj.Add<artificialObjectGravity>();
        own.setCurrentGravity(Owner.currentGravityDirection);
        if (changeGravityForceForObjects)
        {
            // The sign turns round, since the field counts down as negative: -5 is passed on as 5.
            own.setGravityForceValue(false, -newGravityForceForObjects);
        }
    }

    /// <summary>A thing left, or somebody took it into his hands.</summary>
    public void removeObjectFromRoom(SceneObject obj)
    {
        objectsInsideList.Remove(obj);
        Rigidbody? body = obj.Get<Rigidbody>();
        body?.ReleaseGravity(Owner);
        // If the marker names another room, that one has taken over, and its marks and gravity
        // stay untouched.
        if (obj.Get<grabbedObjectState>() is not { } marker || marker.getCurrentZeroGravityRoom() != Owner)
        {
            return;
        }

        marker.setInsideZeroGravityRoomState(false);
        marker.setCurrentZeroGravityRoom(null);
        artificialObjectGravity? own = obj.Get<artificialObjectGravity>();
        if (marker.grabbed)
        {
            own?.end();
        }
        else
        {
            own?.removeGravity();
        }

        // The room found already holds the thing, so its state is applied directly; add would see
        // it listed and do nothing.
        Owner.findOtherAround(obj)?.things.setObjectInsideState(obj);
    }

    /// <summary>Wherever they are.</summary>
    internal void letAllGo()
    {
        // A copy, because each removal shortens the list.
        foreach (SceneObject thing in objectsInsideList.ToArray())
        {
            if (thing.IsAlive())
            {
                removeObjectFromRoom(thing);
            }
        }
    }

    internal void begin()
    {
        if (addObjectsInsideParent && objectsInsideParent.IsAlive())
        {
            addObjectsToRoom(objectsInsideParent);
        }

        if (objectsInsideList.Exists(static thing => !thing.IsAlive()))
        {
            Scene.Log.Info("WARNING: some object in the object inside list has been removed or doesn't exists, "
                + $"make sure there are no empty elements in the Gravity Room {Object.Name}");
        }

        // Only what lies outside the outline is dropped, so the room must have measured it before
        // this runs.
        if (savedProgress.goesOn(Scene))
        {
            // Somebody carried it away before he saved.
            foreach (SceneObject thing in objectsInsideList.ToArray())
            {
                if (thing.IsAlive())
                {
                    remove(thing);
                }
            }
        }

        // Things that stood in the list beforehand never went through add; they get their gravity
        // here.
        changeAll();
    }

    /// <summary>The trigger notices what is here only after a step, in which it would fall as everywhere.</summary>
    internal void lookAround()
    {
        List<Rigidbody> bodies = [];
        Scene.FindAll(bodies);
        foreach (Rigidbody body in bodies)
        {
            // The position serves both as the point over the floor and for the height. Characters
            // are left to the trigger.
            if (!body.IsKinematic && Owner.outline.contains(body.Transform.Position, body.Transform.Position)
                && !Owner.characters.isCharacter(body.Object))
            {
                add(body.Object);
            }
        }
    }

    internal void add(SceneObject obj)
    {
        if (!objectInsideRoom(obj) && !isLeftAlone(obj))
        {
            objectsInsideList.Add(obj);
            setObjectInsideState(obj);
        }
    }

    internal void remove(SceneObject obj)
    {
        // The trigger may end before the room does, so a thing still within the outline stays
        // listed, and the room tries again each step.
        if (objectInsideRoom(obj) && !Owner.outline.contains(obj.Transform.Position, obj.Transform.Position))
        {
            removeObjectFromRoom(obj);
        }
    }

    internal void changeAll()
    {
        objectsInsideList.RemoveAll(static thing => !thing.IsAlive());
        objectsInsideList.ForEach(setObjectInsideState);
    }

    internal void weigh(bool setOriginal, float newValue)
    {
        if (!changeGravityForceForObjects)
        {
            return;
        }

        foreach (SceneObject thing in objectsInsideList)
        {
            // Things without an artificialObjectGravity, such as floating ones, are passed over.
            // The sign turns round as in setObjectInsideState.
            thing.OrNull()?.Get<artificialObjectGravity>()?.setGravityForceValue(setOriginal, -newValue);
        }
    }

    private bool isLeftAlone(SceneObject obj)
    {
        // Begins with the thing itself and climbs to the topmost parent; one listed tag on the way
        // is enough.
        for (Transform? place = obj.Transform; place != null; place = place.Parent)
        {
            if (nonAffectedObjectsTagList.Contains(place.Object.Tag))
            {
                return true;
            }
        }

        return false;
    }
}
