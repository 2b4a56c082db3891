namespace Tarnwick.Game;

/// <summary>First and third person, crouching, aiming and stepping back.</summary>
public sealed class cameraViews : ComponentPart<playerCamera>
{
    public bool useEventOnThirdFirstPersonViewChange;
    [SwitchedBy(nameof(useEventOnThirdFirstPersonViewChange))] public SceneEvent setThirdPersonEvent = new();
    [SwitchedBy(nameof(useEventOnThirdFirstPersonViewChange))] public SceneEvent setFirstPersonEvent = new();

    private readonly List<IViewFollower> followers = [];

    /// <summary>The saved view isn't the level's.</summary>
    private bool isNews;

    private otherPowers.sideToAim aimSide;

    public bool crouching { get; private set; }

    public bool aimingInThirdPerson { get; private set; }

    public bool moveAwayActive { get; private set; }

    private string standingStateName =>
        Owner.firstPersonActive ? Owner.states.defaultFirstPersonStateName : Owner.states.defaultThirdPersonStateName;

    private string crouchingStateName =>
        Owner.firstPersonActive ? Owner.states.defaultFirstPersonCrouchStateName : Owner.states.defaultThirdPersonCrouchStateName;

    /// <summary>How he sees who neither aims nor steps back.</summary>
    internal string usualStateName => crouching ? crouchingStateName : standingStateName;

    /// <summary>Whoever plays through his own eyes begins each game so, whichever way leads there. Saved ones know it.</summary>
    internal bool beginsInFirstPerson =>
        isChangeCameraViewEnabled() && !savedProgress.goesOn(Scene) && Owner.options?.seesInFirstPerson == true;

    private bool isLying => Owner.playerControllerManager?.isDead ?? false;

    /// <summary>A level can forbid it, and so does a camera that stands in it.</summary>
    internal bool canPlayerChangeView => Owner.showsCharacter && isChangeCameraViewEnabled()
        && Owner.playerControllerManager?.isFree(claims.camera | claims.view) != false;

    /// <summary>On foot, or beside a driver.</summary>
    internal bool answersKey => canPlayerChangeView || (Owner.loan.ride is { } vehicle && vehicle.isPassenger(Owner));

    public bool isFirstPersonActive() => Owner.firstPersonActive;

    [ActsOnce]
    public void activateFirstPersonCamera() => changeView(true);

    [ActsOnce]
    public void deactivateFirstPersonCamera() => changeView(false);

    /// <summary>
    /// Goes to first (true) or third person, if the rig isn't there yet; below a camera in the level, as soon as the player has his own
    /// view back.
    /// </summary>
    [ActsOnce]
    public void changeCameraToThirdOrFirstView(bool state)
    {
        // Whoever lies on the ground looks through his own eyes once he is up.
        if (!Owner.showsCharacter || (state && isLying))
        {
            Owner.lockedView.chooseNextFreeView(state);
        }
        else if (state != Owner.firstPersonActive)
        {
            changeCameraToThirdOrFirstView();
        }
    }

    /// <summary>Switches between first and third person. Whoever lies on the ground keeps his view: the body is needed as it is.</summary>
    [ActsOnce]
    public void changeCameraToThirdOrFirstView()
    {
        if (!isLying)
        {
            changeCameraView();
        }
    }

    /// <summary>The player's key for <see cref="changeCameraToThirdOrFirstView()"/>.</summary>
    public void inputChangeCameraView()
    {
        if (canPlayerChangeView)
        {
            changeCameraToThirdOrFirstView();
            keepChoice();
        }
        else if (Owner.loan.ride is { } vehicle)
        {
            vehicle.changeViewOfPassenger(Owner);
        }
    }

    internal void keepChoice()
    {
        Owner.riding.forget();
        Owner.options?.keepView(Owner.lockedView.seesInFirstPerson);
    }

    /// <summary>Switches between first and third person, whatever speaks against it.</summary>
    [ActsOnce]
    public void changeCameraView() => changeView(!Owner.firstPersonActive);

    public bool isChangeCameraViewEnabled() => Owner.changeCameraViewEnabled;

    public void enableOrDisableChangeCameraView(bool state) => Owner.changeCameraViewEnabled = state;

    [ActsOnce]
    public void crouch(bool isCrouching)
    {
        moveAwayActive &= !isCrouching;
        crouching = isCrouching;
        if (Owner.showsCharacter && aimingInThirdPerson)
        {
            changeAimSide(aimSide);
        }
        else if (Owner.showsCharacter)
        {
            Owner.states.setCameraState(usualStateName);
        }
    }

    /// <summary>Steps back to see more, or returns. A crouching character stands up for it.</summary>
    [ActsOnce]
    public void moveAwayCamera()
    {
        if (!Owner.showsCharacter || aimingInThirdPerson || Owner.firstPersonActive
            || (Owner.playerControllerManager?.isPlayerOnZeroGravityMode() ?? false))
        {
            return;
        }

        if (Owner.playerControllerManager is { crouching: true })
        {
            Owner.playerControllerManager.crouch();
            if (Owner.playerControllerManager.crouching)
            {
                return;
            }
        }

        moveAwayActive = !moveAwayActive;
        Owner.states.setCameraState(
            moveAwayActive ? Owner.states.defaultMoveCameraAwayStateName : Owner.states.defaultThirdPersonStateName);
    }

    internal void comeNear()
    {
        if (moveAwayActive)
        {
            moveAwayActive = false;
            Owner.states.setCameraState(standingStateName);
        }
    }

    public void inputMoveCamerAway()
    {
        if (Owner.showsCharacter && Owner.modes.cameraCanBeUsed && Owner.settings.moveAwayCameraEnabled)
        {
            moveAwayCamera();
        }
    }

    public bool isMoveAwayCameraActive() => moveAwayActive;

    /// <summary>Over the shoulder that the player prefers.</summary>
    [ActsOnce]
    public void activateAiming() => activateAiming(Owner.powersManager?.aimsettings.aimSide ?? otherPowers.sideToAim.Right);

    [ActsOnce]
    public void activateAiming(otherPowers.sideToAim side)
    {
        aimingInThirdPerson = true;
        if (Owner.showsCharacter)
        {
            changeAimSide(side);
        }
        else
        {
            Owner.states.setCameraState(Owner.states.defaultLockedCameraStateName);
        }

        Owner.tilt.calibrateAccelerometer();
        moveAwayActive = false;
    }

    [ActsOnce]
    public void deactivateAiming()
    {
        aimingInThirdPerson = false;
        Owner.states.setCameraState(Owner.showsCharacter ? usualStateName : Owner.states.defaultLockedCameraStateName);
    }

    [ActsOnce]
    public void changeAimSide(otherPowers.sideToAim value)
    {
        aimSide = value;
        Owner.states.setCameraState(value == otherPowers.sideToAim.Right
            ? Owner.states.defaultThirdPersonAimRightStateName : Owner.states.defaultThirdPersonAimLeftStateName);
        if (crouching && Owner.states.find(Owner.states.defaultThirdPersonCrouchStateName) is { } low)
        {
            Owner.states.lerpState.pivotPositionOffset = low.pivotPositionOffset;
        }
    }

    private void changeView(bool firstPerson)
    {
        // Nobody looks out of his own eyes through a camera that stands in the level.
        firstPerson &= Owner.showsCharacter;
        Owner.firstPersonActive = firstPerson;
        moveAwayActive &= !firstPerson;
        Owner.states.setCameraState(usualStateName);
        showView();
        raiseEvent();
    }

    private void raiseEvent()
    {
        if (useEventOnThirdFirstPersonViewChange)
        {
            (Owner.firstPersonActive ? setFirstPersonEvent : setThirdPersonEvent).Raise();
        }
    }

    /// <summary>Before anybody has seen anything.</summary>
    internal void beginWith(bool firstPerson)
    {
        isNews = firstPerson != Owner.firstPersonActive;
        Owner.firstPersonActive = firstPerson;
        Owner.states.setCameraState(standingStateName);
        Owner.states.resetCurrentCameraStateAtOnce();
        Owner.states.configureCameraAndPivotPositionAtOnce();
    }

    /// <summary>A loaded game may go on in another view than the level begins with.</summary>
    internal void tellAgain()
    {
        if (isNews)
        {
            raiseEvent();
        }
    }

    /// <summary>Tells everybody who looks different from inside the head.</summary>
    internal void showView()
    {
        playerController? character = Owner.playerControllerManager;
        character?.checkAnimatorIsEnabled(Owner.firstPersonActive);
        character?.setFootStepManagerState(Owner.firstPersonActive);
        character?.sprint.showSprint();
        character?.presence.hideFromOwnEyes(Owner.firstPersonActive && !Owner.modes.driving);
        Owner.shakes.setFirstOrThirdHeadBobView(Owner.firstPersonActive);
        foreach (IViewFollower follower in findFollowers())
        {
            follower.followView(Owner.firstPersonActive);
        }
    }

    /// <summary>All on the character and on this rig.</summary>
    internal List<IViewFollower> findFollowers()
    {
        followers.Clear();
        Owner.playerControllerGameObject.OrNull()?.GetInChildren(followers, includeInactive: true);
        Object.GetInChildren(followers, includeInactive: true);
        return followers;
    }
}
