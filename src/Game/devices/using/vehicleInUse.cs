namespace Tarnwick.Game;

/// <summary>The vehicle that the character got on last. While it drives, nothing else is in reach.</summary>
public sealed class vehicleInUse : ComponentPart<usingDevicesSystem>
{
    public bool driving => Owner.playerControllerManager?.driving ?? false;

    [BeginsAnew("the last one")] public SceneObject? currentVehicle { get; private set; }

    public void setCurrentVehicle(SceneObject vehicle)
    {
        currentVehicle = vehicle;
        Owner.use.forget();
    }

    public void removeCurrentVehicle(SceneObject vehicle)
    {
        if (currentVehicle == vehicle && !driving)
        {
            currentVehicle = null;
        }
    }

    public void removeVehicleFromList()
    {
        if (currentVehicle != null)
        {
            Owner.reach.removeDeviceFromList(currentVehicle);
        }
    }

    /// <summary>Nothing is offered from a seat but the way out.</summary>
    [ActsOnce]
    public void setDrivingState(bool state)
    {
        Owner.prompt.setIconButtonCanBeShownState(!state);
        Owner.prompt.nameKey(state ? currentVehicle.OrNull()?.Get<deviceStringAction>()?.secondaryDeviceAction ?? "" : "");
    }

    /// <summary>Forgets the thing to use, and shows the next one's prompt again.</summary>
    public void disableIcon()
    {
        Owner.prompt.enableOrDisableTouchButton(false);
        Owner.choice.forget();
        setDrivingState(false);
    }
}
