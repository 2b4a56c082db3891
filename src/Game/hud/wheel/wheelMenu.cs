namespace Tarnwick.Game;

/// <summary>
/// A ring of things to choose from: it opens while a key is held or a finger rests, an arrow follows the mouse or finger, and what it
/// points at is taken when it closes, or at once.
/// </summary>
public abstract partial class wheelMenu : Component
{
    /// <summary>Nobody opens it here, whoever steers the character.</summary>
    public bool usedByAI;
    public bool useBlurUIPanel = true;

    public bool slowDownTimeWhenMenuActive;
    public float timeScaleWhenMenuActive = 0.2f;

    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public timeBullet? timeBulletManager { get => field.OrNull(); set; }
    public gameManager? mainGameManager;

    [Part] internal readonly wheelRing ring = new();
    [Part] internal readonly wheelArrow arrow = new();
    [Part] internal readonly wheelTouch touch = new();

    /// <summary>The menu's topmost object; the blur lies behind it.</summary>
    internal abstract SceneObject? window { get; }

    /// <summary>What is shown while the wheel is open.</summary>
    internal abstract SceneObject? wheel { get; }

    /// <summary>Names what the arrow points at.</summary>
    internal abstract Text? title { get; }

    /// <summary>All slots, also those that aren't shown.</summary>
    internal abstract IReadOnlyList<wheelSlot> places { get; }

    internal bool isOpen { get; private set; }

    /// <summary>Characters that no player steers have no use for it.</summary>
    private protected bool isForAI => usedByAI || playerControllerManager is { usedByAI: true };

    private protected abstract string menuName { get; }

    /// <summary>Opens the wheel, or closes it and takes what the arrow points at.</summary>
    internal void turn(bool state)
    {
        if (state == isOpen || (state && !mayOpen()))
        {
            return;
        }

        isOpen = state;
        wheel.OrNull()?.SetActive(state);
        if (state)
        {
            if (slowDownTimeWhenMenuActive && pauseManager?.speed.canSlowDown != false)
            {
                timeBulletManager?.slow(this, timeScaleWhenMenuActive);
            }

            claims held = claims.cursor | claims.view | claims.touchControls | claims.overlays
                | claims.smallMenu | (useBlurUIPanel ? claims.blur : claims.none);
            pauseManager?.hold(this, held, window, menuName, () => turn(false));
            fill();
            arrow.begin(touch.pointer);
        }
        else
        {
            take(ring.closestSlot);
            ring.forget();
            pauseManager?.letGo(this);
            timeBulletManager?.letGo(this);
        }
    }

    /// <summary>The arrow points at another slot.</summary>
    internal abstract void pointAt(wheelSlot slot);

    private protected abstract bool mayOpen();

    private protected abstract void fill();

    /// <param name="chosen">What the arrow points at as the wheel closes.</param>
    private protected abstract void take(wheelSlot? chosen);

    /// <summary>Each frame in which the game isn't paused.</summary>
    private protected virtual void advance()
    {
        touch.watch();
        if (isOpen)
        {
            arrow.follow(touch.pointer);
            readNumberKeys();
        }
    }

    /// <summary>From then on the arrow waits until the pointer moves again.</summary>
    private void readNumberKeys()
    {
        for (int digit = 0; digit <= 9; digit++)
        {
            if (playerControllerManager?.playerInput?.wentDown(KeyCode.Alpha0 + digit) == true && find(digit) is { } slot)
            {
                arrow.begin(touch.pointer);
                pointAt(slot);
            }
        }
    }

    private wheelSlot? find(int key)
    {
        foreach (wheelSlot slot in places)
        {
            if (slot.slotActive && slot.key == key)
            {
                return slot;
            }
        }

        return null;
    }

    protected override void OnFrame()
    {
        if (!isForAI && !(mainGameManager.OrNull()?.gamePaused ?? false))
        {
            advance();
        }
    }

    protected override void OnDisable() => turn(false);
}
