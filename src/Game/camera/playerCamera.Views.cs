namespace Tarnwick.Game;

/// <summary>First and third person, crouching, aiming and stepping back.</summary>
public sealed partial class playerCamera
{
    public bool useEventOnThirdFirstPersonViewChange;
    public SceneEvent setThirdPersonEvent = new();
    public SceneEvent setFirstPersonEvent = new();

    public bool crouching { get; private set; }

    public bool aimingInThirdPerson { get; private set; }

    public bool moveAwayActive { get; private set; }

    public bool isFirstPersonActive() => firstPersonActive;

    public void activateFirstPersonCamera() { }

    public void deactivateFirstPersonCamera() { }

    /// <summary>Goes to first (true) or third person, if the rig isn't there yet.</summary>
    public void changeCameraToThirdOrFirstView(bool state) { }

    public void changeCameraToThirdOrFirstView() { }

    public bool isChangeCameraViewEnabled() => changeCameraViewEnabled;

    public void enableOrDisableChangeCameraView(bool state) => changeCameraViewEnabled = state;

    public void crouch(bool isCrouching) { }

    public void moveAwayCamera() { }

    public void inputMoveCamerAway() { }

    public bool isMoveAwayCameraActive() => moveAwayActive;

    public void activateAiming(otherPowers.aimSideType side) { }

    public void deactivateAiming() { }

    public void changeAimSide(otherPowers.aimSideType value) { }
}
