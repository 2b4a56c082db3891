namespace Tarnwick.Game;

/// <summary>The body of a car on its axles: it leans in bends and gives way under those who get in.</summary>
public sealed class carBody : ComponentPart<carController>
{
    public float horizontalLean { get; private set; }

    public float verticalLean { get; private set; }

    /// <summary>Somebody got in or out: the body gives way at once, and comes back softly.</summary>
    internal void sink()
    {
        float limit = Owner.settings.chassisLeanLimit;
        horizontalLean = Maths.Clamp(Owner.settings.horizontalLeanPassengerAmount, -limit, limit);
        verticalLean = Maths.Clamp(Owner.settings.verticalLeanPassengerAmount, -limit, limit);
    }

    internal void lean()
    {
        carSettings settings = Owner.settings;
        Vector3 spin = Transform.ToLocalDirection(Owner.mainRigidbody!.AngularVelocity);
        float limit = settings.chassisLeanLimit, ease = Scene.Animation.Delta * 3f;
        verticalLean = Maths.Clamp(Maths.Lerp(verticalLean, spin.X * settings.chassisLean.Y, ease), -limit, limit);
        horizontalLean = Maths.Clamp(Maths.Lerp(horizontalLean, spin.Y * settings.chassisLean.X, ease), -limit, limit);
        Owner.otherCarParts.chassis.OrNull()?.LocalRotation = Rotation.Euler(verticalLean, 0f, horizontalLean);
    }

    /// <summary>Ties the wheels of each axle, so that the car doesn't roll over.</summary>
    internal void joinAxles()
    {
        joinAxle(static wheel => wheel.steerable);
        joinAxle(static wheel => wheel.powered && !wheel.steerable);
    }

    private void joinAxle(Func<carController.Wheels, bool> belongs)
    {
        carController.Wheels? left = Owner.wheelsList.Find(wheel => wheel.leftSide && belongs(wheel)),
            right = Owner.wheelsList.Find(wheel => wheel.rightSide && belongs(wheel));
        if (left != null && right != null)
        {
            join(left.wheelCollider!, right.wheelCollider!);
            join(right.wheelCollider!, left.wheelCollider!);
        }
    }

    private void join(Wheel one, Wheel other) => (one.Opposite, one.AntiRoll) = (other, Owner.settings.antiRoll / one.WorldTravel);
}
