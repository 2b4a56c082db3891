namespace Tarnwick.Game;

/// <summary>Walking, running, sprinting, and who changes them.</summary>
public sealed partial class playerController
{
    public bool canRunThirdPersonActive = true;

    /// <summary>Running doubles the animation's speed.</summary>
    public bool sprintEnabled = true;
    public bool changeCameraFovOnSprint = true;
    public bool shakeCameraOnSprintThirdPerson = true;
    public string sprintThirdPersonCameraShakeName = "Sprint Shake";
    public bool increaseWalkSpeedEnabled;
    public float increaseWalkSpeedValue = 1f;
    public bool holdButtonToKeepIncreasedWalkSpeed;

    private float originalWalkSpeedValue;
    private bool increaseWalkSpeedActive;
    private float lastTimeCheckToKeepWeapon;
    private bool isSprintShown;

    /// <summary>Set from outside, by the power to run.</summary>
    public bool running { get; private set; }

    /// <summary>Shooting without aiming.</summary>
    public bool usingFreeFireMode { get; private set; }

    public bool checkToKeepWeaponAfterAimingWeaponFromShooting { get; private set; }

    /// <summary>While true, a shake has the camera and the steps don't ask for head bob.</summary>
    public bool setHeadbodStatesPaused { get; private set; }

    public bool isPlayerRunning() => running;

    public void setWalkSpeedValue(float newValue) => walkSpeed = Maths.Clamp01(newValue);

    public void setOriginalWalkSpeed() => setWalkSpeedValue(originalWalkSpeedValue);

    public void setWalkByDefaultState(bool state) => walkSpeed = state ? 0.5f : 1f;

    public void setAnimatorGeneralMovementSpeed(float newValue, bool setOriginalValue) =>
        setWalkSpeedValue(setOriginalValue ? originalWalkSpeedValue : newValue);

    public void setAnimatorCanRunState(bool newState, bool setOriginalValue) => canRunThirdPersonActive = newState || setOriginalValue;

    public void setIncreaseMovementSpeedState(bool state) => setWalkSpeedValue(state ? increaseWalkSpeedValue : originalWalkSpeedValue);

    /// <summary>Lasts while held, or changes with each press.</summary>
    public void inputSetIncreaseMovementSpeedState(bool state)
    {
        if (!canAnswerInput() || !increaseWalkSpeedEnabled)
        {
            return;
        }

        if (holdButtonToKeepIncreasedWalkSpeed)
        {
            setIncreaseMovementSpeedState(state);
        }
        else if (state)
        {
            increaseWalkSpeedActive = !increaseWalkSpeedActive;
            setIncreaseMovementSpeedState(increaseWalkSpeedActive);
        }
    }

    public void setRunnningState(bool state)
    {
        running = state;
        showSprint();
    }

    public void changeSprintFovThirdPerson(bool value) => playerCameraManager.OrNull()?.changeCameraFov(value);

    public void setSprintEnabledState(bool state) => sprintEnabled = state;

    public bool isSprintEnabled() => sprintEnabled;

    /// <summary>Asked by the power to run before it starts.</summary>
    public bool playerCanRunNow() =>
        playerCameraManager.OrNull()?.isFirstPersonActive() ?? false
            ? noAnimatorCanRun && (verticalInput > 0f || noAnimatorCanRunBackwards)
            : canRunThirdPersonActive;

    public void setUsingFreeFireModeState(bool state) => usingFreeFireMode = state;

    public void setCheckToKeepWeaponAfterAimingWeaponFromShootingState(bool state)
    {
        checkToKeepWeaponAfterAimingWeaponFromShooting = state;
        if (!state)
        {
            lastTimeCheckToKeepWeapon = Time.Now;
        }
    }

    private bool canAnswerInput() => inputCanBeUsed && Enabled;

    /// <summary>
    /// Only a free camera behind the character shows a sprint; it begins and ends with that view, too. At a wall there is nothing to show.
    /// </summary>
    private void showSprint()
    {
        bool isShown = running && paceAhead > 0.3f && sprintEnabled && changeCameraFovOnSprint && !lockedCameraActive && !firstPersonActive;
        if (isShown == isSprintShown)
        {
            return;
        }

        isSprintShown = isShown;
        changeSprintFovThirdPerson(isShown);
        if (shakeCameraOnSprintThirdPerson)
        {
            setHeadbodStatesPaused = isShown;
            playerCameraManager.OrNull()?.setShakeCameraState(isShown, sprintThirdPersonCameraShakeName);
        }
    }
}
