/*
 * Eases the driver's axis into steerInput, narrows the lock as the car gets faster, and turns the
 * steerable wheels by the product of both. show draws the drift, the wheels' lean and the driver's
 * wheel. prepare has to run before the first turn, because turn writes the narrowed lock back into
 * settings.steerAngleLimit.
 */
namespace Tarnwick.Game;

/// <summary>The steering of a car, and how its wheels are seen.</summary>
public sealed class carSteering : ComponentPart<carController>
{
    /// <summary>
    /// Preparing again after a turn would take a narrowed lock for the full one.
    /// </summary>
    private float fullLock;

    /// <summary>Follows the driver, so that a key doesn't throw the wheels over.</summary>
    public float steerInput { get; private set; }

    /// <summary>Degrees by which the tail slides out.</summary>
    public float driftAngle { get; private set; }

    internal void prepare() => fullLock = Owner.settings.steerAngleLimit;

    internal void turn()
    {
        carSettings settings = Owner.settings;
        steerInput = Maths.Lerp(steerInput, Owner.axes.horizontalAxis, Time.Delta * settings.steerInputSpeed);
        // Easing comes near the axis without quite reaching it, so the last thousandth is jumped.
        if (MathF.Abs(steerInput - Owner.axes.horizontalAxis) < 0.001f)
        {
            steerInput = Owner.axes.horizontalAxis;
        }

        // With a full lock of 30 degrees, 10 at speed 100 and a speed of 50, the lock is 20.
        settings.steerAngleLimit = Maths.Lerp(fullLock, settings.highSpeedSteerAngle, Owner.currentSpeed / settings.highSpeedSteerAngleAtSpeed);
        foreach (carController.Wheels wheel in Owner.wheelsList)
        {
            if (wheel.steerable)
            {
                wheel.wheelCollider!.SteerAngle = settings.steerAngleLimit * steerInput;
            }
        }
    }

    internal void show()
    {
        carSettings settings = Owner.settings;
        float slide = 0f;
        foreach (carController.Wheels wheel in Owner.wheelsList)
        {
            if (wheel.powered && wheel.rightSide && wheel.wheelCollider!.IsGrounded && Owner.currentSpeed > 5f)
            {
                slide = MathF.Atan(wheel.wheelCollider.SideSlip) * Maths.RadiansToDegrees;
            }
        }

        driftAngle = Maths.Lerp(driftAngle, Maths.Clamp(slide, settings.driftAngleLimit.X, settings.driftAngleLimit.Y), Time.Delta * 2f);
        float countersteer = driftAngle / Math.Max(1, settings.steeringAssistanceDivider);
        foreach (carController.Wheels wheel in Owner.wheelsList)
        {
            wheel.tilt = Maths.Lerp(-1f, 1f, wheel.wheelCollider!.Load / settings.steerWheelRotationPercentage) * (wheel.leftSide ? -1f : 1f);
            wheel.show(wheel.steerable ? countersteer : 0f);
        }

        if (Owner.otherCarParts.SteeringWheel is { } hand && hand.IsAlive())
        {
            Vector3 angles = hand.LocalEulerAngles;
            // Only Z is replaced: a lock of 20 at half input, with 2 degrees of countersteer,
            // gives 4 - 30 = -26.
            hand.LocalRotation = Rotation.Euler(angles.X, angles.Y, (countersteer * 2f) - (settings.steerAngleLimit * steerInput * 3f));
        }
    }
}
