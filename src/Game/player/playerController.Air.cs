/*
 * Works out how the character steers, falls and jumps again while in the air. The public methods
 * only change settings or leave requests in fields, and onAirVelocity acts on them when it next
 * runs. The steering lives in currentVelocity, which carries over from run to run, while gravity
 * goes to the body as a force.
 */
namespace Tarnwick.Game;

/// <summary>Steering and falling in the air.</summary>
public sealed partial class playerController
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
    public bool enabledDoubleJump;
    public int maxNumberJumpsInAir;
    public float readyToDoubleJumpTime = 0.2f;

    private float originalAirSpeed;
    private float originalAirControl;
    private float originalGravityForce;
    private float originalGravityMultiplier;
    /// <summary>
    /// What gravityMultiplier returns to after a glide. As setGravityMultiplierValue writes both, a
    /// value set by it outlasts the glide.
    /// </summary>
    private float currentGravityMultiplier;
    private bool gravityForcePaused;
    private bool slowingFall;
    private bool slowingFallInput;
    private bool doubleJump;
    private int jumpsAmount;
    private Vector3 currentVelocity;

    /// <summary>The character's up, as gravity has it.</summary>
    public Vector3 currentNormal { get; private set; } = Vector3.Up;

    public void enableOrDisableDoubleJump(bool state) => enabledDoubleJump = state;

    /// <summary>
    /// Cuts off the fraction: 2.9 allows 2 jumps.
    /// </summary>
    public void setMaxNumberJumpsInAir(float amount) => maxNumberJumpsInAir = (int)amount;

    /// <summary>Jump and glide may share a button: a jump still goes as high as ever.</summary>
    public void inputStartSlowDownFall()
    {
        if (canAnswerInput() && holdJumpSlowDownFall && !playerOnGround && Time.Now > lastJumpTime + 0.2f)
        {
            gravityMultiplier = slowDownGravityMultiplier;
            // Asks only if the fall isn't being slowed already; onAirVelocity turns the request
            // into slowingFall.
            slowingFallInput |= !slowingFall;
        }
    }

    public void inputStopSlowDownFall()
    {
        if (canAnswerInput() && holdJumpSlowDownFall)
        {
            gravityMultiplier = currentGravityMultiplier;
        }
    }

    public void setGravityMultiplierValue(bool setOriginal, float newValue)
    {
        currentGravityMultiplier = setOriginal ? originalGravityMultiplier : newValue;
        gravityMultiplier = currentGravityMultiplier;
    }

    public void setGravityForceValue(bool setOriginal, float newValue) => gravityForce = setOriginal ? originalGravityForce : newValue;

    public float getGravityForce() => gravityForce;

    public void setGravityForcePuase(bool state) => gravityForcePaused = state;

    public void setCurrentNormalCharacter(Vector3 newNormal) => currentNormal = newNormal;

    private float currentAirSpeed => usingAnimator ? airSpeed : noAnimatorAirSpeed;

    private void onAirVelocity()
    {
        rememberFall();
        // These modes skip everything below, so a waiting doubleJump or slowingFallInput stays set
        // until a later run gets past here.
        if (gravityPowerActive || usingJetpack || flyModeActive)
        {
            return;
        }

        if (characterRotatingToSurface)
        {
            // Both speeds must go, or the old steering would come back once the turn is over.
            body.Velocity = Vector3.Zero;
            currentVelocity = Vector3.Zero;
            return;
        }

        Vector3 up = Transform.Up;
        if (isPlayerOnFFOrZeroGravityModeOn())
        {
            floatVelocity();
        }
        else if (usingAnimator)
        {
            // The present speed along up is part of the goal, so steering doesn't brake a rise or
            // a fall. With airControl at 2 and a step of 0.02 s, each run covers 4% of the way to
            // the goal.
            Vector3 airMove = (moveInput * airSpeed) + rideVelocity + currentVelocity.Along(up);
            currentVelocity = Maths.Lerp(currentVelocity, airMove, currentFixedUpdateDeltaTime * airControl);
        }

        slowingFall |= slowingFallInput;
        slowingFallInput = false;
        if (!gravityForcePaused && !isPlayerOnFFOrZeroGravityModeOn())
        {
            // The multiplier adds to the mass instead of multiplying it, so it matters less to
            // heavy bodies. With the default values a body of 1 kg is pulled with 19.6, twice its
            // weight, but one of 10 kg with 107.8, only 1.1 times its weight.
            body.AddForce(up * (gravityForce * (body.Mass + gravityMultiplier - 1f)));
        }

        if (doubleJump)
        {
            // Added to the present speed, not put in its place: with a jumpPower of 12, a
            // currentVelocity of 5 downwards becomes 7 upwards.
            currentVelocity += (moveInput * currentAirSpeed) + (up * jumpPower);
            jumpsAmount++;
            doubleJump = false;
        }
    }
}
