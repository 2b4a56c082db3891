namespace Tarnwick.Game;

/// <summary>Changing between the player's own view and those that stand in the level.</summary>
public sealed class lockedView : ComponentPart<playerCamera>
{
    private bool previouslyInFirstPerson;

    /// <summary>How the player sees when he looks for himself.</summary>
    internal bool seesInFirstPerson => Owner.showsCharacter ? Owner.firstPersonActive : previouslyInFirstPerson;

    /// <summary>From the first lock until the camera is back.</summary>
    public bool cameraCurrentlyLocked { get; private set; }

    /// <summary>The view that was asked for last, also the one that brought back the free view.</summary>
    [BeginsAnew("of the last view of a level")] public lockedCameraSystem.cameraAxis? currentLockedCameraAxisInfo { get; private set; }

    /// <summary>The locked view that is shown, or none.</summary>
    public lockedCameraSystem.cameraAxis? previousLockedCameraAxisInfo { get; private set; }

    /// <summary>The state to return to.</summary>
    public string previousFreeCameraStateName { get; private set; } = "";

    /// <summary>The level's camera zones call this for whoever enters.</summary>
    public void setCameraToFreeOrLocked(playerCamera.typeOfCamera state, lockedCameraSystem.cameraAxis lockedCameraInfo)
    {
        if (!lockedCameraInfo.axis.IsAlive() || !lockedCameraInfo.cameraPosition.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: the view \"{lockedCameraInfo.name}\" needs an axis and a camera position");
        }
        else if (state == playerCamera.typeOfCamera.locked)
        {
            if (previousLockedCameraAxisInfo != lockedCameraInfo)
            {
                show(lockedCameraInfo);
            }
        }
        else if (!Owner.modes.isCameraTypeFree() && !Owner.slide.leadsToFree)
        {
            returnToPlayer(lockedCameraInfo);
        }
    }

    public void callLockedCameraEventOnEnter(lockedCameraSystem.cameraAxis cameraAxisToCheck)
    {
        if (cameraAxisToCheck.useAxisEvents && cameraAxisToCheck.useEventOnEnter)
        {
            cameraAxisToCheck.eventOnEnter.Raise();
        }
    }

    public void callLockedCameraEventOnExit(lockedCameraSystem.cameraAxis cameraAxisToCheck)
    {
        if (cameraAxisToCheck.useAxisEvents && cameraAxisToCheck.useEventOnExit)
        {
            cameraAxisToCheck.eventOnExit.Raise();
        }
    }

    /// <summary>The camera is back with the player.</summary>
    internal void endLock()
    {
        cameraCurrentlyLocked = false;
        Owner.cameraType = playerCamera.typeOfCamera.free;
    }

    /// <summary>Whoever looked out of his own eyes does so again, or when he gets out of the vehicle that brought him here.</summary>
    internal void returnToFirstPerson()
    {
        if (previouslyInFirstPerson && Owner.showsCharacter && !Owner.modes.driving)
        {
            previouslyInFirstPerson = false;
            Owner.views.changeCameraToThirdOrFirstView(true);
        }
    }

    /// <summary>Who lay on the ground when the level's view came has kept his own until now.</summary>
    internal void stepOutOfHead()
    {
        if (!Owner.showsCharacter && Owner.firstPersonActive)
        {
            Owner.views.deactivateFirstPersonCamera();
            Owner.states.setCameraState(Owner.states.defaultLockedCameraStateName);
            Owner.states.resetCurrentCameraStateAtOnce();
        }
    }

    /// <summary>
    /// Nobody has walked out of the level's view, but he may be elsewhere now. Beside a friend he sees what that one sees. Otherwise his
    /// view stays if it still shows him, and the zones where he stands have the last word.
    /// </summary>
    internal void goAlong(playerController? friend)
    {
        lockedCameraSystem.cameraAxis? own = previousLockedCameraAxisInfo,
            next = friend.IsAlive() ? friend.playerCameraManager?.lockedView.previousLockedCameraAxisInfo
            : own != null && Owner.lockedFollow.reaches(own) ? own : null;
        if (next == null && own != null)
        {
            returnToPlayer(null);
        }
        else if (next != null && next != own)
        {
            show(next);
        }

        if (next != null)
        {
            Owner.lockedFollow.catchUp(next);
            Owner.slide.finish();
        }
    }

    /// <summary>How the player sees once the level gives him his own view back.</summary>
    internal void chooseNextFreeView(bool firstPerson) => previouslyInFirstPerson = firstPerson;

    private void show(lockedCameraSystem.cameraAxis view)
    {
        lockedCameraSystem.cameraAxis? last = previousLockedCameraAxisInfo;
        Owner.stage.build();
        Owner.directions.keep();
        leaveFreeView();
        Owner.stage.take(view);
        Owner.flatWorld.take(view);
        Owner.slide.keepNearness(view);
        Owner.cameraType = playerCamera.typeOfCamera.locked;
        currentLockedCameraAxisInfo = previousLockedCameraAxisInfo = view;
        Owner.stage.ride();
        Owner.lockedFollow.begin(view);
        Owner.lockedLook.begin(view);
        Owner.lockedShift.begin();
        Owner.lockedRoll.end();
        Owner.sideAim.take(view);
        Owner.controls.take(view);
        if (Owner.weaponsManager is { aimingInThirdPerson: true } weapons)
        {
            // From now on the aim is a place, not the middle of the picture.
            weapons.setAimAssistInThirdPersonState();
        }
        else if (Owner.powersManager is { aimingInThirdPerson: true } powers)
        {
            powers.aimedBody.help();
        }

        Owner.slide.go(Owner.stage.lockedCameraPosition!, isLocked: true, view);
        Owner.lockedZoom.begin(view);
        if (last != null)
        {
            callLockedCameraEventOnExit(last);
        }

        callLockedCameraEventOnEnter(view);
    }

    private void leaveFreeView()
    {
        bool wasInFirstPerson = Owner.firstPersonActive;
        if (wasInFirstPerson)
        {
            Owner.views.changeCameraToThirdOrFirstView(false);
        }

        if (previousFreeCameraStateName.Length == 0)
        {
            // Nobody turns to the target any more, and the keys follow the picture.
            Owner.targets.setLookAtTargetState(false, null);
            previouslyInFirstPerson |= wasInFirstPerson;
            previousFreeCameraStateName = Owner.states.defaultThirdPersonStateName;
            Owner.controls.begin();
            Owner.views.comeNear();
            Owner.states.setCameraState(Owner.states.defaultLockedCameraStateName);
            Owner.states.resetCurrentCameraStateAtOnce();
        }

        cameraCurrentlyLocked = true;
    }

    /// <param name="view">How he sees at first; null for whoever is elsewhere at once, and looks where he is turned.</param>
    private void returnToPlayer(lockedCameraSystem.cameraAxis? view)
    {
        lockedCameraSystem.cameraAxis? last = previousLockedCameraAxisInfo;
        previousLockedCameraAxisInfo = null;
        Owner.stage.ride();
        Owner.controls.giveBack();

        // Who lies on the ground has kept his own eyes.
        Owner.states.setCameraState(
            Owner.firstPersonActive || Owner.views.crouching ? Owner.views.usualStateName : previousFreeCameraStateName);
        previousFreeCameraStateName = "";
        Owner.states.resetCurrentCameraStateAtOnce();
        Owner.states.configureCameraAndPivotPositionAtOnce();
        if (Owner.modes.driving)
        {
            // The picture goes back to the vehicle by itself, see cameraLoan.
            Owner.slide.cut(Owner.mainCameraTransform!);
        }
        else
        {
            currentLockedCameraAxisInfo = view;
            takeFreeView(view);
        }

        Owner.targets.setLookAtTargetState(false, null);
        Owner.cursor.moveTo(Vector2.Zero);
        Owner.aim.leave();
        if (view != null)
        {
            callLockedCameraEventOnEnter(view);
        }

        if (last != null)
        {
            callLockedCameraEventOnExit(last);
        }
    }

    private void takeFreeView(lockedCameraSystem.cameraAxis? view)
    {
        if (view != null)
        {
            Vector3 up = Owner.playerControllerManager?.currentNormal ?? Physics.Up, ahead = view.axis!.Forward.OnPlane(up);
            Transform.Rotation = ahead.Length() > 0.1f ? Rotation.Look(ahead, up) : Transform.Rotation;
        }

        float pitch = Maths.AngleDifference(0f, view?.axis!.LocalEulerAngles.X ?? 0f);
        Owner.pivotCameraTransform!.LocalEulerAngles = Owner.pivotCameraTransform.LocalEulerAngles with { X = pitch };
        Owner.look.setLookAngleValue(new Vector2(0f, pitch));
        Owner.slide.go(Owner.mainCameraTransform!, isLocked: false, view);
        Owner.lockedZoom.begin(view);
        if (previouslyInFirstPerson)
        {
            returnToFirstPerson();
        }
        else if (Owner.views.aimingInThirdPerson)
        {
            Owner.views.activateAiming();
        }
    }
}
