/*
 * Records the latest occurrence of each kind of door news, raises the matching scene event, and
 * carries the record and the door's state through a saved game. The door and its lock report
 * through tell, which records before it raises. On loading, read refills the record without
 * raising anything, and sets the state from which OnStart poses the leaves.
 */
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
        // A repeat moves to the end: opened, closed, opened leaves closed, opened.
        told.Add(news);
        raise(news);
    }

    internal void write(savedValues kept)
    {
        // A lock changed while asleep tells no news, so an empty record alone can't rule out a
        // change.
        if ((told.Count > 0 || Owner.bolt.wasToldAsleep) && savedProgress.isOfLevel(Owner))
        {
            kept.put("told", string.Join(' ', told));
            kept.put("locked", Owner.bolt.locked);
            // A moving door counts as where it is heading: a closed one that is opening saves
            // true.
            kept.put("open", Owner.willBeOpen);
            kept.put("stays open", Owner.staysOpen);
            kept.put("other way", Owner.leaves.otherWay);
            if (Owner.moving)
            {
                Owner.leaves.write(kept);
            }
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

        if (kept.has("open"))
        {
            Owner.bolt.locked = kept.isTrue("locked");
            Owner.leaves.otherWay = kept.isTrue("other way");
            Owner.beginAs(isOpen: kept.isTrue("open"), staysOpen: kept.isTrue("stays open"));
        }
    }

    /// <summary>
    /// Locking raises evenOnUnlockDoor and unlocking raises eventOnLockDoor, so go by the news, not
    /// the field names.
    /// </summary>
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
