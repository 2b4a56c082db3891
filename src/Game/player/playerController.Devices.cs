/*
 * Keeps the state that tells whether the character drives, uses a device or is steered by an AI or
 * a player. Most setters just store a flag for others to read. Driving also resets the walk
 * animation and informs the camera, and taking control of a character swaps usedByAI.
 */
namespace Tarnwick.Game;

/// <summary>Driving, using devices, and being controlled by or controlling others.</summary>
public sealed partial class playerController
{
    public bool canGetOnVehicles;
    public bool canDrive;

    /// <summary>An AI steers through <see cref="Move"/>.</summary>
    public bool usedByAI;

    public bool driving { get; private set; }

    public bool drivingRemotely { get; private set; }

    public SceneObject? currentVehicle { get; private set; }

    public bool usingDevice { get; private set; }

    public bool overridingElement { get; private set; }

    public bool characterControlOverrideActive { get; private set; }

    public void setDrivingState(bool state, SceneObject? newVehicle)
    {
        driving = state;
        // Leaving drops the vehicle whatever the caller passes, so a vehicle is never kept while
        // driving is false.
        currentVehicle = state ? newVehicle : null;
        if (usingAnimator)
        {
            // The animator holds its last values, so without this the character could go on
            // walking in the seat.
            animator.OrNull()?.SetFloat("Forward", 0f);
            animator.OrNull()?.SetFloat("Turn", 0f);
        }

        playerCameraManager.OrNull()?.setDrivingState(state);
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
        // During remote driving the call is ignored and the head keeps the scale it had.
        if (!drivingRemotely && head.IsAlive())
        {
            // Showing the head sets its scale to one rather than a remembered value, so the
            // model's head must have a normal scale of one.
            head.LocalScale = state ? Vector3.Zero : Vector3.One;
        }
    }

    public void setUsingDeviceState(bool state)
    {
        usingDevice = state;
        // Beginning or ending use counts as movement, which restarts the wait for the dynamic
        // idle.
        setLastTimeMoved();
    }

    public bool isUsingDevice() => usingDevice;

    public void setOverridingElementState(bool state) => overridingElement = state;

    public bool isOverridingElement() => overridingElement;

    /// <summary>A player takes over this AI character.</summary>
    public void startOverride() => overrideCharacterControlState(true);

    public void stopOverride() => overrideCharacterControlState(false);

    public void overrideCharacterControlState(bool state)
    {
        characterControlOverrideActive = state;
        // The flag follows the state and isn't restored: stopOverride() leaves usedByAI true
        // whatever it was before, so use the pair on characters that an AI steers.
        usedByAI = !state;
    }

    public bool isCharacterControlOverrideActive() => characterControlOverrideActive;
}
