namespace Tarnwick.Game;

/// <summary>Standing on something that moves: a lift, a ferry, the roof of a cart.</summary>
public sealed class characterRide : characterPart
{
    /// <summary>Kilograms that rest on whatever gives way under the feet.</summary>
    public float weightOnGround = 70f;

    /// <summary>From this mass on, what floats or drives carries the character up and down like a floor. Lighter things bob under the feet.</summary>
    private const float Raft = 150f;

    /// <summary>Metres in a step; more than this is no drift, but a blow.</summary>
    private const float LargestDrift = 0.1f;

    private Rigidbody? carrier;
    private Vector3 spot;
    private Vector3 expected;
    private SceneObject? turningGround;
    private Quaternion shownTurn;

    /// <summary>What the ground adds to the character's own pace. In the air, what is left of it is the way over ground.</summary>
    internal Vector3 rideVelocity { get; private set; }

    internal bool isOnLooseThing { get; private set; }

    /// <summary>How fast the character itself walks, climbs and falls, whatever carries it.</summary>
    internal Vector3 ownVelocity => body.Velocity - rideVelocity - Owner.pushes.slide;

    /// <summary>The view turns with the ground as it is shown, so that both turn in one motion.</summary>
    internal void turnView()
    {
        SceneObject? ground = Owner.playerOnGround ? Owner.currentSurfaceBelowPlayer.OrNull() : null;
        Quaternion turn = ground?.Transform.Rotation ?? Quaternion.Identity;
        if (ground != null && ground == turningGround && turn != shownTurn && Owner.playerCameraTransform.OrNull() is { } rig)
        {
            rig.Rotation = aboutUp(turn * shownTurn.Inverse()) * rig.Rotation;
        }

        turningGround = ground;
        shownTurn = turn;
    }

    internal void rideOn(in RayHit ground, float landingSpeed)
    {
        Vector3 before = rideVelocity;
        rideVelocity = body.VelocityOf(ground.Collider, ground.Point);
        isOnLooseThing = ground.Body is { IsKinematic: false };
        if (isOnLooseThing)
        {
            rideOnLooseThing(ground, landingSpeed);
        }
        else
        {
            carrier = null;
        }

        Quaternion turn = body.TurnOf(ground.Collider);
        if (!Owner.usingAnimator)
        {
            if (landingSpeed == 0f)
            {
                // Its legs push against the ground as it was in the last step.
                body.AddForce(rideVelocity - before, ForceMode.VelocityChange);
            }

            // The body looks where the camera does, which has only followed what was shown of the ground.
            turn *= ground.Object == turningGround ? ground.Object.Transform.Rotation * shownTurn.Inverse() : Quaternion.Identity;
        }

        if (turn != Quaternion.Identity)
        {
            Transform.Rotation = aboutUp(turn) * Transform.Rotation;
        }
    }

    internal void leaveGroundBehind()
    {
        carrier = null;
        rideVelocity = rideVelocity.OnPlane(Transform.Up);
    }

    internal void endRide()
    {
        carrier = null;
        rideVelocity = Vector3.Zero;
    }

    /// <summary>Nobody knows in advance how a loose thing will move, so that the feet would slip a little in each step.</summary>
    private void rideOnLooseThing(in RayHit ground, float landingSpeed)
    {
        Rigidbody thing = ground.Body!;
        if (thing == carrier)
        {
            Vector3 drift = (thing.Transform.Position + thing.Transform.ToWorldDirection(spot) - expected).OnPlane(Transform.Up);
            if (drift.Length() < LargestDrift)
            {
                Transform.Position += drift;
            }
        }

        if (thing.Mass < Raft)
        {
            // Light things give way under the feet and come up again; going along with that would shake both.
            rideVelocity = rideVelocity.OnPlane(Transform.Up);
        }

        carrier = thing;
        spot = thing.Transform.ToLocalDirection(Transform.Position - thing.Transform.Position);
        expected = Transform.Position + (rideVelocity * stepTime);
        float load = (Physics.Gravity.Length() * stepTime) + MathF.Max(0f, -landingSpeed);
        thing.AddForceAt(Transform.Up * (-load * weightOnGround), ground.Point, ForceMode.Impulse);
    }

    private Quaternion aboutUp(Quaternion turn)
    {
        Vector3 up = Transform.Up;
        float along = Vector3.Dot(new Vector3(turn.X, turn.Y, turn.Z), up);
        return Rotation.Normalize(new Quaternion(up * along, turn.W));
    }
}
