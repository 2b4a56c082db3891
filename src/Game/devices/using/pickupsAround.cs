namespace Tarnwick.Game;

/// <summary>Holding the use key takes all pickups within reach at once.</summary>
[ActsOnce]
public sealed class pickupsAround : ComponentPart<usingDevicesSystem>
{
    private readonly List<SceneObject> taken = [];
    private double lastTimePressedButton;

    /// <summary>What the prompt named as the key went down: whoever runs has passed it when the key comes up.</summary>
    private SceneObject? meant;

    public bool holdButtonToTakePickupsAround;
    public float holdButtonTime = 0.5f;

    internal bool holdingButton => meant is not null;

    /// <summary>Before a pickup, the key says only when it comes up whether it takes one or all.</summary>
    internal bool waitsForRelease => holdButtonToTakePickupsAround
        && Owner.prompt.currentDeviceIsPickup && Owner.choice.meant != null && !Owner.use.isDragging;

    public void inputHoldToPickObjectsAround()
    {
        if (Owner.use.takesKey && waitsForRelease && Owner.use.answeredIn != Time.FrameCount)
        {
            meant = Owner.choice.meant;
            lastTimePressedButton = Time.RealNow;
        }
    }

    public void inputReleaseToPickObjectsAround()
    {
        if (Owner.use.takesKey)
        {
            checkIfPickObjectsAround();
        }

        forgetButton();
    }

    public void checkIfPickObjectsAround()
    {
        if (meant is not { } device)
        {
            return;
        }

        forgetButton();
        if (Time.RealNow > lastTimePressedButton + holdButtonTime)
        {
            takeAround(device);
        }
        else if (device.IsAlive())
        {
            Owner.use.useCurrentDevice(device);

            // With a full bag it still lies there, and he has passed it.
            Owner.choice.getclosestDevice();
        }
    }

    public void takePickupsAround() => takeAround(null);

    private void takeAround(SceneObject? passed)
    {
        if (!Owner.canUseDevices || Owner.isDown)
        {
            return;
        }

        // What is taken leaves the list at once.
        taken.Clear();
        foreach (usingDevicesSystem.deviceInfo entry in Owner.reach.deviceList)
        {
            taken.Add(entry.device);
        }

        if (passed != null && !taken.Contains(passed))
        {
            taken.Add(passed);
        }

        foreach (SceneObject device in taken)
        {
            if (device.IsAlive() && device.GetInParents<pickUpObject>() != null && Owner.choice.canReach(device))
            {
                device.Send(Owner.setCurrentUserOnDeviceFunctionName, Object);
                device.Send(Owner.useDeviceFunctionName);
            }
        }

        Owner.choice.getclosestDevice();
    }

    internal void forgetButton() => meant = null;
}
