/*
 * Runs the visor's camera: its field of view, its scan range and the objects shown with it.
 * prepare has to come first, since it stores the starting angle and range that later calls return
 * to. The zoom and mode methods choose a target angle, and ease starts a routine that brings the
 * camera there frame by frame. That routine also shows the glass while the mode is on, and hides
 * it once the closing movement has ended.
 */
namespace Tarnwick.Game;

/// <summary>The visor's own camera, with what only it shows, and how far it reaches.</summary>
public sealed class visorEye : ComponentPart<scannerSystem>
{
    /// <summary>Draws over the player's picture. What it draws, nobody sees without the visor.</summary>
    public Camera? scannerMainCamera;
    public SceneObject? scannerCameraUI;
    public SceneObject? scannerHUD;
    public bool infiniteScanDistance;
    public float scanDistance;
    public bool scanDistanceAffectedByZoom;
    public float scanDistanceExtraWithZoom;
    public float initialCameraFov;
    public float zoomCameraFov;

    /// <summary>Degrees a second.</summary>
    public float fovChangeSpeed;

    private float originalScannerCameraFov;
    private float targetScannerCameraFov;
    private float originalScanDistance;
    private Routine? fovChange;

    public bool zoomActive { get; private set; }

    public float distanceToScan { get; private set; }

    /// <summary>The player's view zooms in or out.</summary>
    public void enableOrDisableScannerZoom(bool value)
    {
        playerCamera? rig = Owner.playerCameraManager;
        // The player's own zoom keeps this true even when value is false.
        zoomActive = value || rig?.usingZoomOn == true;
        // The first match wins. In the second case rig can't be null, because with value false
        // only a rig that zooms makes zoomActive true.
        targetScannerCameraFov = value ? zoomCameraFov
            : zoomActive ? rig!.getMainCameraCurrentFov()
            : Owner.scannerModeIsActivated ? initialCameraFov : originalScannerCameraFov;
        checkScanDistance(value);
        ease();
    }

    public void checkScanDistance(bool value)
    {
        if (scanDistanceAffectedByZoom)
        {
            // Counts from the stored range, so repeated calls don't add up: 20 with 10 extra gives
            // 30 each time, and infinity stays infinite.
            distanceToScan = value ? originalScanDistance + scanDistanceExtraWithZoom : originalScanDistance;
        }
    }

    public void enableOrDisableScannerCameraComponents(bool state)
    {
        scannerMainCamera.OrNull()?.Enabled = state;
        showGlass(state);
    }

    internal void showGlass(bool state)
    {
        scannerCameraUI.OrNull()?.SetActive(state);
        scannerHUD.OrNull()?.SetActive(state);
    }

    public void checkScannerCameraFov()
    {
        if (zoomActive)
        {
            enableOrDisableScannerZoom(Owner.scannerModeIsActivated);
            return;
        }

        targetScannerCameraFov = Owner.scannerModeIsActivated ? initialCameraFov : originalScannerCameraFov;
        ease();
    }

    internal void prepare()
    {
        distanceToScan = originalScanDistance = infiniteScanDistance ? float.PositiveInfinity : scanDistance;
        enableOrDisableScannerCameraComponents(false);
        if (scannerMainCamera.IsAlive())
        {
            originalScannerCameraFov = scannerMainCamera.FieldOfView;
            if (Owner.mainCamera.OrNull() is { } main)
            {
                // Takes the visor's layers out of the main camera: 0111 there and 0100 here leave
                // 0011.
                main.Layers = ~(~main.Layers | scannerMainCamera.Layers);
            }
        }
    }

    private void ease()
    {
        // Two routines at once would both move the angle, and the older could hide the glass too
        // early.
        StopRoutine(fovChange);
        fovChange = scannerMainCamera.IsAlive() && (Owner.scannerSystemEnabled || scannerMainCamera.Enabled)
            ? StartRoutine(easeTo(scannerMainCamera)) : null;
    }

    private IEnumerator<Wait> easeTo(Camera eye)
    {
        if (Owner.scannerModeIsActivated)
        {
            enableOrDisableScannerCameraComponents(true);
        }

        while (eye.IsAlive() && !eye.Approach(targetScannerCameraFov, Time.Delta * fovChangeSpeed))
        {
            yield return Wait.NextFrame;
        }

        // Asked again after the wait, since the mode may have changed meanwhile.
        if (!Owner.scannerModeIsActivated)
        {
            enableOrDisableScannerCameraComponents(false);
        }
    }
}
