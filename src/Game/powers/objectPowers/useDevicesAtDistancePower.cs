namespace Tarnwick.Game;

/// <summary>Uses what the player looks at, however far it is, as if the character stood before it.</summary>
public sealed class useDevicesAtDistancePower : aimedPower
{
    private readonly List<RayHit> zones = [];

    [Partner] public usingDevicesSystem? usingDevicesManager { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }

    /// <summary>Things with one of these tags can be used.</summary>
    [NameOf<TagName>] public List<string> tagToCheck = [];

    public useDevicesAtDistancePower() => powerEnabled = false;

    private protected override bool cast()
    {
        if (findDevice() is not { } device || !usingDevicesManager.IsAlive()
            || playerControllerManager?.mainCollider.OrNull() is not { } body)
        {
            return false;
        }

        if (!usingDevicesManager.use.canUse(device))
        {
            if (usingDevicesManager.choice.findWhoRefuses(device)?.saysWhenTaken is { } why)
            {
                powersManager!.shot.whyInVain = deviceMessage.tell(device, why);
            }

            return false;
        }

        device.Get<electronicDevice>()?.checkTriggerInfo(body, isEnter: true);
        if (device.Get<inventoryObject>() != null && device.GetInParents<pickUpObject>() is { } pickup)
        {
            pickup.checkTriggerInfo(body);
        }

        // What is done at once leaves the reach with that.
        usingDevicesManager.setObjectToRemoveAferStopUse(device);
        usingDevicesManager.useCurrentDevice(device);
        return true;
    }

    /// <summary>The zone of use that the look meets first. Nothing solid may stand before it.</summary>
    private SceneObject? findDevice()
    {
        Vector3 from = powersManager!.sight.origin, ahead = eye.Forward;
        float reach = aim(out RayHit wall) ? Vector3.Distance(from, wall.Point) : float.PositiveInfinity;
        Physics.RayCastAll(from, ahead, zones, reach);
        SceneObject? nearest = null;
        foreach (RayHit zone in zones)
        {
            if (zone.Collider.IsTrigger && zone.Distance < reach && tagToCheck.Contains(zone.Object.Tag))
            {
                (nearest, reach) = (zone.Object, zone.Distance);
            }
        }

        return nearest;
    }
}
