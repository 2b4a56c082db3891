/*
 * Keeps the list of things that the use key can reach, which the other components of
 * usingDevicesSystem read. Colliders that come and go change it through checkTriggerInfo, and
 * other code adds or removes things directly. Single removals end in removeAt, which also settles
 * the outline, the search for parts and, once the list is empty, the choice.
 */
namespace Tarnwick.Game;

/// <summary>The usable things around the character.</summary>
public sealed class devicesInReach : ComponentPart<usingDevicesSystem>
{
    private const float RemovalDelay = 0.01f;

    private readonly List<usingDevicesSystem.deviceInfo> devices = [];

    /// <summary>
    /// A live view, not a copy: whoever uses things while looping over it must copy it first, as
    /// pickupsAround does, because taking one may shorten the list.
    /// </summary>
    internal IReadOnlyList<usingDevicesSystem.deviceInfo> deviceList => devices;

    public bool isInTagsForDevicesList(SceneObject device) => Owner.tagsForDevices.Contains(device.Tag);

    /// <summary>Is this thing in reach?</summary>
    public bool existInDeviceList(SceneObject device) => findIndex(device) >= 0;

    /// <summary>
    /// Checks neither the tag nor for duplicates, and doesn't renew the search for parts; enter
    /// does all three around this call.
    /// </summary>
    public void addDeviceToList(SceneObject device) => devices.Add(new(device));

    public void removeDeviceFromList(SceneObject device)
    {
        int index = findIndex(device);
        if (index >= 0)
        {
            removeAt(index);
        }
    }

    /// <summary>A moment later, for things that are still being used while they ask for it.</summary>
    public void removeDeviceFromListExternalCall(SceneObject device) => StartRoutine(removeSoon(device));

    /// <summary>The thing and all that hangs below it.</summary>
    public void removeDeviceFromListUsingParent(SceneObject parent)
    {
        // Backwards, because removeAt shifts later entries down: with three entries, removing 1
        // moves 2 to 1, which was already checked. Destroyed things go too, tested first so that
        // their Transform isn't read.
        for (int i = devices.Count - 1; i >= 0; i--)
        {
            if (!devices[i].device.IsAlive() || devices[i].device.Transform.IsAtOrBelow(parent.Transform))
            {
                removeAt(i);
            }
        }
    }

    public void clearDeviceList()
    {
        devices.Clear();
        Owner.parts.search(false);
    }

    /// <summary>The one is there afterwards, be it in reach or not: an event may seat somebody in a vehicle far away.</summary>
    public void clearDeviceListButOne(SceneObject device)
    {
        devices.RemoveAll(entry => entry.device != device);
        if (devices.Count == 0)
        {
            addDeviceToList(device);
        }

        Owner.parts.search(hasParts());
    }

    /// <summary>A collider came within reach, or left it.</summary>
    public void checkTriggerInfo(Collider col, bool isEnter)
    {
        SceneObject device = col.Object;
        // The tag counts only on entering, so a thing whose tag has changed since can still leave.
        // While driving, neither changes the list.
        if ((isEnter && !isInTagsForDevicesList(device)) || Owner.ride.driving)
        {
            return;
        }

        if (isEnter)
        {
            enter(device);
        }
        else
        {
            leave(device);
        }
    }

    internal void removeAt(int index)
    {
        // Read before the removal, after which this index belongs to the next entry or to none.
        SceneObject device = devices[index].device;
        devices.RemoveAt(index);
        if (Owner.outline.isCurrentDeviceToUseFound(device))
        {
            Owner.outline.checkIfSetOriginalShaderToPreviousDeviceFound(device);
        }

        Owner.parts.search(hasParts());
        if (devices.Count == 0)
        {
            Owner.choice.forget();
        }
    }

    private bool hasParts() =>
        devices.Exists(static entry => entry.device.OrNull()?.Get<deviceStringAction>() is { useRaycastToDetectDeviceParts: true });

    private void enter(SceneObject device)
    {
        // A thing with two colliders enters twice but is listed once.
        if (Owner.usedByAI || existInDeviceList(device))
        {
            return;
        }

        addDeviceToList(device);
        Owner.parts.search(hasParts());
    }

    private void leave(SceneObject device)
    {
        if (existInDeviceList(device))
        {
            removeDeviceFromList(device);
            Owner.outline.checkIfSetOriginalShaderToPreviousDeviceFound(device);
        }

        Owner.prompt.enableOrDisableTouchButton(false);
        if (devices.Count == 0)
        {
            Owner.choice.forget();
            Owner.prompt.setIconButtonCanBeShownState(false);
        }
    }

    private int findIndex(SceneObject device)
    {
        for (int i = 0; i < devices.Count; i++)
        {
            if (devices[i].device == device)
            {
                return i;
            }
        }

        return -1;
    }

    private IEnumerator<Wait> removeSoon(SceneObject device)
    {
        // By now the thing may have left the list already; then the removal does nothing, and only
        // the outline is still seen to.
        yield return Wait.Seconds(RemovalDelay);
        removeDeviceFromList(device);
        Owner.outline.checkIfSetOriginalShaderToPreviousDeviceFound(device);
    }
}
