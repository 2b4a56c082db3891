namespace Tarnwick.Game;

/// <summary>What is in a closet.</summary>
public sealed class closetContents : ComponentPart<closetSystem>
{
    private SceneObject? objectToAddToCloset;
    private SceneObject? objectToRemoveFromCloset;

    /// <summary>The button whose object <see cref="addObjectToCloset"/> puts in.</summary>
    public void setObjectToAddToCloset(SceneObject newObject) => objectToAddToCloset = newObject;

    /// <summary>The button whose object <see cref="removeObjectFromCloset"/> takes out.</summary>
    public void setObjectToRemoveFromCloset(SceneObject newObject) => objectToRemoveFromCloset = newObject;

    public void addObjectToCloset(Transform door)
    {
        if (carriedBy(objectToAddToCloset) is not { } item || Owner.closetDoorList.Exists(other => other.objectsInDoor.Contains(item))
            || Owner.closetDoorList.Find(other => other.doorTransform == door && other.opened) is not { } home)
        {
            return;
        }

        home.objectsInDoor.Add(item);
        item.Transform.Parent = Owner.openType == closetSystem.doorOpenType.translate ? home.doorTransform : Transform;
    }

    public void removeObjectFromCloset(Transform door)
    {
        if (carriedBy(objectToRemoveFromCloset) is { } item)
        {
            Owner.closetDoorList.Find(other => other.doorTransform == door && other.objectsInDoor.Contains(item))?.objectsInDoor.Remove(item);
        }
    }

    internal void show(closetDoorInfo door)
    {
        setShown(door, true);
        if (!door.onlyOneDoor)
        {
            foreach (closetDoorInfo other in Owner.closetDoorList)
            {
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

    private static bool isBeside(closetDoorInfo door, closetDoorInfo other) =>
        other.doorTransform is { } transform && door.othersDoors.Contains(transform);

    private static SceneObject? carriedBy(SceneObject? button) => button.OrNull()?.Get<simpleActionButton>()?.objectToActive.OrNull();

    private void setShown(closetDoorInfo door, bool state)
    {
        door.objectsInDoor.RemoveAll(static item => !item.IsAlive());
        foreach (SceneObject item in door.objectsInDoor)
        {
            if (!state)
            {
                Owner.removeDeviceFromList(item);
            }

            item.SetActive(state);
        }
    }
}
