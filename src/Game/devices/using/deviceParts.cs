namespace Tarnwick.Game;

/// <summary>Things with several usable parts, such as a console with buttons: the one that the player looks at is used.</summary>
public sealed class deviceParts : ComponentPart<usingDevicesSystem>
{
    private readonly List<RayHit> ahead = [];
    private SceneObject? currentRaycastFoundObject;

    public LayerMask layer;

    /// <summary>Metres from the character.</summary>
    public float raycastDistance;

    public bool searchingDevicesWithRaycast { get; private set; }

    public bool secondaryDeviceFound => secundaryDeviceInfo != null;

    internal deviceStringAction? secondaryDeviceStringManager { get; private set; }

    internal usingDevicesSystem.deviceInfo? secundaryDeviceInfo { get; private set; }

    public void removeSecondaryDeviceInfo()
    {
        currentRaycastFoundObject = null;
        secondaryDeviceStringManager = null;
        secundaryDeviceInfo = null;
    }

    /// <summary>Something that consists of parts came within reach, or the last such thing left.</summary>
    internal void search(bool state)
    {
        searchingDevicesWithRaycast = state;
        if (!state)
        {
            removeSecondaryDeviceInfo();
        }
    }

    /// <summary>Whose prompt to show for the chosen thing: its own, that of a part, or none.</summary>
    internal usingDevicesSystem.deviceInfo? look(usingDevicesSystem.deviceInfo chosen)
    {
        if (!searchingDevicesWithRaycast || Owner.playerCameraManager is not { } view)
        {
            return chosen;
        }

        SceneObject? aimed = find(view.aiming, chosen.device);
        if (aimed != currentRaycastFoundObject)
        {
            currentRaycastFoundObject = aimed;
            aimAt(aimed?.Get<deviceStringAction>());
        }

        return secundaryDeviceInfo ?? (Owner.prompt.deviceStringManager.OrNull() is { showIcon: false } ? null : chosen);
    }

    /// <summary>The first thing there that is solid, or a zone of the whole by which a part is used.</summary>
    private SceneObject? find(viewAim aim, SceneObject whole)
    {
        Physics.RayCastAll(aim.start, aim.eye.Forward, ahead, raycastDistance, layer);
        SceneObject? nearest = null;
        float least = float.PositiveInfinity;
        foreach (RayHit hit in ahead)
        {
            if (hit.Distance < least && hit.Object != whole && !hit.Transform.IsAtOrBelow(Transform)
                && (!hit.Collider.IsTrigger
                    || (hit.Transform.IsAtOrBelow(whole.Transform) && hit.Object.Get<deviceStringAction>() != null)))
            {
                (nearest, least) = (hit.Object, hit.Distance);
            }
        }

        return nearest;
    }

    /// <param name="part">Null for what can't be used by itself.</param>
    private void aimAt(deviceStringAction? part)
    {
        secondaryDeviceStringManager = part;
        secundaryDeviceInfo = part != null ? new(part.Object) : null;
        if (secundaryDeviceInfo != null)
        {
            Owner.promptPlace.anchor(secundaryDeviceInfo, part!);
            Owner.prompt.setKeyText(true);
        }

        if ((part ?? Owner.prompt.deviceStringManager).OrNull() is { } words)
        {
            Owner.prompt.write(words);
        }
    }
}
