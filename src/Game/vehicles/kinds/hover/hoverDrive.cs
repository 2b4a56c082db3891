namespace Tarnwick.Game;

/// <summary>Pushes, steers and brakes a vehicle that floats.</summary>
public sealed class hoverDrive : ComponentPart<hoverVehicle>
{
    /// <summary>
    /// The part of its speed that it brakes away in a second, at most. Without a driver, too: he wants to find it where he got off.
    /// </summary>
    private const float Anchor = 3f;

    /// <summary>Metres a second squared down a slope that hold nothing back that stands; on steeper ones it slides.</summary>
    private const float Hold = 3f;

    internal void steer()
    {
        Rigidbody body = Owner.mainRigidbody!;
        hoverSettings settings = Owner.Floats;
        float steering = Owner.axes.horizontalAxis;
        if (MathF.Abs(steering) < 0.001f)
        {
            float turn = Vector3.Dot(body.AngularVelocity, Transform.Up) - Owner.lift.turning;
            body.AddOwnTorque(new Vector3(0f, -turn * settings.brakingTorque, 0f));
            return;
        }

        // Leans into the bend, as far as the steering goes.
        float lean = Owner.rise(Transform.Right), most = settings.rollOnTurns * steering;
        float roll = MathF.Abs(lean) > MathF.Abs(most) ? 0f : Maths.AngleDifference(lean, -most) * settings.rollOnTurnsTorque;
        body.AddOwnTorque(new Vector3(0f, steering * settings.steeringTorque, roll));
    }

    internal void push(float throttle, bool isBraking)
    {
        Rigidbody body = Owner.mainRigidbody!;
        hoverSettings settings = Owner.Floats;
        if (isBraking || (MathF.Abs(throttle) < 0.001f && settings.autoBrakingDeceleration > 0f))
        {
            stand(body);
        }

        for (int i = 0; i < Owner.Engines.Count; i++)
        {
            hoverEngineSettings engine = Owner.Engines[i];
            if (!engine.mainEngine)
            {
                continue;
            }

            if (isBraking)
            {
                Vector3 slide = (body.Velocity - Owner.lift.carried).OnPlane(Owner.normal);
                float strength = Maths.Clamp(settings.maxBrakingDeceleration / MathF.Max(slide.Length(), 0.1f), 1f, Anchor);
                body.AddForce(-slide * strength, ForceMode.Acceleration);
                continue;
            }

            engine.hasGround = Physics.LookPast(
                Transform, engine.engineTransform!.Position, -Transform.Up, out RayHit hit, engine.maxHeight, settings.layer);
            engine.hit = hit;
            float acceleration = find(throttle, body, settings) * Owner.boost.boostInput * Owner.steep.hold(throttle)
                * (engine.hasGround ? 1f : settings.inAirMovementMultiplier);
            body.AddForce(Transform.Forward * acceleration, ForceMode.Acceleration);
        }
    }

    /// <summary>Brakes that only slow it would let it creep.</summary>
    private void stand(Rigidbody body)
    {
        Vector3 slip = Owner.lift.slip;
        float speed = (body.Velocity - Owner.lift.carried).OnPlane(Owner.normal).Length();
        body.AddForce(-slip * (MathF.Min(1f, Hold / MathF.Max(slip.Length(), Hold)) * Maths.Clamp01(2f - speed)), ForceMode.Acceleration);
    }

    private float find(float throttle, Rigidbody body, in hoverSettings settings)
    {
        float speed = Vector3.Dot(body.Velocity - Owner.lift.carried, Transform.Forward), motor = throttle;
        bool isIdle = MathF.Abs(throttle) < 0.001f, isAgainst = speed * throttle < 0f;
        bool brakesItself = isIdle && settings is { autoBrakingDeceleration: > 0f, maxBrakingDeceleration: > 0f };
        if (brakesItself)
        {
            // Softly at the end, else it would tremble around a standstill.
            motor = -Maths.Clamp(speed, -1f, 1f) * settings.autoBrakingDeceleration / settings.maxBrakingDeceleration;
        }

        if (!isAgainst && MathF.Abs(speed) >= settings.maxSpeed * Owner.boost.boostInput)
        {
            return 0f;
        }

        float curve = settings.accelerationCurve.At(speed * (throttle < 0f ? -1f : 1f) / settings.maxSpeed);
        float most = isAgainst ? settings.maxBrakingDeceleration
            : motor > 0f ? settings.maxForwardAcceleration : settings.maxReverseAcceleration;

        // What drags it back along its way is made up for.
        float acceleration = (speed * (settings.extraRigidbodyForce.Z + body.Damping)) + (motor * curve * most);
        float climb = Owner.rise(Transform.Forward);
        if (settings.maxSurfaceAngle < 90f && motor * climb > 0f && !isIdle)
        {
            float slope = MathF.Abs(climb);
            if (slope > settings.maxSurfaceAngle)
            {
                acceleration /= 1f
                    + ((slope - settings.maxSurfaceAngle) / (90f - settings.maxSurfaceAngle) * settings.maxSurfaceVerticalReduction);
            }
        }

        return isIdle && !brakesItself ? 0f : acceleration;
    }
}
