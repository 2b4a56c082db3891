/*
 * Pushes an airborne character along its movement, or straight ahead when there is none. A key
 * press comes in through inputAirDash(), which asks whether the situation allows a dash;
 * doAirDash() then checks cooldown and limit and gives the push. The count of dashes and the pause
 * of gravity last until arrive() resets them on landing, though checkGravityForcePause() can end
 * the pause sooner.
 */
namespace Tarnwick.Game;

/// <summary>A quick push through the air.</summary>
public sealed class characterDash : characterPart
{
    public bool airDashEnabled;
    public float airDashForce = 20f;
    public float airDashColdDown = 0.5f;
    public bool resetGravityForceOnDash;
    public bool pauseGravityForce;
    public float gravityForcePausedTime = 1f;
    public bool useDashLimit;
    /// <summary>
    /// Counts only with useDashLimit. With 2, a third dash is refused until arrive() sets the count
    /// back to 0.
    /// </summary>
    public int dashLimit;
    public bool changeCameraFovOnDash;
    public float cameraFovOnDash;
    public float cameraFovOnDashSpeed;

    private double lastTimeDash;
    private int currentNumberOfDash;
    private double lastTimeGravityForcePaused;

    /// <summary>Nothing pulls yet.</summary>
    internal bool leadsStraightOn { get; private set; }

    /// <summary>A power is about to take the character elsewhere.</summary>
    private bool isAboutToLeave =>
        (Owner.gravityManager?.searchingSurface ?? false) || (Owner.powersManager?.teleportCanBeExecuted ?? false);

    /// <summary>
    /// The tests for ground, floating and leaving are made only here. Whoever calls doAirDash()
    /// directly goes past them.
    /// </summary>
    public void inputAirDash()
    {
        if (Owner.canAnswerInput() && airDashEnabled && !Owner.floating.gravityPowerActive
            && !Owner.floating.isPlayerOnFFOrZeroGravityModeOn()
            && !Owner.footing.playerOnGround && !isAboutToLeave)
        {
            doAirDash();
        }
    }

    public void setAirDashEnabledState(bool state) => airDashEnabled = state;

    [ActsOnce]
    public void doAirDash()
    {
        // Whoever is thrown to a place gets there.
        if (Owner.characterRotatingToSurface || Owner.pushes.isOnTrajectory
            || (useDashLimit && currentNumberOfDash >= dashLimit) || !airDashEnabled
            || Time.Now <= lastTimeDash + airDashColdDown)
        {
            return;
        }

        // Input shorter than 0.1 counts as none. Longer input is used with its own length, so a
        // half pushed stick gives a weaker dash.
        Vector3 direction = Owner.heading.moveInput.Length() < 0.1f
            ? (Owner.perspective.firstPersonActive ? cameraRig : Transform).Forward : Owner.heading.moveInput;
        // Clears sideways speed as well as the fall, and does so before the push, which then
        // starts from rest.
        if (resetGravityForceOnDash)
        {
            body.Velocity = Vector3.Zero;
        }

        // Multiplying by the mass cancels it out of the impulse: a force of 20 along a direction
        // of length 1 adds a speed of 20 to a light or a heavy body.
        body.AddForce(direction * (body.Mass * airDashForce), ForceMode.Impulse);
        Owner.pushes.throwInAir();
        lastTimeDash = Time.Now;
        if (pauseGravityForce)
        {
            lastTimeGravityForcePaused = Time.Now;
            leadsStraightOn = true;
        }

        if (useDashLimit)
        {
            currentNumberOfDash++;
        }

        if (changeCameraFovOnDash && Owner.playerCameraManager.IsAlive())
        {
            Owner.playerCameraManager.zoom.widen(cameraFovOnDash, cameraFovOnDashSpeed);
        }
    }

    /// <summary>The feet have found ground.</summary>
    internal void arrive()
    {
        currentNumberOfDash = 0;
        leadsStraightOn = false;
    }

    /// <summary>
    /// Can only end the pause, never begin it: once false, the flag stays so until the next dash.
    /// </summary>
    internal void checkGravityForcePause() => leadsStraightOn &= Time.Now <= lastTimeGravityForcePaused + gravityForcePausedTime;
}
