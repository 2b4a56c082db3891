namespace Tarnwick.Game;

/// <summary>Aiming by tilting a touch device.</summary>
public sealed partial class playerCamera
{
    /// <summary>How the device was held when aiming began.</summary>
    private Quaternion calibration = Quaternion.Identity;

    public void calibrateAccelerometer()
    {
        if (settings.useAcelerometer)
        {
            calibration = Rotation.FromTo(Vector3.UnitX, Scene.Input.Acceleration).Inverse();
        }
    }

    /// <summary>A reading as it would be had the device been level when aiming began.</summary>
    public Vector3 getAccelerometer(Vector3 accelerator) => calibration.Rotate(accelerator);

    public Vector3 lowpass() => getAccelerometer(Scene.Input.Acceleration);

    private void addTilt()
    {
        if (settings.useAcelerometer && playerInput is { usingTouchControls: true }
            && playerControllerManager.IsAlive()
            && (playerControllerManager.isPlayerAiming() || playerControllerManager.gravityPowerActive))
        {
            horizontalInput += Scene.Input.Acceleration.X * playerInput.rightTouchSensitivity;
            verticalInput += lowpass().Z * playerInput.rightTouchSensitivity;
        }
    }
}
