namespace Tarnwick.Game;

/// <summary>Standing on something that moves: a lift, a ferry, the roof of a cart.</summary>
public sealed class characterRide : characterPart
{
    /// <summary>Kilograms that rest on whatever gives way under the feet.</summary>
    public float weightOnGround = 70f;

    /// <summary>
    /// From this mass on, what floats or drives carries the character like a floor. Lighter things, such as a barrel or somebody who lies
    /// there, give way under the feet.
    /// </summary>
    private const float Raft = 150f;

    /// <summary>So many times its own mass something bears under the feet.</summary>
    private const float Sturdiness = 3f;

    /// <summary>
    /// Metres a second that what gives way wins over the feet in each second: they slip on a plank that shoots away from under them.
    /// </summary>
    private const float Grip = 8f;

    /// <summary>Metres in a step; more than this is no drift, but a blow.</summary>
    private const float LargestDrift = 0.1f;

    /// <summary>Metres a second down that nobody reaches who is knocked over where he stands.</summary>
    private const float Tumble = 4.5f;

    /// <summary>
    /// Whoever lies there seems to stand on his own limbs. For so many seconds his weight presses them flat; with it they would never
    /// come to rest.
    /// </summary>
    private const float Settling = 6f;

    private Rigidbody? carrier;
    private Vector3 spot;
    private Vector3 expected;
    private bool isCarried;
    private SceneObject? turningGround;
    private Quaternion shownTurn;
    private float secondsDown;

    /// <summary>What the ground adds to the character's own pace. In the air, what is left of it is the way over ground.</summary>
    internal Vector3 rideVelocity { get; private set; }

    internal bool isOnLooseThing { get; private set; }

    /// <summary>How fast the character itself walks, climbs and falls, whatever carries it.</summary>
    internal Vector3 ownVelocity => body.Velocity - rideVelocity - Owner.pushes.slide;

    /// <summary>The view turns with the ground as it is shown, so that both turn in one motion.</summary>
    internal void turnView()
    {
        SceneObject? ground = Owner.isDown ? findBed()
            : Owner.footing.playerOnGround && isCarried ? Owner.footing.currentSurfaceBelowPlayer.OrNull() : null;
        Quaternion turn = ground?.Transform.Rotation ?? Quaternion.Identity;
        if (ground != null && ground == turningGround && turn != shownTurn && Owner.playerCameraTransform.OrNull() is { } rig)
        {
            rig.Rotation = aboutUp(turn * shownTurn.Inverse()) * rig.Rotation;
        }

        turningGround = ground;
        shownTurn = turn;
    }

    /// <summary>In each step in the air: what is left of the ground's speed takes along what one drops, too.</summary>
    internal void tellOfNoGround()
    {
        if (!Owner.footing.playerOnGround && !Owner.footing.checkOnGroungPaused)
        {
            body.StandOn(null, rideVelocity);
        }
    }

    internal void rideOn(in RayHit ground, float landingSpeed)
    {
        Vector3 before = rideVelocity;
        secondsDown = shape.Enabled ? 0f : secondsDown + stepTime;
        body.StandOn(ground, shape);
        rideVelocity = body.VelocityOf(ground.Collider, ground.Point);
        isOnLooseThing = ground.Body is { IsKinematic: false };
        isCarried = !isOnLooseThing || ground.Body!.Mass >= Raft;
        if (isOnLooseThing)
        {
            rideOnLooseThing(ground.Body!, before);
            press(ground, (body.Gravity.Length() * stepTime) + MathF.Max(0f, -landingSpeed));
        }
        else
        {
            carrier = null;
        }

        Quaternion turn = isCarried ? body.TurnOf(ground.Collider) : Quaternion.Identity;
        if (!Owner.firstPersonPace.usingAnimator)
        {
            if (landingSpeed == 0f)
            {
                // The character's legs push against the ground as it was in the last step.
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

    /// <summary>Nothing is under his feet, but things beside him bear him.</summary>
    internal void hangOn(Vector3 motion)
    {
        endRide();
        isOnLooseThing = isCarried = false;
        rideVelocity = motion;
    }

    /// <summary>Lets go of something that moves.</summary>
    internal void leaveWith(Vector3 motion)
    {
        endRide();
        rideVelocity = motion.OnPlane(Transform.Up);
        body.Velocity += motion;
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

    /// <summary>Whoever lies there has no feet on the ground until he kneels.</summary>
    private SceneObject? findBed() =>
        Ground.Of(Object).Object ?? (Owner.animator?.Bone(HumanBone.Hips) is { } hips ? Ground.Of(hips.Object).Object : null);

    /// <param name="load">Metres a second.</param>
    private void press(in RayHit ground, float load)
    {
        // Whoever falls down a height as a body would fall ever faster.
        bool fallsAlong = Owner.isDown && -Vector3.Dot(ground.Body!.Velocity, Transform.Up) > Tumble;
        if (!body.IsKinematic && !fallsAlong && secondsDown < Settling)
        {
            float weight = MathF.Min(weightOnGround, ground.Body!.Mass * Sturdiness);
            ground.Body.AddForceAt(Transform.Up * (-load * weight), ground.Point, ForceMode.Impulse);
        }
    }

    /// <summary>Nobody knows in advance how a loose thing will move, so that the feet would slip a little in each step.</summary>
    private void rideOnLooseThing(Rigidbody thing, Vector3 before)
    {
        if (!isCarried)
        {
            // Going up and down with what gives way would shake both.
            rideVelocity = Maths.MoveTowards(before.OnPlane(Transform.Up), rideVelocity.OnPlane(Transform.Up), Grip * stepTime);
            carrier = null;
            return;
        }

        if (thing == carrier)
        {
            Vector3 drift = (thing.Transform.Position + thing.Transform.ToWorldDirection(spot) - expected).OnPlane(Transform.Up);
            if (drift.Length() < LargestDrift)
            {
                Transform.Position += drift;
            }
        }

        carrier = thing;
        spot = thing.Transform.ToLocalDirection(Transform.Position - thing.Transform.Position);
        expected = Transform.Position + (rideVelocity * stepTime);
    }

    private Quaternion aboutUp(Quaternion turn)
    {
        Vector3 up = Transform.Up;
        float along = Vector3.Dot(new Vector3(turn.X, turn.Y, turn.Z), up);
        return Rotation.Normalize(new Quaternion(up * along, turn.W));
    }
}
