/*
 * Gives an airborne character an impulse, held back by a cooldown and, if wanted, by a number of
 * dashes. inputAirDash() adds the conditions that apply to player input, then doAirDash() checks
 * the rest, so other code may call it directly. findGround() sets the dash count back to zero on
 * touching ground. Where a dash pauses gravity, checkGravityForcePause() must keep being called
 * for gravity to return.
 */
namespace Tarnwick.Game;

/// <summary>A quick push through the air.</summary>
public sealed partial class playerController
{
    public bool airDashEnabled;
    public float airDashForce = 20f;
    public float airDashColdDown = 0.5f;
    public bool resetGravityForceOnDash;
    public bool pauseGravityForce;
    public float gravityForcePausedTime = 1f;
    public bool useDashLimit;
    public int dashLimit;
    public bool changeCameraFovOnDash;
    public float cameraFovOnDash;
    public float cameraFovOnDashSpeed;

    private float lastTimeDash;
    private int currentNumberOfDash;
    private float lastTimeGravityForcePaused;
    private bool unpauseGravityForceActive;

    public void inputAirDash()
    {
        if (canAnswerInput() && airDashEnabled && !gravityPowerActive && !playerOnGround
            && !(gravityManager.OrNull()?.isSearchingSurface() ?? false) && !(powersManager.OrNull()?.getteleportCanBeExecutedState() ?? false))
        {
            doAirDash();
        }
    }

    public void setAirDashEnabledState(bool state) => airDashEnabled = state;

    public void doAirDash()
    {
        if (characterRotatingToSurface || (useDashLimit && currentNumberOfDash >= dashLimit) || !airDashEnabled
            || Time.Now <= lastTimeDash + airDashColdDown)
        {
            return;
        }

        // With hardly any input the dash goes where the camera faces in first person, or else
        // where the body faces. Otherwise moveInput is used at its own length, so a longer one
        // pushes harder.
        Vector3 direction = moveInput.Length() < 0.1f ? (firstPersonActive ? cameraRig : Transform).Forward : moveInput;
        if (resetGravityForceOnDash)
        {
            body.Velocity = Vector3.Zero;
        }

        // Multiplying by the mass cancels it out of the impulse: a direction of length 1 and a
        // force of 20 add 20 metres a second to a body of whatever weight.
        body.AddForce(direction * (body.Mass * airDashForce), ForceMode.Impulse);
        lastTimeDash = Time.Now;
        if (pauseGravityForce)
        {
            gravityForcePaused = true;
            lastTimeGravityForcePaused = Time.Now;
            // Marks the pause as the dash's own, so the timer leaves alone a gravity pause that
            // was set elsewhere.
            unpauseGravityForceActive = true;
        }

        if (useDashLimit)
        {
            currentNumberOfDash++;
        }

        if (changeCameraFovOnDash && playerCameraManager.IsAlive())
        {
            playerCameraManager.setMainCameraFovStartAndEnd(
                cameraFovOnDash, playerCameraManager.getOriginalCameraFov(), cameraFovOnDashSpeed);
        }
    }

    private void checkGravityForcePause()
    {
        if (gravityForcePaused && unpauseGravityForceActive && Time.Now > lastTimeGravityForcePaused + gravityForcePausedTime)
        {
            gravityForcePaused = false;
            unpauseGravityForceActive = false;
        }
    }
}
