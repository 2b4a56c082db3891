namespace Tarnwick.Game;

/// <summary>Walking and running, and who changes them.</summary>
public sealed class characterGait : characterPart
{
    /// <summary>How far the stick counts: 1 runs, 0.5 walks.</summary>
    public float walkSpeed = 1f;
    public bool canRunThirdPersonActive = true;
    public bool increaseWalkSpeedEnabled;
    public float increaseWalkSpeedValue = 1f;
    public bool holdButtonToKeepIncreasedWalkSpeed;

    private float originalWalkSpeedValue;
    private bool increaseWalkSpeedActive;

    public bool running { get; private set; }

    public bool isPlayerRunning() => running;

    public void setRunnningState(bool state)
    {
        running = state;
        Owner.sprint.showSprint();
    }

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
        if (state ? Owner.canAnswerInput() && increaseWalkSpeedEnabled : holdButtonToKeepIncreasedWalkSpeed && increaseWalkSpeedActive)
        {
            increaseWalkSpeedActive = !increaseWalkSpeedActive;
            setIncreaseMovementSpeedState(increaseWalkSpeedActive);
        }
    }

    /// <summary>Asked before a run starts.</summary>
    public bool playerCanRunNow() =>
        Owner.playerCameraManager.OrNull()?.isFirstPersonActive() ?? false
            ? Owner.firstPersonPace.noAnimatorCanRun && (Owner.stick.verticalInput > 0f || Owner.firstPersonPace.noAnimatorCanRunBackwards)
            : canRunThirdPersonActive;

    internal void rememberStart() => originalWalkSpeedValue = walkSpeed;
}
