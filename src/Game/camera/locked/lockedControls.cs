/*
 * Applies the settings of a locked view to the character, the turning and the view's followers,
 * and takes them back afterwards. begin has to run before the first view, because giveBack
 * restores the pitch limit that it stored. take may follow take without a giveBack between them,
 * so the fields remember what earlier views have switched on.
 */
namespace Tarnwick.Game;

/// <summary>What a locked view changes about walking, aiming and pointing, and how it was before.</summary>
public sealed class lockedControls : ComponentPart<playerCamera>
{
    private bool limitedPitchBefore;
    private bool usingPlayerNavMeshPreviously;
    private bool usingSetTransparentSurfacesPreviously;
    private bool hasChangedRootMotion;

    /// <summary>
    /// Stored here and not in take, where a second view would store the value that the first had
    /// set.
    /// </summary>
    internal void begin() => limitedPitchBefore = Owner.turning.horizontalCameraLimitActiveOnGround;

    internal void take(lockedCameraSystem.cameraAxis view)
    {
        playerController? character = Owner.playerControllerManager;
        Owner.turning.horizontalCameraLimitActiveOnGround = !view.use2_5dView;
        character?.set3dOr2_5dWorldType(!view.use2_5dView);
        character?.setLockedCameraState(true, view.useTankControls, view.useRelativeMovementToLockedCamera);
        steerByPointing(view.usePointAndClickSystem);
        changeRootMotion(view.changeRootMotionActive ? view.useRootMotionActive : null);
        seeThrough(view.useTransparetSurfaceSystem);
    }

    internal void giveBack()
    {
        playerController? character = Owner.playerControllerManager;
        Owner.directions.leave();
        Owner.flatWorld.leave();
        Owner.limits.clear();
        Owner.turning.horizontalCameraLimitActiveOnGround = limitedPitchBefore;
        character?.set3dOr2_5dWorldType(true);
        character?.setLockedCameraState(false, false, false);
        steerByPointing(false);
        seeThrough(false);
        changeRootMotion(null);
    }

    /// <summary>None brings back what the character had before the first view that changed it.</summary>
    private void changeRootMotion(bool? wanted)
    {
        if (wanted is { } state)
        {
            Owner.playerControllerManager?.setUseRootMotionActiveState(state);
        }
        else if (hasChangedRootMotion)
        {
            Owner.playerControllerManager?.setOriginalUseRootMotionActiveState();
        }

        hasChangedRootMotion = wanted != null;
    }

    private void steerByPointing(bool state)
    {
        // Followers hear of a change only, so views that agree don't tell them twice.
        if (state != usingPlayerNavMeshPreviously)
        {
            usingPlayerNavMeshPreviously = state;
            foreach (IViewFollower follower in Owner.views.findFollowers())
            {
                follower.steerByPointing(state);
            }
        }
    }

    private void seeThrough(bool state)
    {
        // A repeated true is passed on again, unlike in steerByPointing; false is passed on only
        // after a true.
        if (state || usingSetTransparentSurfacesPreviously)
        {
            usingSetTransparentSurfacesPreviously = state;
            foreach (IViewFollower follower in Owner.views.findFollowers())
            {
                follower.seeThrough(state);
            }
        }
    }
}
