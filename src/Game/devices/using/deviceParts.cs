namespace Tarnwick.Game;

/// <summary>Things with several usable parts, such as a console with buttons: the one that the player looks at is used.</summary>
public sealed class deviceParts : ComponentPart<usingDevicesSystem>
{
    public LayerMask layer;
    public float raycastDistance;

    private SceneObject? currentRaycastFoundObject;

    public bool searchingDevicesWithRaycast { get; private set; }

    public bool secondaryDeviceFound { get; private set; }

    internal deviceStringAction? secondaryDeviceStringManager { get; private set; }

    internal usingDevicesSystem.deviceInfo? secundaryDeviceInfo { get; private set; }

    public void removeSecondaryDeviceInfo()
    {
        currentRaycastFoundObject = null;
        secondaryDeviceStringManager = null;
        secundaryDeviceInfo = null;
    }

    internal void search(bool state)
    {
        searchingDevicesWithRaycast = state;
        if (!state)
        {
            removeSecondaryDeviceInfo();
            secondaryDeviceFound = false;
        }
    }

    /// <summary>Whose prompt to show for the chosen thing: its own, that of a part, or none.</summary>
    internal usingDevicesSystem.deviceInfo? look(usingDevicesSystem.deviceInfo chosen)
    {
        if (!searchingDevicesWithRaycast || Owner.view is not { } camera)
        {
            return chosen;
        }

        if (!Physics.RayCast(camera.Transform.Position, camera.Transform.Forward, out RayHit hit, raycastDistance, layer))
        {
            removeSecondaryDeviceInfo();
        }
        else if (hit.Collider.Object != currentRaycastFoundObject)
        {
            currentRaycastFoundObject = hit.Collider.Object;
            aimAt(currentRaycastFoundObject);
        }

        if (secondaryDeviceFound)
        {
            return secundaryDeviceInfo;
        }

        removeSecondaryDeviceInfo();
        return Owner.prompt.deviceStringManager.OrNull() is { showIcon: false } ? null : chosen;
    }

    private void aimAt(SceneObject part)
    {
        secondaryDeviceStringManager = part.Get<deviceStringAction>();
        secondaryDeviceFound = secondaryDeviceStringManager != null;
        if (secondaryDeviceStringManager != null)
        {
            secundaryDeviceInfo = new(part);
            Owner.promptPlace.anchor(secundaryDeviceInfo, secondaryDeviceStringManager);
            Owner.prompt.setKeyText(true);
            Owner.prompt.write(secondaryDeviceStringManager);
        }
        else if (Owner.prompt.deviceStringManager.OrNull() is { } whole)
        {
            secundaryDeviceInfo = null;
            Owner.prompt.write(whole);
        }
    }
}
