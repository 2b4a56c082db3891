namespace Tarnwick.Game;

/// <summary>What the camera asks of the character: first person, locked cameras, moving parents.</summary>
public sealed class characterPerspective : characterPart
{
    public bool firstPersonActive => Owner.playerCameraManager?.firstPersonActive ?? false;

    public bool lockedCameraActive { get; private set; }

    /// <summary>Under a locked camera, up walks on and the sides turn the character.</summary>
    public bool useTankControls { get; private set; }

    public bool useRelativeMovementToLockedCamera { get; private set; }

    public bool playerSetAsChildOfParent { get; private set; }

    [ActsOnce]
    public void setFirstPersonViewActiveState(bool state) => Owner.playerCameraManager?.changeCameraToThirdOrFirstView(state);

    public bool isPlayerOnFirstPerson() => firstPersonActive;

    public void setLockedCameraState(bool state, bool useTankControlsValue, bool useRelativeMovementToLockedCameraValue)
    {
        lockedCameraActive = state;
        useTankControls = useTankControlsValue;
        useRelativeMovementToLockedCamera = useRelativeMovementToLockedCameraValue;
        Owner.activity.occupations.request(nameof(setLockedCameraState), isTankModeActive() ? claims.jumping : claims.none);
        if (!state)
        {
            Owner.heading.leaveLockedCamera();
        }

        Owner.sprint.showSprint();
    }

    public bool isLockedCameraStateActive() => lockedCameraActive;

    public bool isTankModeActive() => useTankControls && lockedCameraActive;

    /// <summary>Lets a lift or platform carry the character and its camera; none lets go.</summary>
    public void setPlayerAndCameraParent(Transform? newParent)
    {
        Owner.playerCameraManager?.setPlayerAndCameraParent(newParent);
        playerSetAsChildOfParent = newParent != null;
    }

    public void setPlayerSetAsChildOfParentState(bool state) => playerSetAsChildOfParent = state;

    public bool isPlayerSetAsChildOfParent() => playerSetAsChildOfParent;
}
