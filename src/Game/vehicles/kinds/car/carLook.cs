/*
 * Draws the wheels from what their physics report: sideways slip becomes a drift angle, and load
 * becomes each wheel's lean. carController calls show after the body has leaned. driftAngle is
 * carried from call to call and eases towards the new slip.
 */
namespace Tarnwick.Game;

/// <summary>The wheels of a car as they are seen, and the driver's wheel.</summary>
public sealed class carLook : ComponentPart<carController>
{
    /// <summary>Degrees by which the tail slides out.</summary>
    public float driftAngle { get; private set; }

    internal void show()
    {
        carSettings settings = Owner.settings;
        float slide = 0f;
        foreach (carController.Wheels wheel in Owner.wheelsList)
        {
            // The last wheel that qualifies decides; if none does, slide stays zero and the drift
            // fades.
            if (wheel.powered && wheel.rightSide && wheel.wheelCollider!.IsGrounded && Owner.currentSpeed > 5f)
            {
                slide = MathF.Atan(wheel.wheelCollider.SideSlip) * Maths.RadiansToDegrees;
            }
        }

        driftAngle = Maths.Lerp(driftAngle, Maths.Clamp(slide, settings.driftAngleLimit.X, settings.driftAngleLimit.Y), Time.Delta * 2f);
        float countersteer = driftAngle / Math.Max(1, settings.steeringAssistanceDivider);
        foreach (carController.Wheels wheel in Owner.wheelsList)
        {
            // At the default 8000 newtons a load of 4000 gives no lean, and 8000 gives one degree,
            // negative on the left.
            wheel.tilt = Maths.Lerp(-1f, 1f, wheel.wheelCollider!.Load / settings.steerWheelRotationPercentage)
                * (wheel.leftSide ? -1f : 1f);
            wheel.show(wheel.steerable ? countersteer : 0f);
        }

        if (Owner.otherCarParts.SteeringWheel is { } hand && hand.IsAlive())
        {
            Vector3 angles = hand.LocalEulerAngles;
            hand.LocalRotation = Rotation.Euler(angles.X, angles.Y, (countersteer * 2f) - (Owner.steering.angle * 3f));
        }
    }
}
