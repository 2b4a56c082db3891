/*
 * Changes the camera's field of view over time and keeps zoom, turning speeds, scanner and weapon
 * camera in step with it. Callers only set a target: either a single one, or a start and an end
 * that are reached one after the other. changeFieldOfView then moves the camera a little on each
 * call and clears a target once it is reached. setZoom and changeCameraFov both build on
 * setMainCameraFov, so the later call replaces the target of the earlier one.
 */
namespace Tarnwick.Game;

/// <summary>Zoom and other changes of the field of view.</summary>
public sealed partial class playerCamera
{
    /// <summary>Degrees a second.</summary>
    public float zoomSpeed = 120f;

    /// <summary>Degrees a second of the wider view in sprints and falls.</summary>
    public float fovChangeSpeed;

    /// <summary>
    /// Null means that no single change is under way; the same goes for startFov and endFov below.
    /// </summary>
    private float? targetFov;
    private float targetFovSpeed;
    private float? startFov;
    private float? endFov;
    private float startAndEndFovSpeed;
    private Routine? zoomDuration;

    public bool usingZoomOn { get; private set; }

    public bool usingZoomOff { get; private set; }

    /// <summary>
    /// Covers the single target only; a change made with setMainCameraFovStartAndEnd does not show
    /// here.
    /// </summary>
    public bool fieldOfViewChanging => targetFov != null;

    public bool isFOVChanging() => fieldOfViewChanging;

    public void setMainCameraFov(float targetValue, float speed)
    {
        // A new single target cancels a pending there-and-back, which would otherwise pull the
        // view elsewhere in the same step.
        startFov = endFov = null;
        targetFov = targetValue;
        targetFovSpeed = speed;
    }

    public void setOriginalCameraFov() => setMainCameraFov(lerpState.initialFovValue, zoomSpeed);

    /// <summary>There and back again.</summary>
    public void setMainCameraFovStartAndEnd(float startTargetValue, float endTargetValue, float speed)
    {
        startFov = startTargetValue;
        endFov = endTargetValue;
        startAndEndFovSpeed = speed;
    }

    public void stopFovChangeCoroutine() => targetFov = null;

    public void quickChangeFovValue(float targetValue)
    {
        // Without this the next step would glide away from the value set here.
        targetFov = null;
        if (mainCamera.IsAlive())
        {
            mainCamera.FieldOfView = targetValue;
        }
    }

    /// <summary>
    /// Gives 0 when there is no camera, so callers should not take the result for a usable angle
    /// unchecked.
    /// </summary>
    public float getMainCameraCurrentFov() => mainCamera.OrNull()?.FieldOfView ?? 0f;

    public float getOriginalCameraFov() => lerpState.initialFovValue;

    /// <summary>The wider view of sprints, falls and fast flight.</summary>
    public void changeCameraFov(bool state)
    {
        if (!settings.enableMoveAwayInAir || isFovTaken())
        {
            return;
        }

        usingZoomOff = state;
        float target = state ? lerpState.maxFovValue : lerpState.initialFovValue;
        // Read before disableZoom clears usingZoomOn: coming out of a zoom uses the zoom's speed,
        // otherwise fovChangeSpeed.
        float speed = usingZoomOn ? zoomSpeed : fovChangeSpeed;
        if (usingZoomOn)
        {
            changeWeaponsFov(false, target);
        }

        setMainCameraFov(target, speed);
        // Comes after the new target is set and does not touch it; only the zoom flag, scanner and
        // turning speeds go back.
        disableZoom();
    }

    public void setZoom(bool state)
    {
        // Ignores both directions while aiming in first person, so a call with false does not end
        // a zoom then either.
        if (playerControllerManager is { aimingInFirstPerson: true })
        {
            return;
        }

        setUsingZoomOnValue(state);
        float target = state ? lerpState.minFovValue : lerpState.initialFovValue;
        setMainCameraFov(target, zoomSpeed);
        changeWeaponsFov(state, target);
        if (firstPersonActive)
        {
            // Only the speeds of the view in use are switched.
            firstPersonVerticalRotationSpeed = state ? firstPersonVerticalRotationSpeedZoomIn : originalFirstPersonVerticalRotationSpeed;
            firstPersonHorizontalRotationSpeed = state ? firstPersonHorizontalRotationSpeedZoomIn : originalFirstPersonHorizontalRotationSpeed;
        }
        else
        {
            thirdPersonVerticalRotationSpeed = state ? thirdPersonVerticalRotationSpeedZoomIn : originalThirdPersonVerticalRotationSpeed;
            thirdPersonHorizontalRotationSpeed = state ? thirdPersonHorizontalRotationSpeedZoomIn : originalThirdPersonHorizontalRotationSpeed;
        }
    }

    /// <summary>Ends the zoom and leaves the field of view to whoever calls.</summary>
    public void disableZoom()
    {
        if (usingZoomOn)
        {
            setUsingZoomOnValue(false);
            setOriginalRotationSpeed();
        }
    }

    public bool isUsingZoom() => usingZoomOn;

    /// <summary>
    /// Sets the flag and the scanner only; field of view and turning speeds are up to the caller.
    /// </summary>
    public void setUsingZoomOnValue(bool value)
    {
        usingZoomOn = value;
        setScannerManagerState(value);
    }

    /// <summary>Allows or forbids the zoom for a while.</summary>
    public void setZoomStateDuration(bool currentState, float duration, bool nextState)
    {
        // An earlier routine still waiting would otherwise end this period too soon and write its
        // own nextState over the setting.
        StopRoutine(zoomDuration);
        zoomDuration = StartRoutine(keepZoomState(currentState, duration, nextState));
    }

    public void setScannerManagerState(bool state) => scannerManager.OrNull()?.enableOrDisableScannerZoom(state);

    public void inputZoom()
    {
        if (isCameraTypeFree() && cameraCanBeUsed && settings.zoomEnabled)
        {
            setZoom(!usingZoomOn);
        }
    }

    private bool isFovTaken() =>
        playerControllerManager is { aimingInFirstPerson: true } || (weaponsManager.OrNull()?.isPlayerRunningWithNewFov() ?? false);

    private void changeWeaponsFov(bool state, float target)
    {
        // The speed passed on is always zoomSpeed. That matches the camera, since changeCameraFov
        // calls this only while zoomed, when it uses zoomSpeed as well.
        if (weaponsManager.IsAlive() && weaponsManager.carryingWeaponInFirstPerson)
        {
            weaponsManager.changeWeaponsCameraFov(state, target, zoomSpeed);
        }
    }

    private IEnumerator<Wait> keepZoomState(bool state, float duration, bool nextState)
    {
        settings.zoomEnabled = state;
        yield return Wait.Seconds(duration);
        // The zoom is ended whatever nextState says; nextState only decides whether inputZoom
        // works afterwards.
        setZoom(false);
        settings.zoomEnabled = nextState;
    }

    private void changeFieldOfView(float deltaTime)
    {
        // Speed times time limits each step: at 120 degrees a second and 0.02 seconds, the view
        // moves by at most 2.4 degrees.
        if (targetFov is { } target && approachFov(target, targetFovSpeed * deltaTime))
        {
            targetFov = null;
        }

        // The end target has to wait until startFov is null, so the way back begins on the call
        // after the start value was reached.
        if (startFov is { } start)
        {
            startFov = approachFov(start, startAndEndFovSpeed * deltaTime) ? null : start;
        }
        else if (endFov is { } end && approachFov(end, startAndEndFovSpeed * deltaTime))
        {
            endFov = null;
        }
    }

    /// <summary>
    /// The exact comparison works because MoveTowards returns the target itself once it is within
    /// reach. A camera must exist here.
    /// </summary>
    private bool approachFov(float target, float change) =>
        (mainCamera!.FieldOfView = Maths.MoveTowards(mainCamera.FieldOfView, target, change)) == target;
}
