namespace Tarnwick.Game;

/// <summary>How wide the cameras see while weapons are aimed, and while an armed player runs.</summary>
public sealed class weaponsFieldOfView : ComponentPart<playerWeaponsManager>
{
    private Routine? cameraFovCoroutine;

    public float originalFov { get; private set; }

    public float originalWeaponsCameraFov { get; private set; }

    public bool playerRunningWithNewFov { get; private set; }

    /// <summary>The run has a field of view of its own, which nobody else may change.</summary>
    public bool isPlayerRunningWithNewFov() => playerRunningWithNewFov;

    /// <summary>To the aim of the weapon in the hands, or back.</summary>
    public void changeCameraFov(bool increaseFov)
    {
        if (Owner.hands.held.leading is not { } weapon || Owner.playerCameraManager is not { } camera)
        {
            return;
        }

        disablePlayerRunningState();
        camera.disableZoom();
        camera.setMainCameraFov(increaseFov ? weapon.aimFovValue : camera.getOriginalCameraFov(), weapon.aimFovSpeed);
        changeWeaponsCameraFov(false, originalWeaponsCameraFov, weapon.aimFovSpeed);
    }

    /// <summary>The camera that shows only the weapon: to the target, or (false) back to its own field of view.</summary>
    public void changeWeaponsCameraFov(bool increaseFov, float targetFov, float speed)
    {
        StopRoutine(cameraFovCoroutine);
        cameraFovCoroutine = Owner.view.weaponsCamera is { } camera && camera.IsAlive()
            ? StartRoutine(approach(camera, increaseFov ? targetFov : originalWeaponsCameraFov, speed))
            : null;
    }

    public void setPlayerRunningState(bool state, IKWeaponSystem IKWeaponToUse)
    {
        IKWeaponToUse.setPlayerRunningState(state);
        playerRunningWithNewFov = state;
        if (Owner.playerCameraManager is not { } camera)
        {
            return;
        }

        IKWeaponSystem shown = Owner.pairing.usingDualWeapon ? Owner.hands.held.right ?? IKWeaponToUse : IKWeaponToUse;
        IKWeaponSystem.IKWeaponInfo info = shown.firstPersonWeaponInfo;
        if (state && camera.usingZoomOn)
        {
            changeWeaponsCameraFov(true, originalWeaponsCameraFov, shown.aimFovSpeed);
            camera.disableZoom();
        }

        camera.setMainCameraFov(state ? info.newFovOnRun : camera.getOriginalCameraFov(), info.changeFovSpeed);
    }

    public void disablePlayerRunningState()
    {
        if (Owner.hands.held.leading is { } weapon && (playerRunningWithNewFov || weapon.isPlayerRunning()))
        {
            setPlayerRunningState(false, weapon);
        }
    }

    public void resetPlayerRunningState()
    {
        playerRunningWithNewFov = false;
        Owner.playerCameraManager?.setOriginalCameraFov();
    }

    internal void rememberStart()
    {
        originalFov = Owner.playerCameraManager?.getMainCameraCurrentFov() ?? 0f;
        originalWeaponsCameraFov = Owner.view.weaponsCamera.OrNull()?.FieldOfView ?? 0f;
    }

    /// <summary>A weapon that is drawn into a zoomed view.</summary>
    internal void followZoom()
    {
        if (Owner.playerCameraManager is { } camera && camera.usingZoomOn && (Owner.hands.held.leading != null))
        {
            changeWeaponsCameraFov(true, camera.getMainCameraCurrentFov(), Owner.hands.held.leading.aimFovSpeed);
        }
    }

    private IEnumerator<Wait> approach(Camera camera, float target, float speed)
    {
        while (camera.IsAlive() && !camera.Approach(target, Time.Delta * speed))
        {
            yield return Wait.NextFrame;
        }
    }
}
