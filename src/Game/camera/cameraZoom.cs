namespace Tarnwick.Game;

/// <summary>Zoom and other changes of the field of view.</summary>
public sealed class cameraZoom : ComponentPart<playerCamera>
{
    /// <summary>Degrees a second.</summary>
    public float zoomSpeed = 120f;

    /// <summary>Degrees a second of the wider view in sprints and falls.</summary>
    public float fovChangeSpeed;

    private float? targetFov;
    private float targetFovSpeed;
    private float? startFov;
    private float? endFov;
    private bool returns;
    private float startAndEndFovSpeed;
    private Routine? zoomDuration;

    /// <summary>He sees from elsewhere, or looks at a device.</summary>
    private bool isLent;

    public bool usingZoomOn { get; private set; }

    public bool usingZoomOff { get; private set; }

    public bool fieldOfViewChanging => targetFov != null;

    public bool isFOVChanging() => fieldOfViewChanging;

    public void setMainCameraFov(float targetValue, float speed)
    {
        startFov = endFov = null;
        targetFov = targetValue;
        targetFovSpeed = speed;
    }

    public void setOriginalCameraFov() => setMainCameraFov(Owner.states.lerpState.initialFovValue, zoomSpeed);

    /// <summary>There and back to what the view has by then: he may have landed meanwhile.</summary>
    internal void widen(float wide, float speed)
    {
        setMainCameraFovStartAndEnd(wide, presentFov, speed);
        returns = true;
    }

    /// <summary>There and back again.</summary>
    public void setMainCameraFovStartAndEnd(float startTargetValue, float endTargetValue, float speed)
    {
        returns = false;
        startFov = startTargetValue;
        endFov = endTargetValue;
        startAndEndFovSpeed = speed;
    }

    public void stopFovChangeCoroutine() => targetFov = null;

    [ActsOnce]
    public void quickChangeFovValue(float targetValue)
    {
        targetFov = null;
        if (Owner.mainCamera.IsAlive())
        {
            Owner.mainCamera.FieldOfView = targetValue;
        }
    }

    public float getMainCameraCurrentFov() => Owner.mainCamera.OrNull()?.FieldOfView ?? 0f;

    public float getOriginalCameraFov() => Owner.states.lerpState.initialFovValue;

    /// <summary>What the view has while nothing passes: wider in a sprint.</summary>
    internal float presentFov => usingZoomOn ? Owner.states.lerpState.minFovValue
        : isWide ? Owner.states.lerpState.maxFovValue : Owner.states.lerpState.initialFovValue;

    /// <summary>Cameras of the level don't mind how fast somebody comes.</summary>
    private bool isWide => usingZoomOff && Owner.showsCharacter;

    /// <summary>The wider view of sprints, falls and fast flight.</summary>
    [ActsOnce]
    public void changeCameraFov(bool state)
    {
        if (!Owner.settings.enableMoveAwayInAir || !Owner.showsCharacter || isFovTaken())
        {
            usingZoomOff &= state;
            return;
        }

        usingZoomOff = state;
        float target = state ? Owner.states.lerpState.maxFovValue : Owner.states.lerpState.initialFovValue;
        float speed = usingZoomOn ? zoomSpeed : fovChangeSpeed;
        if (usingZoomOn)
        {
            changeWeaponsFov(false, target);
        }

        setMainCameraFov(target, speed);
        disableZoom();
    }

    [ActsOnce]
    public void setZoom(bool state)
    {
        if (Owner.playerControllerManager is { aimingInFirstPerson: true })
        {
            return;
        }

        // Who rides sees through the lens of his vehicle.
        state &= !Owner.loan.isAway;
        setUsingZoomOnValue(state);
        float target = state ? Owner.states.lerpState.minFovValue : Owner.states.lerpState.initialFovValue;
        setMainCameraFov(target, zoomSpeed);
        changeWeaponsFov(state, target);
        Owner.turning.setZoomSpeeds(state);
    }

    /// <summary>Ends the zoom and leaves the field of view to whoever calls.</summary>
    [ActsOnce]
    public void disableZoom()
    {
        if (usingZoomOn)
        {
            setUsingZoomOnValue(false);
            Owner.turning.setOriginalRotationSpeed();
        }
    }

    public bool isUsingZoom() => usingZoomOn;

    public void setUsingZoomOnValue(bool value)
    {
        usingZoomOn = value;
        setScannerManagerState(value);
    }

    /// <summary>Allows or forbids the zoom for a while.</summary>
    public void setZoomStateDuration(bool currentState, float duration, bool nextState)
    {
        StopRoutine(zoomDuration);
        zoomDuration = StartRoutine(keepZoomState(currentState, duration, nextState));
    }

    public void setScannerManagerState(bool state)
    {
        foreach (IViewFollower follower in Owner.views.findFollowers())
        {
            follower.followZoom(state);
        }
    }

    public void inputZoom()
    {
        if (!Owner.modes.cameraCanBeUsed)
        {
            return;
        }

        if (Owner.lockedView.previousLockedCameraAxisInfo is { } lockedView)
        {
            Owner.lockedZoom.toggle(lockedView);
        }
        else if (Owner.settings.zoomEnabled && Owner.playerControllerManager?.isFree(claims.camera) != false)
        {
            setZoom(!usingZoomOn);
        }
    }

    /// <summary>
    /// A new view brings its own field of view, and ends the zoom. What is wide for its speed stays so, unless somebody aims.
    /// </summary>
    internal void showNewState()
    {
        if (!Owner.mainCamera.IsAlive() || (!fieldOfViewChanging && Owner.mainCamera.FieldOfView == Owner.states.lerpState.initialFovValue))
        {
            return;
        }

        Owner.lockedZoom.forget();
        if (usingZoomOn)
        {
            setZoom(false);
        }
        else
        {
            playerCamera.cameraStateInfo state = Owner.states.lerpState;
            bool staysWide = isWide && Owner.playerControllerManager is not { playerIsAiming: true };
            setMainCameraFov(MathF.Max(state.initialFovValue, staysWide ? state.maxFovValue : 0f), state.fovTransitionSpeed);
        }
    }

    internal void change(float deltaTime)
    {
        followLoan();
        if (targetFov is { } target && approachFov(target, targetFovSpeed * deltaTime))
        {
            targetFov = null;
        }

        if (startFov is { } start)
        {
            startFov = approachFov(start, startAndEndFovSpeed * deltaTime) ? null : start;
        }
        else if (endFov is { } end && approachFov(returns ? presentFov : end, startAndEndFovSpeed * deltaTime))
        {
            endFov = null;
        }
    }

    /// <summary>A view that somebody lends brings its own lens, unless he has chosen one for it.</summary>
    private void followLoan()
    {
        bool isNow = Owner.loan.isAway || !Owner.slide.isHome || isAtDevice;
        if (isNow == isLent)
        {
            return;
        }

        isLent = isNow;
        float usual = Owner.states.find(Owner.states.defaultThirdPersonStateName)?.initialFovValue ?? presentFov;

        // Whoever is back at once is still on the way to the other lens.
        bool isOwn = targetFov is not { } target || target == presentFov || target == usual;
        if (isLent && usingZoomOn)
        {
            setZoom(false);
        }

        if (isOwn && !Owner.loan.isAway)
        {
            setMainCameraFov(isLent ? usual : presentFov, zoomSpeed);
        }
    }

    /// <summary>In the level's own views, menus change nothing, but what he holds before his eyes does.</summary>
    private bool isAtDevice => Owner.playerControllerManager is { } user && !user.isFree(claims.atDevice) && user.isFree(claims.driving)
        && (Owner.showsCharacter || user.Get<usingDevicesSystem>() is { examination.examiningObject: true });

    private bool isFovTaken() =>
        Owner.playerControllerManager is { aimingInFirstPerson: true } || (Owner.weaponsManager?.playerRunningWithNewFov ?? false);

    private void changeWeaponsFov(bool state, float target)
    {
        if (Owner.weaponsManager.IsAlive() && Owner.weaponsManager.carryingWeaponInFirstPerson)
        {
            Owner.weaponsManager.changeWeaponsCameraFov(state, target, zoomSpeed);
        }
    }

    private IEnumerator<Wait> keepZoomState(bool state, float duration, bool nextState)
    {
        Owner.settings.zoomEnabled = state;
        yield return Wait.Seconds(duration);
        setZoom(false);
        Owner.settings.zoomEnabled = nextState;
    }

    private bool approachFov(float target, float change) => Owner.mainCamera!.Approach(target, change);
}
