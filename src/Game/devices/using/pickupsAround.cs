namespace Tarnwick.Game;

/// <summary>Holding the use key takes all pickups within reach at once.</summary>
[ActsOnce]
public sealed class pickupsAround : ComponentPart<usingDevicesSystem>
{
    private readonly List<SceneObject> taken = [];
    private double lastTimePressedButton;

    public bool holdButtonToTakePickupsAround;
    public float holdButtonTime = 0.5f;

    internal bool holdingButton { get; private set; }

    /// <summary>Before a pickup, the key says only when it comes up whether it takes one or all.</summary>
    internal bool waitsForRelease => holdButtonToTakePickupsAround
        && Owner.prompt.currentDeviceIsPickup && Owner.choice.hasDeviceToUse() && !Owner.use.isDragging;

    public void inputHoldToPickObjectsAround()
    {
        if (Owner.use.takesKey && waitsForRelease && Owner.use.answeredIn != Time.FrameCount)
        {
            holdingButton = true;
            lastTimePressedButton = Time.Now;
        }
    }

    public void inputReleaseToPickObjectsAround()
    {
        if (Owner.use.takesKey && waitsForRelease)
        {
            checkIfPickObjectsAround();
        }

        holdingButton = false;
    }

    public void checkIfPickObjectsAround()
    {
        if (!holdingButton)
        {
            return;
        }

        holdingButton = false;
        if (Time.Since(lastTimePressedButton) * Time.Slowness > holdButtonTime)
        {
            takePickupsAround();
        }
        else
        {
            Owner.use.useDevice();
        }
    }

    public void takePickupsAround()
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

    internal void forgetButton() => holdingButton = false;
}
