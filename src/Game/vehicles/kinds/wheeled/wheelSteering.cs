namespace Tarnwick.Game;

/// <summary>Turns the front wheels: less at speed, and never at a stroke.</summary>
public sealed class wheelSteering : ComponentPart<wheeledVehicle>
{
    /// <summary>
    /// Metres a second from which on, and at which, full lock is no more than what tyres can hold and so many degrees: a tap of a key
    /// would else throw a quick car over two lanes.
    /// </summary>
    private static readonly Vector2 Quick = new(14f, 21f);
    private const float Slip = 1f;

    private float fullLock;

    /// <summary>Follows the driver, so that a key doesn't throw the wheels over.</summary>
    public float steerInput { get; private set; }

    /// <summary>Degrees to the right.</summary>
    internal float angle => Owner.Drives.steerAngleLimit * steerInput;

    /// <summary>As it was steered when the game was saved.</summary>
    internal void goOn(float input) => steerInput = input;

    internal void prepare() => fullLock = Owner.Drives.steerAngleLimit;

    internal void turn()
    {
        wheeledSettings settings = Owner.Drives;

        // Rolling back, turned wheels would throw the nose to the other side than the one he steers to.
        float wanted = Scene.Animation.IsSettling ? steerInput : Owner.axes.horizontalAxis * (1f - Owner.drive.haltsFirst);
        steerInput = Maths.Lerp(steerInput, wanted, Time.Delta * settings.steerInputSpeed);
        if (MathF.Abs(steerInput - wanted) < 0.001f)
        {
            steerInput = wanted;
        }

        settings.steerAngleLimit = Maths.Lerp(
            fullLock, settings.highSpeedSteerAngle, Owner.currentSpeed / MathF.Max(1f, settings.highSpeedSteerAngleAtSpeed));
        float speed = Owner.currentSpeed / Owner.SpeedUnit;
        if (speed > Quick.X)
        {
            float held = Slip + (MathF.Atan(wheelDrive.MostAcross * Owner.drive.wheelbase / (speed * speed)) * Maths.RadiansToDegrees);
            settings.steerAngleLimit = Maths.Lerp(
                settings.steerAngleLimit, MathF.Min(settings.steerAngleLimit, held), (speed - Quick.X) / (Quick.Y - Quick.X));
        }

        for (int i = 0; i < Owner.wheels.Count; i++)
        {
            if (Owner.wheels[i].isSteered)
            {
                Owner.wheels[i].wheelCollider!.SteerAngle = angleOf(Owner.wheels[i].wheelCollider!);
            }
        }
    }

    /// <summary>
    /// Each wheel rolls round the same middle: else they'd hold each other, and a car at full lock wouldn't start on little throttle.
    /// </summary>
    private float angleOf(Wheel wheel)
    {
        float turn = MathF.Tan(angle * Maths.DegreesToRadians), aside = Owner.drive.placeOf(wheel).X;
        return MathF.Atan(turn / (1f - (turn * aside / Owner.drive.wheelbase))) * Maths.RadiansToDegrees;
    }
}
