/*
 * Blends the view in use, currentState, toward the wanted one, lerpState, and puts pivot and
 * camera straight at offsets taken from either. Blending writes only into the state object; the
 * transforms move here only through placeCamera. To cut to the wanted view, copy the state first
 * and place the transforms afterwards.
 */
namespace Tarnwick.Game;

/// <summary>Going from one view to another.</summary>
public sealed partial class playerCamera
{
    /// <summary>Moves a view toward another one by a part of the way.</summary>
    public void slerpCameraState(cameraStateInfo to, cameraStateInfo from, float time)
    {
        // The name, the field-of-view values and the original offset switch whole on the first
        // call, while the other offsets and the limits ease. Repeated calls cover the same part of
        // what is left: from 0 to 8 at 0.5 gives 4, then 6.
        to.Name = from.Name;
        to.camPositionOffset = Maths.Lerp(to.camPositionOffset, from.camPositionOffset, time);
        to.pivotPositionOffset = Maths.Lerp(to.pivotPositionOffset, from.pivotPositionOffset, time);
        to.pivotParentPossitionOffset = Maths.Lerp(to.pivotParentPossitionOffset, from.pivotParentPossitionOffset, time);
        to.yLimits = Maths.Lerp(to.yLimits, from.yLimits, time);
        to.initialFovValue = from.initialFovValue;
        to.fovTransitionSpeed = from.fovTransitionSpeed;
        to.maxFovValue = from.maxFovValue;
        to.minFovValue = from.minFovValue;
        to.originalCamPositionOffset = from.originalCamPositionOffset;
    }

    public void slerpCameraStateAtOnce(cameraStateInfo to, cameraStateInfo from) => slerpCameraState(to, from, 1f);

    public void resetCurrentCameraStateAtOnce() => slerpCameraStateAtOnce(currentState, lerpState);

    /// <summary>For seats and the like, which place the camera themselves.</summary>
    public void configureCurrentLerpState(Vector3 pivotOffset, Vector3 cameraOffset)
    {
        // Only the goal changes; currentState and the transforms stay until they are blended or
        // placed.
        lerpState.pivotPositionOffset = pivotOffset;
        lerpState.camPositionOffset = cameraOffset;
    }

    public void configureCameraAndPivotPositionAtOnce() => placeCamera(currentState.pivotPositionOffset, currentState.camPositionOffset);

    public void resetMainCameraTransformLocalPosition() => placeCamera(null, lerpState.camPositionOffset);

    public void resetPivotCameraTransformLocalPosition() => placeCamera(lerpState.pivotPositionOffset, null);

    /// <summary>
    /// A null offset leaves that transform where it is.
    /// </summary>
    private void placeCamera(Vector3? pivotOffset, Vector3? cameraOffset)
    {
        if (pivotOffset is { } pivot && pivotCameraTransform.IsAlive())
        {
            pivotCameraTransform.LocalPosition = pivot;
        }

        if (cameraOffset is { } camera && mainCameraTransform.IsAlive())
        {
            mainCameraTransform.LocalPosition = camera;
        }
    }
}
