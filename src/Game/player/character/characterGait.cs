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

    /// <summary>Where no place asks for another.</summary>
    private float usualPace;
    private bool increaseWalkSpeedActive;
    private float paceWithLoad = 1f;
    private float paceWithWeapon = 1f;
    private bool canRunWithWeapon = true;

    public bool running { get; private set; }

    /// <summary>As the place asks for it.</summary>
    internal float pace { get; private set; }

    public bool isPlayerRunning() => running;

    [ActsOnce]
    public void setRunnningState(bool state)
    {
        running = state;
        Owner.sprint.showSprint();
    }

    public void setWalkSpeedValue(float newValue)
    {
        pace = Maths.Clamp01(newValue);
        choosePace();
    }

    public void setOriginalWalkSpeed() => setUsualPace(originalWalkSpeedValue);

    public void setWalkByDefaultState(bool state) => setUsualPace(state ? 0.5f : 1f);

    /// <summary>For weapons, which slow down who has them in his hands.</summary>
    public void setAnimatorGeneralMovementSpeed(float newValue, bool setOriginalValue)
    {
        paceWithWeapon = setOriginalValue ? 1f : Maths.Clamp01(newValue);
        choosePace();
    }

    /// <summary>For weapons with which nobody runs. Whoever does so already falls into a walk.</summary>
    public void setAnimatorCanRunState(bool newState, bool setOriginalValue)
    {
        canRunWithWeapon = newState || setOriginalValue;
        if (!canRunWithWeapon)
        {
            Owner.runKey.stopOwnRun();
        }
    }

    public void setIncreaseMovementSpeedState(bool state)
    {
        increaseWalkSpeedActive = state;
        choosePace();
    }

    /// <summary>Lasts while held, or changes with each press.</summary>
    public void inputSetIncreaseMovementSpeedState(bool state)
    {
        if (state ? Owner.canAnswerInput() && increaseWalkSpeedEnabled : holdButtonToKeepIncreasedWalkSpeed && increaseWalkSpeedActive)
        {
            setIncreaseMovementSpeedState(holdButtonToKeepIncreasedWalkSpeed ? state : !increaseWalkSpeedActive);
        }
    }

    /// <summary>Asked before a run starts.</summary>
    public bool playerCanRunNow() =>
        Owner.perspective.firstPersonActive
            ? Owner.firstPersonPace.noAnimatorCanRun && (Owner.stick.verticalInput > 0f || Owner.firstPersonPace.noAnimatorCanRunBackwards)
            : canRunThirdPersonActive && canRunWithWeapon;

    internal void rememberStart() => pace = usualPace = originalWalkSpeedValue = walkSpeed;

    /// <summary>What the hands carry slows down as well; 1 doesn't.</summary>
    internal void carry(float newPace)
    {
        paceWithLoad = newPace;
        choosePace();
    }

    private void setUsualPace(float newPace)
    {
        usualPace = newPace;
        setWalkSpeedValue(newPace);
    }

    /// <summary>Who wades with a crate, and then puts it down, still wades.</summary>
    private void choosePace()
    {
        float chosen = !increaseWalkSpeedActive ? pace
            : pace == usualPace ? Maths.Clamp01(increaseWalkSpeedValue)
            : MathF.Min(pace, increaseWalkSpeedValue);
        walkSpeed = MathF.Min(chosen, MathF.Min(paceWithLoad, paceWithWeapon));
    }
}
