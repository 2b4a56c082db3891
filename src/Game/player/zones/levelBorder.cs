namespace Tarnwick.Game;

/// <summary>Tells whoever runs, drives or flies against it that a level ends here: nobody sees what holds him.</summary>
public sealed class levelBorder : Component
{
    private const float Seconds = 2.5f;

    /// <summary>Seconds in which nobody is told again, such as who scrapes along it.</summary>
    private const float Patience = 8f;

    /// <summary>Of its tilt a car loses so many times as much in a second; ground is looked for in so many metres.</summary>
    private const float SpeedDown = 6f;
    private const float Deep = 6f;

    public string notice = "You can't go any farther here";

    private double lastTold = double.NegativeInfinity;

    protected override void OnCollisionEnter(Collision collision)
    {
        holdDown(collision);
        if (Time.Since(lastTold) < Patience)
        {
            return;
        }

        SceneObject? who = collision.Object.GetInParents<vehicleHUDManager>()?.boarding.driver
            ?? collision.Object.GetInParents<playerController>()?.Object;
        if (who?.Get<playerController>() is { usedByAI: false } && who.Get<usingDevicesSystem>() is { } screen)
        {
            lastTold = Time.Now;
            screen.checkShowObjectMessage(notice, Seconds);
        }
    }

    protected override void OnCollisionStay(Collision collision) => holdDown(collision);

    /// <summary>On the rim of a valley the wall would turn the speed of a car upwards, until it stands on its tail in open air.</summary>
    private void holdDown(Collision collision)
    {
        if (collision.Body.OrNull()?.Get<wheeledVehicle>() is not { } vehicle
            || MathF.Abs(Vector3.Dot(vehicle.Transform.Forward, collision.Normal)) < 0.5f)
        {
            return;
        }

        // Its wheels go on pushing, so the nose is led back to the ground.
        Rigidbody body = collision.Body!;
        Transform car = vehicle.Transform;
        Vector3 ground = Physics.LookPast(car, car.Position + body.Up, -body.Up, out RayHit below, Deep) ? below.Normal : car.Up;
        float nose = MathF.Asin(Maths.Clamp(Vector3.Dot(car.Forward, ground), -1f, 1f));
        body.Velocity -= body.Up * MathF.Max(0f, Vector3.Dot(body.Velocity, body.Up));
        body.AngularVelocity += car.Right * ((nose * SpeedDown) - Vector3.Dot(body.AngularVelocity, car.Right));
    }
}
