namespace Tarnwick.Game;

/// <summary>Aiming by tilting a touch device.</summary>
public sealed class cameraTilt : ComponentPart<playerCamera>
{
    /// <summary>How the device was held when aiming began.</summary>
    private Quaternion calibration = Quaternion.Identity;

    public void calibrateAccelerometer()
    {
        if (Owner.settings.useAcelerometer)
        {
            calibration = Rotation.FromTo(Vector3.UnitX, Scene.Input.Acceleration).Inverse();
        }
    }

    /// <summary>A reading as it would be had the device been level when aiming began.</summary>
    public Vector3 getAccelerometer(Vector3 accelerator) => calibration.Rotate(accelerator);

    public Vector3 lowpass() => getAccelerometer(Scene.Input.Acceleration);

    /// <summary>What the device adds to the look input.</summary>
    internal Vector2 read() =>
        Owner.settings.useAcelerometer && Owner.playerInput is { usingTouchControls: true } && Owner.playerControllerManager.IsAlive()
            && (Owner.playerControllerManager.isPlayerAiming() || Owner.playerControllerManager.gravityPowerActive)
            ? new Vector2(Scene.Input.Acceleration.X, lowpass().Z) * Owner.playerInput.rightTouchSensitivity
            : Vector2.Zero;
}
