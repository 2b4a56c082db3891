/*
 * Applies a zone's camera settings in two steps: changeView picks the view and whether it may be
 * switched, and changeTarget later sets the look-at point and zoom. The trigger changes weapons
 * and gravity between the two. Without a living camera manager nothing happens.
 */
namespace Tarnwick.Game;

/// <summary>From where the player sees the world, and what it looks at.</summary>
public sealed class viewChanges : ComponentPart<changePlayerStateOnTriggerSystem>
{
    public bool setCameraViewState;
    public bool setCameraToFirstPerson;
    public bool setActionToChangeBetweenViewsState;
    public bool actionToChangeBetweenViewsState;
    public bool setLookAtPointState;
    public bool lookAtPointState;
    public Transform? pointToLook;
    public bool setMaxDistanceToFindTarget;
    public float maxDistanceToFindTarget;
    public bool setLookAtPointSpeed;
    public float lookAtPointSpeed;
    public bool useDurationToLookAtPoint;
    public float durationToLookAtPoint;
    public bool enableLookAtPointStateAfterDuration;
    public bool setCameraZoomState;
    public bool cameraZoomState;
    public bool useCameraZoomDuration;
    public float cameraZoomDuration;
    public bool enableCameraZoonInputAfterDuration;

    /// <summary>
    /// Makes the trigger note its zone in the player's habits, because the permission to switch
    /// views is to outlast the visit.
    /// </summary>
    internal bool isLasting => setActionToChangeBetweenViewsState;

    internal void changeView(playerController player)
    {
        if (setCameraViewState)
        {
            player.playerCameraManager.OrNull()?.changeCameraToThirdOrFirstView(setCameraToFirstPerson);
        }

        changeFreedom(player);
    }

    /// <summary>
    /// Stands apart from changeView so that tellAgain can repeat the permission alone, without
    /// forcing the view again in a loaded game.
    /// </summary>
    internal void changeFreedom(playerController player)
    {
        if (setActionToChangeBetweenViewsState)
        {
            player.playerCameraManager.OrNull()?.enableOrDisableChangeCameraView(actionToChangeBetweenViewsState);
        }
    }

    internal void changeTarget(playerController player)
    {
        if (player.playerCameraManager.OrNull() is not { } rig)
        {
            return;
        }

        if (setLookAtPointState)
        {
            lookAtPoint(rig);
        }

        if (setCameraZoomState)
        {
            rig.setZoom(cameraZoomState);
            if (useCameraZoomDuration)
            {
                // The duration counts only when the zoom itself is being set; the false passed
                // here is the state for its end, not the one set above.
                rig.setZoomStateDuration(false, cameraZoomDuration, enableCameraZoonInputAfterDuration);
            }
        }
    }

    /// <summary>The view only finds a target while it may look for one; afterwards it keeps to this point.</summary>
    private void lookAtPoint(playerCamera rig)
    {
        // Looking is allowed before the point is handed over and forbidden again after it. With
        // lookAtPointState false both steps are skipped and only the manual call passes the false
        // on.
        if (lookAtPointState)
        {
            rig.setLookAtTargetEnabledState(true);
        }

        // Must precede the manual call so that the point is sought with this distance; the last
        // step puts the original distance back, so the change is only borrowed.
        if (setMaxDistanceToFindTarget)
        {
            rig.setMaxDistanceToFindTargetValue(maxDistanceToFindTarget);
        }

        rig.setLookAtTargetStateManual(lookAtPointState, pointToLook);
        if (lookAtPointState)
        {
            rig.setLookAtTargetEnabledState(false);
        }

        if (setLookAtPointSpeed)
        {
            rig.setLookAtTargetSpeedValue(lookAtPointSpeed);
        }

        if (useDurationToLookAtPoint)
        {
            rig.setLookAtTargetEnabledStateDuration(false, durationToLookAtPoint, enableLookAtPointStateAfterDuration);
        }

        if (setMaxDistanceToFindTarget)
        {
            rig.setOriginalmaxDistanceToFindTargetValue();
        }
    }
}
