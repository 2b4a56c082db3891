/*
 * Stores what the jetpack, fly mode and sphere mode components hand over, and turns the first two
 * into forces and rotation. Equipping or switching overwrites the stored values, even when the
 * state is false. addJetpackForce() and addFlyModeForce() work in physics steps and do nothing
 * unless their mode is in use; for sphere mode just a flag is kept here. Meanwhile checkOnGround()
 * treats a burning jetpack and fly mode as being in the air.
 */
namespace Tarnwick.Game;

/// <summary>Jetpack, fly mode and sphere mode: their own components steer, the character carries them out.</summary>
public sealed partial class playerController
{
    public bool canUseSphereMode;

    private float jetpackForce;
    private float jetpackAirControl;
    private float jetpackAirSpeed;
    private float flyModeForce;
    private float flyModeAirControl;
    private float flyModeTurboSpeed;
    private bool flyModeTurboActive;
    /// <summary>
    /// The last heading flown with input, needed to level the body once the input is gone. It is
    /// zero until the first such flight, which skips the levelling.
    /// </summary>
    private Vector3 lastDirection;

    public bool jetPackEquiped { get; private set; }

    /// <summary>Written by the jetpack while it burns.</summary>
    public bool usingJetpack { get; internal set; }

    public bool flyModeActive { get; private set; }

    public bool sphereModeActive { get; private set; }

    public void equipJetpack(bool state, float force, float newAirControl, float newAirSpeed)
    {
        jetPackEquiped = state;
        jetpackForce = force;
        jetpackAirControl = newAirControl;
        jetpackAirSpeed = newAirSpeed;
    }

    /// <param name="newAirSpeed">Counts for nothing in flight: the force alone sets the speed.</param>
    public void enableOrDisableFlyingMode(bool state, float force, float newAirControl, float newAirSpeed, float turboSpeed)
    {
        flyModeActive = state;
        flyModeForce = force;
        flyModeAirControl = newAirControl;
        flyModeTurboSpeed = turboSpeed;
    }

    public void enableOrDisableFlyModeTurbo(bool state)
    {
        // Stored ahead of the camera check, so turbo also works for a character without a camera.
        flyModeTurboActive = state;
        if (!playerCameraManager.IsAlive())
        {
            return;
        }

        playerCameraManager.changeCameraFov(state);
        if (state)
        {
            playerCameraManager.shakeCamera();
            playerCameraManager.accelerateShake(true);
        }
        else
        {
            playerCameraManager.accelerateShake(false);
            playerCameraManager.stopShakeCamera();
        }
    }

    public void enableOrDisableSphereMode(bool state)
    {
        // The permission guards switching off as well as on, so withdraw it only after sphere mode
        // has ended.
        if (canUseSphereMode)
        {
            sphereModeActive = state;
        }
    }

    private void addJetpackForce()
    {
        if (usingJetpack)
        {
            Vector3 up = Transform.Up;
            // The present speed along up goes into the target, so easing towards it steers
            // sideways without damping the rise or fall.
            Vector3 airMove = (moveInput * jetpackAirSpeed) + currentVelocity.Along(up);
            currentVelocity = Maths.Lerp(currentVelocity, airMove, currentFixedUpdateDeltaTime * jetpackAirControl);
            // gravityForce is negative when it pulls down, hence the minus. A jetpackForce of 1
            // just balances a gravity of that strength, and 2 lifts with as much as gravity pulls.
            body.AddForce(up * (-gravityForce * body.Mass * jetpackForce));
        }
    }

    /// <summary>The body lies along its flight and comes upright again when the stick is let go.</summary>
    private void addFlyModeForce()
    {
        if (!flyModeActive)
        {
            return;
        }

        Vector3 direction = (view.Forward * verticalInput) + (view.Right * horizontalInput);
        // A zero direction has no facing to look along, so the body isn't turned for it.
        if (isMoving && direction != Vector3.Zero)
        {
            // Look alone would keep the body upright, facing its course; the 90 degree pitch lays
            // it down along the flight.
            turnInFlight(Rotation.Look(direction, cameraRig.Up) * Rotation.Euler(90f, 0f, 0f));
            lastDirection = direction;
        }

        if (!isPlayerMoving(0.9f) && lastDirection != Vector3.Zero)
        {
            // Dropping Y takes the climb out of the heading: (3, 4, 0) becomes (3, 0, 0), so the
            // body levels out still facing its course.
            turnInFlight(Rotation.Look(lastDirection with { Y = 0f }, cameraRig.Up));
        }

        // Without input the direction is zero and no force is added. Unlike the jetpack's, this
        // force isn't scaled by mass, so a heavier body gains speed more slowly.
        body.AddForce(direction * (flyModeForce * (flyModeTurboActive ? flyModeTurboSpeed : 1f)));
    }

    private void turnInFlight(Quaternion target) =>
        Transform.Rotation = Rotation.Slerp(Transform.Rotation, target, flyModeAirControl * currentFixedUpdateDeltaTime);
}
