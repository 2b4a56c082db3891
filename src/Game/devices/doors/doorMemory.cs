namespace Tarnwick.Game;

/// <summary>Raises the events of a door, and keeps in a saved game what they told and how it stood.</summary>
public sealed class doorMemory : ComponentPart<doorSystem>
{
    /// <summary>Each once, where it happened last.</summary>
    private readonly List<doorNews> told = [];

    internal bool wasFound => told.Contains(doorNews.foundLocked) || told.Contains(doorNews.foundUnlocked);

    internal void tell(doorNews news)
    {
        told.Remove(news);
        told.Add(news);
        raise(news);
    }

    /// <param name="isOpen">Or about to be.</param>
    /// <param name="staysOpen">Also when nobody is there.</param>
    internal void write(savedValues kept, bool isOpen, bool staysOpen)
    {
        if ((told.Count > 0 || Owner.bolt.wasToldAsleep) && savedProgress.isOfLevel(Owner))
        {
            kept.put("told", string.Join(' ', told));
            kept.put("locked", Owner.bolt.locked);
            kept.put("open", isOpen);
            kept.put("stays open", staysOpen);
            kept.put("other way", Owner.leaves.otherWay);
        }
    }

    internal void read(savedValues kept)
    {
        foreach (string name in kept.text("told").Split(' '))
        {
            if (Enum.TryParse(name, out doorNews news))
            {
                told.Add(news);
            }
        }
    }

    private void raise(doorNews news)
    {
        (bool isUsed, SceneEvent happening) = news switch
        {
            doorNews.foundLocked => (Owner.useEventOnDoorFound, Owner.eventOnLockedDoorFound),
            doorNews.foundUnlocked => (Owner.useEventOnDoorFound, Owner.eventOnUnlockedDoorFound),
            doorNews.opened => (Owner.useEventOnOpenAndClose, Owner.openEvent),
            doorNews.closed => (Owner.useEventOnOpenAndClose, Owner.closeEvent),
            doorNews.locked => (Owner.bolt.useEventOnUnlockDoor, Owner.bolt.evenOnUnlockDoor),
            _ => (Owner.bolt.useEventOnLockDoor, Owner.bolt.eventOnLockDoor),
        };
        if (isUsed)
        {
            happening.Raise();
        }
    }
}
