namespace Tarnwick.Game;

/// <summary>Gravity, and steering in the air.</summary>
public sealed class characterFall : characterPart
{
    public float airSpeed = 6f;

    /// <summary>How fast the character takes a new direction in the air.</summary>
    public float airControl = 2f;

    /// <summary>Along the character's own up: negative pulls down.</summary>
    public float gravityForce = -9.8f;

    /// <summary>For a body of 1 kg, how many times gravity counts in the air.</summary>
    public float gravityMultiplier = 2f;
    public float slowDownGravityMultiplier;
    public bool holdJumpSlowDownFall;

    private float originalGravityForce;
    private float originalGravityMultiplier;
    private float currentGravityMultiplier;
    private bool isLightUntilLanding;
    private bool gravityForcePaused;
    private bool slowingFall;
    private bool slowingFallInput;

    /// <summary>Metres a second down that hurt nobody, and about how many seconds it takes until a fall is that slow.</summary>
    private const float FeatherSpeed = 5f;
    private const float FeatherBraking = 0.2f;

    /// <summary>Metres a second squared, where the world has no weight.</summary>
    private const float UsualGravity = 9.81f;

    /// <summary>The character's up. Its body knows it, and who says so: all others ask there.</summary>
    public Vector3 currentNormal => Owner.mainRigidbody?.Up ?? Physics.UsualUp;

    /// <summary>The character's up once it stops running up a wall, or floating. Only this one is saved.</summary>
    public Vector3 lastingNormal => Owner.mainRigidbody?.OwnGravity is { } own ? -own.Normalized() : Physics.UsualUp;

    /// <summary>When the character left the ground, or ceased to rise: fall damage counts from here.</summary>
    public double lastTimeFalling { get; private set; }

    internal float currentAirSpeed => Owner.firstPersonPace.usingAnimator ? airSpeed : Owner.firstPersonPace.noAnimatorAirSpeed;

    public void setLastTimeFalling() => lastTimeFalling = Time.Now;

    /// <summary>In a loaded game.</summary>
    internal void goOn(float secondsOfFall) => lastTimeFalling = Time.Now - secondsOfFall;

    /// <summary>Jump and glide may share a button: a jump still goes as high as ever.</summary>
    public void inputStartSlowDownFall()
    {
        if (Owner.canAnswerInput() && holdJumpSlowDownFall && !Owner.footing.playerOnGround && Time.Now > Owner.leaps.lastJumpTime + 0.2f
            && !isRising)
        {
            gravityMultiplier = slowDownGravityMultiplier;
            slowingFallInput |= !slowingFall;
        }
    }

    public void inputStopSlowDownFall()
    {
        if (holdJumpSlowDownFall)
        {
            endSlowFall();
        }
    }

    public void setGravityMultiplierValue(bool setOriginal, float newValue)
    {
        currentGravityMultiplier = setOriginal ? originalGravityMultiplier : newValue;
        gravityMultiplier = currentGravityMultiplier;
        isLightUntilLanding = false;
    }

    /// <summary>Who jumps out of a place where he weighs little comes down as softly as in it: the jump was as high, too.</summary>
    internal void leaveLightPlace()
    {
        if (Owner.footing.playerOnGround)
        {
            setGravityMultiplierValue(setOriginal: true, 0f);
        }
        else
        {
            isLightUntilLanding = true;
        }
    }

    internal void land()
    {
        if (isLightUntilLanding)
        {
            setGravityMultiplierValue(setOriginal: true, 0f);
        }

        endSlowFall();
    }

    public void setGravityForceValue(bool setOriginal, float newValue) => gravityForce = setOriginal ? originalGravityForce : newValue;

    public float getGravityForce() => gravityForce;

    public void setGravityForcePuase(bool state) => gravityForcePaused = state;

    public void setCurrentNormalCharacter(Vector3 newNormal) => Owner.mainRigidbody?.OwnGravity = pullFor(newNormal);

    internal void rememberStart()
    {
        if (!Owner.gravityManager.IsAlive())
        {
            setCurrentNormalCharacter(Physics.UsualUp);
        }

        originalGravityForce = gravityForce;
        originalGravityMultiplier = gravityMultiplier;
        currentGravityMultiplier = gravityMultiplier;
    }

    /// <summary>Nothing pulls the body but the steps below; it tells everybody else where the character's down is.</summary>
    internal Vector3 pullFor(Vector3 normal) => normal * -(Physics.Gravity == Vector3.Zero ? UsualGravity : Physics.Gravity.Length());

    /// <summary>Metres a second squared; a character comes down faster than a stone.</summary>
    internal float acceleration => MathF.Abs(gravityForce) * (body.Mass + gravityMultiplier - 1f) / body.Mass;

    internal void endSlowFall() => gravityMultiplier = currentGravityMultiplier;

    internal void touchGroundAgain() => slowingFall = false;

    internal void forgetSlowFall()
    {
        slowingFall = false;
        slowingFallInput = false;
        endSlowFall();
    }

    private bool isRising => Vector3.Dot(body.Velocity, Transform.Up) > 0f;

    private bool isPullPaused => gravityForcePaused || Owner.dash.leadsStraightOn;

    /// <summary>1 where the character weighs as usual, or more.</summary>
    private float weight => originalGravityMultiplier > 0f ? MathF.Min(1f, currentGravityMultiplier / originalGravityMultiplier) : 1f;

    /// <summary>A jump comes down faster than it went up; where little pulls, only a little.</summary>
    internal void endJump()
    {
        if ((Owner.leaps.jump || slowingFall) && !Owner.pushes.isOnTrajectory
            && !isPullPaused && !Owner.floating.isPlayerOnFFOrZeroGravityModeOn())
        {
            body.AddForce(currentNormal * (gravityForce * body.Mass * weight));
        }
    }

    internal Vector3 steerInAir(Vector3 velocity)
    {
        if (Owner.floating.isPlayerOnFFOrZeroGravityModeOn())
        {
            return Owner.floating.floatVelocity(velocity);
        }

        if (!Owner.firstPersonPace.usingAnimator || Owner.pushes.isOnTrajectory)
        {
            return velocity;
        }

        Vector3 airMove = (Owner.heading.moveInput * airSpeed) + Owner.ride.rideVelocity + velocity.Along(Transform.Up);
        return Maths.Lerp(velocity, airMove, stepTime * airControl);
    }

    internal void pullDown()
    {
        slowingFall |= slowingFallInput;
        slowingFallInput = false;
        if (isRising)
        {
            setLastTimeFalling();
        }

        if (!isPullPaused && !Owner.floating.isPlayerOnFFOrZeroGravityModeOn())
        {
            float pull = Owner.pushes.isOnTrajectory
                ? -Physics.Gravity.Length() * body.Mass : gravityForce * (body.Mass + gravityMultiplier - 1f);
            body.AddForce(Transform.Up * pull);
            floatDown();
        }
    }

    /// <summary>Air carries whoever weighs little, however fast he came: the fall that counts begins where he is heavy again.</summary>
    private void floatDown()
    {
        float excess = -Vector3.Dot(body.Velocity, Transform.Up) - FeatherSpeed;
        float lightness = Owner.pushes.isSaved ? 1f : 1f - weight;
        if (lightness > 0f && excess > 0f && !Owner.pushes.isOnTrajectory)
        {
            body.AddForce(Transform.Up * (excess * lightness / FeatherBraking), ForceMode.Acceleration);
            setLastTimeFalling();
        }
    }
}
