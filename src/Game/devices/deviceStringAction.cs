namespace Tarnwick.Game;

/// <summary>The name of a device, and what using it does.</summary>
[Outline("the words of devices")]
public sealed class deviceStringAction : Component
{
    public string deviceName = "";

    public string deviceAction = "";
    public bool showIcon;
    public float actionOffset = 1f;

    public string getDeviceAction() => deviceAction;

    public void setDeviceAction(string newDeviceAction) => deviceAction = newDeviceAction;

    public string getDeviceName() => deviceName;
}
