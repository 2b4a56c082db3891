namespace Tarnwick.Game;

/// <summary>
/// Leans a motorbike with everybody on it into bends. Its solid body stays upright, so that it never catches on the ground; what is seen
/// turns about the line on which the wheels stand.
/// </summary>
public sealed class bikeLean : ComponentPart<motorBikeController>
{
    private Quaternion handlebarRest = Quaternion.Identity;

    public float horizontalLean { get; private set; }

    public float verticalLean { get; private set; }

    internal void prepare()
    {
        if (Owner.otherCarParts.steeringHandlebar is { } bar && bar.IsAlive())
        {
            handlebarRest = bar.LocalRotation;
        }
    }

    internal void lean()
    {
        motorBikeSettings settings = Owner.settings;
        Vector3 spin = Transform.ToLocalDirection(Owner.mainRigidbody!.AngularVelocity);
        float ahead = Vector3.Dot(Owner.mainRigidbody.Velocity, Transform.Forward), limit = settings.chassisLeanLimit.X;

        // As much as a rider needs against the pull of the bend.
        float weight = MathF.Max(1f, Owner.mainRigidbody.Gravity.Length());
        float bend = MathF.Atan(spin.Y * ahead / weight) * Maths.RadiansToDegrees * settings.chassisLean.X;
        float wanted = Owner.foot.isDown ? Owner.foot.tilt : -Maths.Clamp(bend, -limit, limit);
        float seconds = Scene.Animation.Delta;
        horizontalLean = Maths.Lerp(horizontalLean, wanted, seconds * (Owner.foot.isDown ? Owner.foot.chassisRotationSpeed * 4f : 6f));
        verticalLean = Maths.Clamp(Maths.Lerp(verticalLean, spin.X * settings.chassisLean.Y, seconds * 5f),
            -settings.chassisLeanLimit.Y, settings.chassisLeanLimit.Y);
        Quaternion leaning = Rotation.Euler(verticalLean, 0f, horizontalLean);
        Owner.otherCarParts.chassis.OrNull()?.LocalRotation = leaning;
        Owner.IKDrivingManager?.Transform.LocalRotation = leaning;
        foreach (motorBikeController.Wheels wheel in Owner.wheelsList)
        {
            wheel.showWithin(Transform);
        }

        Owner.otherCarParts.steeringHandlebar.OrNull()?.LocalRotation = handlebarRest * Rotation.Euler(0f, Owner.steering.angle, 0f);
    }
}
