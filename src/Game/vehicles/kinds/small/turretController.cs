namespace Tarnwick.Game;

/// <summary>A gun that turns to the sides with whoever sits behind it, and swings back when he leaves.</summary>
public sealed class turretController : vehicleKind, ISavedProgress
{
    private const float ReturnsPerSecond = 3f;

    public otherVehicleParts vehicleParts = new();
    public vehicleSettings settings = new();

    /// <summary>Turns with the smoothed axis, which eases in after a key is pressed.</summary>
    public bool useHorizontalInputLerp = true;

    [Partner] public vehicleCameraController? vCamera { get => field.OrNull(); set; }

    private Routine? returning;

    /// <summary>How its level set it up. A loaded game may find it turned.</summary>
    private Quaternion? rest;

    /// <summary>Degrees from its rest, above 0 to the left.</summary>
    public float lookAngle { get; private set; }

    public float horizontalAxis { get; private set; }

    public Vector2 rawAxisValues { get; private set; }

    internal override string Steering => "Turn";

    internal override string SteeringKeys => "Sideways";

    void ISavedProgress.write(savedValues kept)
    {
        if (rest is { } straight && vehicleParts.chassis.OrNull() is { } chassis && chassis.LocalRotation != straight)
        {
            kept.put("rest", straight);
            kept.put("angle", lookAngle);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        rest = kept.turn("rest");
        lookAngle = kept.number("angle");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        savedProgress.restore(this);
    }

    protected override void OnStart()
    {
        if (!vehicleParts.chassis.IsAlive())
        {
            GiveUp("chassis");
            return;
        }

        if (rest == null)
        {
            rest = vehicleParts.chassis.LocalRotation;
        }
        else
        {
            turn();
        }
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

        float before = lookAngle;
        lookAngle -= horizontalAxis * settings.rotationSpeed * Time.Delta / pace.UsualFrame;
        if (settings.rotationLimited)
        {
            lookAngle = Maths.Clamp(lookAngle, -settings.clampTiltXTurret.X, settings.clampTiltXTurret.Y);
        }

        turn();
        vCamera?.turnAlong(before - lookAngle);
    }

    private void turn() => vehicleParts.chassis!.LocalRotation = rest!.Value * Rotation.Euler(0f, -lookAngle, 0f);

    private IEnumerator<Wait> swingBack()
    {
        Quaternion from = vehicleParts.chassis!.LocalRotation;
        for (float part = 0f; part < 1f;)
        {
            part += Time.Delta * ReturnsPerSecond;
            vehicleParts.chassis.LocalRotation = Rotation.Slerp(from, rest!.Value, part);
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
