namespace Tarnwick.Game;

/// <summary>Standing on something that moves: a lift, a ferry, the roof of a cart.</summary>
public sealed class characterRide : characterPart
{
    private float lastFrame;

    /// <summary>What the ground adds to the character's own pace. In the air, what is left of it is the way over ground.</summary>
    internal Vector3 rideVelocity { get; private set; }

    internal bool isOnLooseThing { get; private set; }

    /// <summary>How fast the character itself walks, climbs and falls, whatever carries it.</summary>
    internal Vector3 ownVelocity => body.Velocity - rideVelocity - Owner.pushes.slide;

    /// <summary>Lifts move in frames: by the end of this step, the ground is so much further than it looks now.</summary>
    internal Vector3 wayOfGround => rideVelocity * (Time.Now - lastFrame);

    internal void rememberFrame() => lastFrame = Time.Now;

    internal void rideOn(in RayHit ground)
    {
        rideVelocity = body.VelocityOf(ground.Collider, ground.Point);
        isOnLooseThing = ground.Body is { IsKinematic: false };
        if (isOnLooseThing)
        {
            // Loose things give way under the feet and come up again; going along with that would shake both.
            rideVelocity = rideVelocity.OnPlane(Transform.Up);
        }
    }

    internal void leaveGroundBehind() => rideVelocity = rideVelocity.OnPlane(Transform.Up);

    internal void endRide() => rideVelocity = Vector3.Zero;
}
