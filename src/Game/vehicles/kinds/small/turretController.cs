namespace Tarnwick.Game;

/// <summary>A gun that turns to the sides with whoever sits behind it, and swings back when he leaves.</summary>
public sealed class turretController : vehicleKind
{
    private const float ReturnsPerSecond = 3f;

    public otherVehicleParts vehicleParts = new();
    public vehicleSettings settings = new();

    /// <summary>Turns with the smoothed axis, which eases in after a key is pressed.</summary>
    public bool useHorizontalInputLerp = true;

    private Routine? returning;
    private Quaternion rest;

    /// <summary>Degrees from its rest, above 0 to the left.</summary>
    public float lookAngle { get; private set; }

    public float horizontalAxis { get; private set; }

    public Vector2 rawAxisValues { get; private set; }

    protected override void OnStart()
    {
        if (!vehicleParts.chassis.IsAlive())
        {
            GiveUp("chassis");
            return;
        }

        rest = vehicleParts.chassis.LocalRotation;
    }

    protected override void OnDriverChanged()
    {
        StopRoutine(returning);
        if (!driving)
        {
            lookAngle = horizontalAxis = 0f;
            returning = StartRoutine(swingBack());
        }
    }

    protected override void OnFrame()
    {
        if (!driving || !settings.turretCanRotate || !actionManager.IsAlive())
        {
            return;
        }

        horizontalAxis = actionManager.getPlayerMovementAxis("keys").X;
        if (!useHorizontalInputLerp && !touchJoystick.checkTouchPlatform())
        {
            rawAxisValues = actionManager.getPlayerRawMovementAxis();
            horizontalAxis = rawAxisValues.X;
        }

        lookAngle -= horizontalAxis * settings.rotationSpeed * Time.Delta / pace.UsualFrame;
        if (settings.rotationLimited)
        {
            lookAngle = Maths.Clamp(lookAngle, -settings.clampTiltXTurret.X, settings.clampTiltXTurret.Y);
        }

        vehicleParts.chassis!.LocalRotation = rest * Rotation.Euler(0f, -lookAngle, 0f);
    }

    private IEnumerator<Wait> swingBack()
    {
        Quaternion from = vehicleParts.chassis!.LocalRotation;
        for (float part = 0f; part < 1f;)
        {
            part += Time.Delta * ReturnsPerSecond;
            vehicleParts.chassis.LocalRotation = Rotation.Slerp(from, rest, part);
            yield return Wait.NextFrame;
        }
    }

    public sealed class otherVehicleParts
    {
        /// <summary>What turns; the vehicle itself takes its gunner and his view along.</summary>
        public Transform? chassis;
    }

    public sealed class vehicleSettings
    {
        public bool turretCanRotate;
        public bool rotationLimited;

        /// <summary>Degrees for each sixtieth of a second.</summary>
        public float rotationSpeed;

        /// <summary>Degrees to the right and to the left.</summary>
        public Vector2 clampTiltXTurret;
    }
}
