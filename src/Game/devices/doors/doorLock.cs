namespace Tarnwick.Game;

/// <summary>Locks a door and unlocks it again. A locked door neither opens nor closes.</summary>
public sealed class doorLock : ComponentPart<doorSystem>
{
    private const float Moment = 0.01f;

    public bool locked;

    /// <summary>Doors with a panel stay closed all the same.</summary>
    public bool openDoorWhenUnlocked = true;
    public bool useSoundOnUnlock;
    public AudioClip? unlockSound;
    public AudioSource? unlockAudioSource;

    /// <summary>Raised when the door is locked.</summary>
    public bool useEventOnUnlockDoor;

    /// <inheritdoc cref="useEventOnUnlockDoor"/>
    [SwitchedBy(nameof(useEventOnUnlockDoor))] public SceneEvent evenOnUnlockDoor = new();

    /// <summary>Raised when the door is unlocked.</summary>
    public bool useEventOnLockDoor;

    /// <inheritdoc cref="useEventOnLockDoor"/>
    public SceneEvent eventOnLockDoor = new();

    /// <summary>The icon on the map shows whether it is locked.</summary>
    public bool setMapIconsOnDoor = true;

    private useInventoryObject? keyhole;

    /// <summary>Somebody locked or unlocked it while it slept.</summary>
    internal bool wasToldAsleep { get; private set; }

    /// <summary>The panel says whether the door is locked.</summary>
    private bool hasPanel => Owner.doorTypeInfo is doorSystem.doorType.button or doorSystem.doorType.hologram && Owner.panel.IsAlive();

    /// <summary>A lock that hangs on it still wants its key.</summary>
    internal bool wantsKey => locked && keyhole.OrNull() is { objectUsed: false };

    [ActsOnce]
    public void lockDoor() => begin(locks: true);

    [ActsOnce]
    public void unlockDoor() => begin(locks: false);

    internal void begin()
    {
        keyhole = Object.GetInChildren<useInventoryObject>();
        if (locked && setMapIconsOnDoor)
        {
            Owner.Get<mapObjectInformation>()?.changeKind("Locked Door");
        }
    }

    /// <summary>A moment later, unless it happened before the game was saved.</summary>
    private void begin(bool locks)
    {
        due.forget(Owner, nameof(settleLock));
        if (Object.IsActive || Scene.IsReplay)
        {
            due.after(Owner, Moment, nameof(settleLock), locks);
        }
        else
        {
            // It sleeps. Whoever wakes it finds it so.
            locked = locks;
            wasToldAsleep = true;
            Owner.hologram.OrNull()?.Get<hologramDoor>()?.setLocked(locks);
        }
    }

    private void settleLock(bool locks)
    {
        if (locks)
        {
            bar();
        }
        else
        {
            free();
        }
    }

    private void bar()
    {
        if (Owner.doorState == doorSystem.doorCurrentState.opened || Owner.moving)
        {
            Owner.closeDoors();
        }

        if (hasPanel)
        {
            Owner.panel!.lockHologram();
        }

        Owner.memory.tell(doorNews.locked);
        showOnMap("Locked Door");
        locked = true;
    }

    private void free()
    {
        locked = false;
        if (hasPanel)
        {
            Owner.panel!.unlockHologram();
        }

        // One that opens by its panel stays shut until somebody uses that.
        if ((Owner.doorTypeInfo != doorSystem.doorType.hologram || !hasPanel) && openDoorWhenUnlocked && Owner.isDoorClosed())
        {
            Owner.openDoors();
        }

        Owner.openForVisitors();

        showOnMap("Unlocked Door");
        if (useSoundOnUnlock)
        {
            unlockAudioSource.OrNull()?.PlayOnce(unlockSound);
        }

        Owner.memory.tell(doorNews.unlocked);
    }

    private void showOnMap(string icon)
    {
        if (setMapIconsOnDoor)
        {
            Owner.Get<mapObjectInformation>()?.addMapObject(icon);
        }
    }
}
