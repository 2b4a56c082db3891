namespace Tarnwick.Game;

/// <summary>Driving, and using devices.</summary>
public sealed class characterOccupation : characterPart
{
    public bool canGetOnVehicles;
    public bool canDrive;

    public bool driving { get; private set; }

    public bool drivingRemotely { get; private set; }

    public SceneObject? currentVehicle { get; private set; }

    public bool usingDevice { get; private set; }

    public bool overridingElement { get; private set; }

    public void setDrivingState(bool state, SceneObject? newVehicle)
    {
        driving = state;
        currentVehicle = state ? newVehicle : null;
        if (Owner.usingAnimator)
        {
            Owner.pose.rest();
        }

        Owner.playerCameraManager.OrNull()?.setDrivingState(state);
    }

    public bool isPlayerDriving() => driving;

    public SceneObject? getCurrentVehicle() => currentVehicle.OrNull();

    public bool canCharacterGetOnVehicles() => canGetOnVehicles;

    public bool canCharacterDrive() => canDrive;

    public void setDrivingRemotelyState(bool state) => drivingRemotely = state;

    public bool isDrivingRemotely() => drivingRemotely;

    /// <summary>Hides the head from a camera inside it.</summary>
    public void changeHeadScale(bool state)
    {
        if (!drivingRemotely && Owner.head.IsAlive())
        {
            Owner.head.LocalScale = state ? Vector3.Zero : Vector3.One;
        }
    }

    public void setUsingDeviceState(bool state)
    {
        usingDevice = state;
        Owner.setLastTimeMoved();
    }

    public bool isUsingDevice() => usingDevice;

    public void setOverridingElementState(bool state) => overridingElement = state;

    public bool isOverridingElement() => overridingElement;
}
