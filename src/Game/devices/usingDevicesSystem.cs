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

    /// <summary>Is this device in reach?</summary>
    public bool existInDeviceList(SceneObject device) => false;

    /// <summary>What using the present device does, in words.</summary>
    public string getCurrentDeviceActionText() => "";

    public void useCurrentDevice(SceneObject objectToUse) { }

    /// <summary>Writes the prompts anew.</summary>
    public void checkDeviceName() { }

    /// <summary>Hides the sign of the device that could be used.</summary>
    public void disableIcon() { }

    public void clearDeviceList() { }

    public void removeDeviceFromListExternalCall(SceneObject device) { }
}
