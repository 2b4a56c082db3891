namespace Tarnwick.Game;

/// <summary>Finds the devices around a character and uses them.</summary>
[Outline("finding and using devices")]
public sealed class usingDevicesSystem : Component
{
    public void addDeviceToList(SceneObject device) { }

    public void getclosestDevice() { }

    public void setCurrentVehicle(SceneObject vehicle) { }

    public void useDevice() { }

    public bool hasDeviceToUse() => false;

    /// <summary>Writes the prompts anew.</summary>
    public void checkDeviceName() { }

    /// <summary>Hides the sign of the device that could be used.</summary>
    public void disableIcon() { }

    public void clearDeviceList() { }
}
