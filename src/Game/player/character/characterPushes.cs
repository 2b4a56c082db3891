namespace Tarnwick.Game;

/// <summary>Pushes from outside.</summary>
[ActsOnce]
public sealed class characterPushes : characterPart
{
    /// <summary>
    /// Metres a second that feet lose each second when they slide: as much as legs could win, so that a push leads as far in first person.
    /// </summary>
    private const float Grip = 50f;

    /// <summary>As much for who leaps out of a moving vehicle and runs on until he can stand.</summary>
    private const float GripAfterLeap = 14f;

    /// <summary>Metres a second with which feet get clear of the ground.</summary>
    private const float TakeOffSpeed = 1f;

    private bool externalForceActive;
    private Vector3 externalForceValue;

    /// <summary>
    /// Metres a second of a leap that the legs still run off. What pushes him meanwhile, such as a fan, they withstand as usual.
    /// </summary>
    private float leapLeft;

    /// <summary>What is left of a push on somebody who stands. It adds to the legs, as the ride on a platform does.</summary>
    internal Vector3 slide { get; private set; }

    /// <summary>Leapt out of a moving vehicle: the legs run along with the body until it can stand.</summary>
    internal bool hasLeapt { get; private set; }

    /// <summary>Something threw the character through the air, and it hasn't landed yet.</summary>
    internal bool isThrown { get; private set; }

    /// <summary>Thrown with a velocity that leads to a target: until the landing nothing but gravity changes it.</summary>
    internal bool isOnTrajectory { get; private set; }

    /// <summary>The character's vehicle fell to pieces, high up or not: until the landing he sinks like a feather.</summary>
    internal bool isSaved { get; private set; }

    /// <summary>A push at once, as strong for a heavy character as for a light one.</summary>
    public void addExternalForce(Vector3 forceDireciton) => body.AddForce(forceDireciton * body.Mass, ForceMode.Impulse);

    /// <summary>A quick step of this length, however often it is asked for.</summary>
    internal void slideBy(Vector3 way) => addExternalForce((way.Normalized() * MathF.Sqrt(2f * Grip * way.Length())) - slide);

    /// <summary>What pushes him up more than he weighs lifts him off his feet, as an updraft does.</summary>
    internal void rise()
    {
        if (Owner.footing.playerOnGround && Vector3.Dot(body.PushedVelocity + (body.Gravity * stepTime), Transform.Up) > 0f)
        {
            isThrown = true;
            Owner.leaps.launch(withJump: false);
            body.AddForce(Transform.Up * TakeOffSpeed, ForceMode.VelocityChange);
        }
    }

    /// <summary>Adds this velocity once, at the end of the next step.</summary>
    public void externalForce(Vector3 direction)
    {
        externalForceValue = direction;
        externalForceActive = true;
    }

    public void setRigidbodyVelocityToZero() => body.Velocity = Vector3.Zero;

    /// <summary>Throws the character into the air. Its own jump comes on top, unless it gets a velocity of its own.</summary>
    public void useJumpPlatform(Vector3 direction, ForceMode forceMode)
    {
        isThrown = true;
        isOnTrajectory = forceMode == ForceMode.VelocityChange;
        Owner.leaps.launch(withJump: !isOnTrajectory);
        if (isOnTrajectory)
        {
            Owner.stopAtOnce();
        }

        body.AddPush(direction, forceMode);
    }

    public void ejectPlayerFromVehicle(float force)
    {
        // Equally high from every seat, whether or not its feet touch the ground there: it flies before they can look for any.
        isThrown = true;
        Owner.leaps.launch(withJump: false);
        Owner.footing.setPlayerOnGroundState(false);
        Owner.fall.setLastTimeFalling();
        body.Velocity += Owner.fall.currentNormal * (force / body.Mass);
    }

    /// <summary>Out of a moving vehicle: legs alone would stop him at once.</summary>
    /// <param name="ride">What the ground adds to it.</param>
    internal void leapWith(Vector3 motion, Vector3 ride)
    {
        body.Velocity = motion + ride;
        slide = motion;
        hasLeapt = true;
        leapLeft = motion.Length();
    }

    internal void applyExternalForce()
    {
        if (externalForceActive)
        {
            body.AddForce(externalForceValue, ForceMode.VelocityChange);
            externalForceActive = false;
        }
    }

    /// <summary>The feet come to rest; what has stopped the body has ended the push.</summary>
    internal void slowDown()
    {
        leapLeft -= GripAfterLeap * stepTime;
        hasLeapt &= slide != Vector3.Zero && leapLeft > 0f;
        if (slide == Vector3.Zero)
        {
            return;
        }

        Vector3 direction = slide.Normalized();
        float left = Vector3.Dot(body.Velocity - Owner.ride.rideVelocity - Owner.wayAhead.legVelocity, direction);
        slide = direction * MathF.Max(0f, MathF.Min(left, slide.Length()) - ((hasLeapt ? GripAfterLeap : Grip) * stepTime));
    }

    internal void throwInAir() => isThrown = true;

    /// <summary>In a loaded game.</summary>
    internal void flyOn(bool isThrown, bool isOnTrajectory) => (this.isThrown, this.isOnTrajectory) = (isThrown, isOnTrajectory);

    internal void save() => isSaved = true;

    internal void land()
    {
        isSaved = false;
        isThrown = false;
        isOnTrajectory = false;
    }

    internal void endSlide() => slide = Vector3.Zero;

    /// <summary>Who stands slides along the ground, unless the push is strong enough to throw the character off its feet.</summary>
    internal void takePushes()
    {
        Vector3 push = body.PushedVelocity, up = Transform.Up;
        if (Vector3.Dot(push, up) > Owner.leaps.jumpPower * 0.5f)
        {
            isThrown = true;
            Owner.footing.setPlayerOnGroundState(false);
        }
        else if (Owner.firstPersonPace.usingAnimator)
        {
            slide += push.OnPlane(up);
        }
    }
}
