/*
 * Switches the rig between its views by choosing state names for setCameraState, while flags
 * remember crouching, aiming and stepping back. A request to change view goes to powersManager;
 * activateFirstPersonCamera and deactivateFirstPersonCamera carry the change out through
 * changeView, which sets the flag, picks a state, tells the other components and may raise an
 * event. Crouching and aiming also work on a locked camera, but without the free camera's crouch
 * and shoulder states.
 */
namespace Tarnwick.Game;

/// <summary>First and third person, crouching, aiming and stepping back.</summary>
public sealed partial class playerCamera
{
    public bool useEventOnThirdFirstPersonViewChange;
    public SceneEvent setThirdPersonEvent = new();
    public SceneEvent setFirstPersonEvent = new();

    /// <summary>What level tools call to prepare a character for one view.</summary>
    public SceneEvent setThirdPersonInEditorEvent = new();
    public SceneEvent setFirstPersonInEditorEvent = new();

    public bool crouching { get; private set; }

    public bool aimingInThirdPerson { get; private set; }

    public bool moveAwayActive { get; private set; }

    /// <summary>
    /// Worked out on each read from firstPersonActive, so that flag has to be set before the name
    /// is used.
    /// </summary>
    private string standingStateName => firstPersonActive ? defaultFirstPersonStateName : defaultThirdPersonStateName;

    private string crouchingStateName => firstPersonActive ? defaultFirstPersonCrouchStateName : defaultThirdPersonCrouchStateName;

    public bool isFirstPersonActive() => firstPersonActive;

    public void activateFirstPersonCamera() => changeView(true);

    public void deactivateFirstPersonCamera() => changeView(false);

    /// <summary>Goes to first (true) or third person, if the rig isn't there yet.</summary>
    public void changeCameraToThirdOrFirstView(bool state)
    {
        if (state != firstPersonActive)
        {
            changeCameraToThirdOrFirstView();
        }
    }

    /// <summary>Asks the powers, which may have reasons against it; the gravity component then brings the rig over.</summary>
    public void changeCameraToThirdOrFirstView() => powersManager.OrNull()?.changeCameraToThirdOrFirstView();

    public bool isChangeCameraViewEnabled() => changeCameraViewEnabled;

    public void enableOrDisableChangeCameraView(bool state) => changeCameraViewEnabled = state;

    public void crouch(bool isCrouching)
    {
        // A locked camera keeps its state, yet the flags below still change, so a later changeView
        // knows to pick the crouched state.
        if (isCameraTypeFree())
        {
            setCameraState(isCrouching ? crouchingStateName : standingStateName);
        }

        moveAwayActive &= !isCrouching;
        crouching = isCrouching;
    }

    /// <summary>Steps back to see more, or returns. A crouching character stands up for it.</summary>
    public void moveAwayCamera()
    {
        if (!isCameraTypeFree() || aimingInThirdPerson || firstPersonActive
            || (playerControllerManager.OrNull()?.isPlayerOnZeroGravityMode() ?? false))
        {
            return;
        }

        if (playerControllerManager is { crouching: true })
        {
            playerControllerManager.crouch();
            // The call above may leave the character crouching. The step back is then given up
            // before moveAwayActive or the state has changed.
            if (playerControllerManager.crouching)
            {
                return;
            }
        }

        moveAwayActive = !moveAwayActive;
        setCameraState(moveAwayActive ? defaultMoveCameraAwayStateName : defaultThirdPersonStateName);
    }

    public void inputMoveCamerAway()
    {
        // These limits hold for the player's key only; moveAwayCamera itself checks neither
        // cameraCanBeUsed nor the setting.
        if (isCameraTypeFree() && cameraCanBeUsed && settings.moveAwayCameraEnabled)
        {
            moveAwayCamera();
        }
    }

    public bool isMoveAwayCameraActive() => moveAwayActive;

    public void activateAiming(otherPowers.aimSideType side)
    {
        aimingInThirdPerson = true;
        if (isCameraTypeFree())
        {
            changeAimSide(side);
        }
        else
        {
            setCameraState(defaultLockedCameraStateName);
        }

        // Taken anew at the start of each aim, so that addTilt measures vertical tilt from how the
        // device is held now. It does nothing unless settings.useAcelerometer is on.
        calibrateAccelerometer();
        moveAwayActive = false;
    }

    public void deactivateAiming()
    {
        aimingInThirdPerson = false;
        setCameraState(isCameraTypeFree() ? defaultThirdPersonStateName : defaultLockedCameraStateName);
    }

    /// <summary>
    /// Any value other than Right gets the left shoulder.
    /// </summary>
    public void changeAimSide(otherPowers.aimSideType value) =>
        setCameraState(value == otherPowers.aimSideType.Right ? defaultThirdPersonAimRightStateName : defaultThirdPersonAimLeftStateName);

    public void setThirdPersonInEditor() => setThirdPersonInEditorEvent.Raise();

    public void setFirstPersonInEditor() => setFirstPersonInEditorEvent.Raise();

    private void changeView(bool firstPerson)
    {
        // Has to come first: the state names and showView below read this flag.
        firstPersonActive = firstPerson;
        // Entering first person ends a step back, while going to third person leaves the flag as
        // it was.
        moveAwayActive &= !firstPerson;
        setCameraState(crouching ? crouchingStateName : standingStateName);
        showView();
        if (useEventOnThirdFirstPersonViewChange)
        {
            (firstPerson ? setFirstPersonEvent : setThirdPersonEvent).Raise();
        }
    }

    /// <summary>Tells everybody who looks different from inside the head.</summary>
    private void showView()
    {
        playerController? character = playerControllerManager.OrNull();
        character?.checkAnimatorIsEnabled(firstPersonActive);
        characterStateIconManager.OrNull()?.checkCharacterStateIconForViewChange();
        character?.setFootStepManagerState(firstPersonActive);
        grabObjectsManager.OrNull()?.checkPhysicalObjectGrabbedPosition(firstPersonActive);
        character?.setFirstPersonViewActiveState(firstPersonActive);
        // The mesh gets the opposite of the view flag: in first person it is told false, so the
        // body does not fill the picture.
        character?.setCharacterMeshGameObjectState(!firstPersonActive);
    }
}
