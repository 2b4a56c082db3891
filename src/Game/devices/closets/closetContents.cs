/*
 * Keeps track of which objects lie behind each door of the closet that owns it, and shows, hides,
 * saves and restores them. The closet calls show when a door starts to open and hideIfShut when it
 * has closed; both go through setShown, which first runs letGo so that things in somebody's hands
 * drop out of the door's list. The lists themselves are the objectsInDoor of the owner's doors,
 * while liftedOut and putIn remember how they differ from the level. write stores those
 * differences, and tellAgain replays them in an order that matters.
 */
namespace Tarnwick.Game;

/// <summary>What is in a closet.</summary>
public sealed class closetContents : ComponentPart<closetSystem>
{
    /// <summary>What somebody had in his hands is no longer the closet's, which would hide it wherever it lies.</summary>
    private readonly List<SceneObject> liftedOut = [];

    /// <summary>What the level didn't put there, with the places at which a loaded level has it.</summary>
    private readonly Dictionary<SceneObject, string> putIn = [];

    /// <summary>
    /// Both stay set until replaced, so the matching set method has to come before
    /// addObjectToCloset or removeObjectFromCloset.
    /// </summary>
    private SceneObject? objectToAddToCloset;
    private SceneObject? objectToRemoveFromCloset;

    /// <summary>The button whose object <see cref="addObjectToCloset"/> puts in.</summary>
    public void setObjectToAddToCloset(SceneObject newObject) => objectToAddToCloset = newObject;

    /// <summary>The button whose object <see cref="removeObjectFromCloset"/> takes out.</summary>
    public void setObjectToRemoveFromCloset(SceneObject newObject) => objectToRemoveFromCloset = newObject;

    public void addObjectToCloset(Transform door)
    {
        // An object may lie behind one door only, and the door must count as opened. That flag
        // changes when a move finishes, so a closed door still swinging open takes nothing yet.
        if (carriedBy(objectToAddToCloset) is not { } item || Owner.closetDoorList.Exists(other => other.objectsInDoor.Contains(item))
            || Owner.closetDoorList.Find(other => other.doorTransform == door && other.opened) is not { } home)
        {
            return;
        }

        layIn(home, item);
    }

    public void removeObjectFromCloset(Transform door)
    {
        if (carriedBy(objectToRemoveFromCloset) is { } item)
        {
            // Only the entry in the list goes. The object keeps its parent and its place in putIn,
            // which write consults just for things that a door still lists.
            Owner.closetDoorList.Find(other => other.doorTransform == door && other.objectsInDoor.Contains(item))
                ?.objectsInDoor.Remove(item);
        }
    }

    /// <summary>To the farthest thing that is there to take.</summary>
    internal float measureWay(Vector3 from)
    {
        // Stays 0 when nothing is active or everything is in somebody's hands. Things at 0.8 and
        // 1.3 metres give 1.3.
        float farthest = 0f;
        foreach (closetDoorInfo door in Owner.closetDoorList)
        {
            foreach (SceneObject item in door.objectsInDoor)
            {
                if (item.IsAlive() && item.IsActive && item.Get<heldThing>() == null)
                {
                    farthest = MathF.Max(farthest, Vector3.Distance(from, item.Transform.Position));
                }
            }
        }

        return farthest;
    }

    internal void show(closetDoorInfo door)
    {
        setShown(door, true);
        if (!door.onlyOneDoor)
        {
            foreach (closetDoorInfo other in Owner.closetDoorList)
            {
                // Doors before the same things each have a list of their own, so opening one has
                // to show the lists of the others too.
                if (other != door && other.doorTransform is { } transform && door.othersDoors.Contains(transform))
                {
                    setShown(other, true);
                }
            }
        }
    }

    /// <summary>Once the last door is closed.</summary>
    internal void hideIfShut(closetDoorInfo door)
    {
        if (door.onlyOneDoor)
        {
            // With two doors that name each other, closing the first while the second is open
            // hides nothing; closing the second then hides the lists of both.
            setShown(door, false);
        }
        else if (Owner.closetDoorList.TrueForAll(other => other == door || other.closed || !isBeside(door, other)))
        {
            foreach (closetDoorInfo other in Owner.closetDoorList)
            {
                if (other == door || isBeside(door, other))
                {
                    setShown(other, false);
                }
            }
        }
    }

    /// <summary>
    /// Looks only at what door names, not at what other names, so doors that share their things
    /// must name each other.
    /// </summary>
    private static bool isBeside(closetDoorInfo door, closetDoorInfo other) =>
        other.doorTransform is { } transform && door.othersDoors.Contains(transform);

    private static SceneObject? carriedBy(SceneObject? button) => button.OrNull()?.Get<simpleActionButton>()?.objectToActive.OrNull();

    internal void write(savedValues kept)
    {
        // Sorts out what is in somebody's hands right now, so that it is saved as lifted out and
        // not as lying inside.
        Owner.closetDoorList.ForEach(letGo);
        for (int i = 0; i < liftedOut.Count; i++)
        {
            kept.put($"lifted out {i}", savedProgress.pathOf(liftedOut[i]));
        }

        for (int i = 0; i < Owner.closetDoorList.Count; i++)
        {
            List<SceneObject> inside = Owner.closetDoorList[i].objectsInDoor;
            // TrueForAll holds for an empty list, hence the count: a door with nothing behind it
            // isn't saved as hidden.
            kept.put($"hidden {i}", inside.Count > 0 && inside.TrueForAll(static item => !item.IsActiveSelf));
            for (int j = 0; j < inside.Count; j++)
            {
                if (putIn.TryGetValue(inside[j], out string? home))
                {
                    kept.put($"inside {i} {j}", home);
                    // The same name carries both the path and the place, and tellAgain asks for
                    // both under it.
                    kept.put($"inside {i} {j}", inside[j].Transform.LocalPosition);
                    kept.put($"inside {i} {j} turn", inside[j].Transform.LocalEulerAngles);
                }
            }
        }
    }

    internal void tellAgain(savedValues kept)
    {
        // Lifted things come first, because setShown below would otherwise hide them with the
        // rest. The numbers run from 0 without gaps, so the first one that finds nothing ends the
        // loop.
        for (int i = 0; Scene.FindPath(kept.text($"lifted out {i}")) is { } item; i++)
        {
            liftedOut.Add(item);
            item.SetActive();
        }

        for (int i = 0; i < Owner.closetDoorList.Count; i++)
        {
            closetDoorInfo door = Owner.closetDoorList[i];
            // The space after the number keeps door 1 from also matching the names of door 10.
            foreach (string name in kept.all.Keys.Where(key => key.StartsWith($"inside {i} ", StringComparison.Ordinal)).ToArray())
            {
                if (kept.hasPlace(name) && Scene.FindPath(kept.text(name)) is { } item)
                {
                    layIn(door, item);
                    // Place and turn were saved relative to the parent that layIn gives, so they
                    // can only be set after it.
                    item.Transform.LocalPosition = kept.vector(name);
                    item.Transform.LocalEulerAngles = kept.vector($"{name} turn");
                }
            }

            if (kept.isTrue($"hidden {i}"))
            {
                setShown(door, false);
            }
        }

        Owner.closetDoorList.ForEach(letGo);
    }

    private void layIn(closetDoorInfo door, SceneObject item)
    {
        // The path has to be taken before the parent changes, since a freshly loaded level has the
        // object at its old place.
        putIn[item] = savedProgress.pathOf(item);
        door.objectsInDoor.Add(item);
        // A drawer carries its things along as it slides; behind a swinging door they stay with
        // the closet.
        item.Transform.Parent = Owner.openType == closetSystem.doorOpenType.translate ? door.doorTransform : Transform;
    }

    private void letGo(closetDoorInfo door)
    {
        liftedOut.RemoveAll(static item => !item.IsAlive());
        door.objectsInDoor.RemoveAll(static item => !item.IsAlive());
        // Whatever has a heldThing moves to liftedOut and stays there while it exists, so closing
        // the door no longer hides it after it is put down.
        liftedOut.AddRange(door.objectsInDoor.Where(item => item.Get<heldThing>() != null && !liftedOut.Contains(item)));
        door.objectsInDoor.RemoveAll(liftedOut.Contains);
    }

    private void setShown(closetDoorInfo door, bool state)
    {
        letGo(door);
        foreach (SceneObject item in door.objectsInDoor)
        {
            if (!state)
            {
                // Taken from the player's list of devices before it is switched off, so that he
                // isn't left with something he can't reach.
                Owner.removeDeviceFromList(item);
            }

            item.SetActive(state);
        }
    }
}
