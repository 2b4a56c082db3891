/*
 * Keeps one named mode current and tells the modes in the list of a change through their events.
 * start() brings in the saved or the default mode, so read() has to come before it; later changes
 * go through setCurrentControlMode, which can also close the menu. The menu itself is held and let
 * go through the pause manager. canSetRegularModeActive links the two halves: it decides whether
 * disablePlayerModes does anything and whether driving keeps the menu shut.
 */
namespace Tarnwick.Game;

/// <summary>What the player controls, the character itself or something else, and the menu to choose it.</summary>
public sealed class controlModes : ComponentPart<playerStatesManager>
{
    /// <summary>
    /// Blur is taken out here and added again in openOrCloseControlMode only if useBlurUIPanel asks
    /// for it.
    /// </summary>
    private const claims TakenByMenu = claims.fullScreenMenu & ~claims.control & ~claims.blur;

    private string loaded = "";

    public List<playerStatesManager.playerControl> playerControlList = [];
    public string defaultControlStateName = "Regular Mode";
    public Image? currentPlayerControlModeImage;
    public SceneObject? playerControlModeMenu;
    public bool openPlayerModeMenuEnabled = true;
    public bool closeMenuWhenModeSelected = true;
    public bool useBlurUIPanel = true;

    public string currentControlStateName { get; private set; } = "";

    /// <summary>False while the current mode keeps others from bringing the regular one back.</summary>
    public bool canSetRegularModeActive { get; private set; } = true;

    public bool menuOpened { get; private set; }

    public void inputChangePlayerControlMode()
    {
        if (openPlayerModeMenuEnabled)
        {
            openOrCloseControlMode(!menuOpened);
        }
    }

    [ActsOnce]
    public void openOrCLoseControlModeMenuFromTouch() => openOrCloseControlMode(!menuOpened);

    [ActsOnce]
    public void openOrCloseControlMode(bool state)
    {
        playerController? character = Owner.playerManager;
        // Only opening has to pass canOpen; an open menu can be closed even when it could not be
        // opened now.
        if (Owner.pauseManager is not { } player || state == menuOpened || (state && !canOpen(player, character)))
        {
            return;
        }

        // Set before hold and letGo, so a close callback that comes during letGo finds the state
        // already equal and returns.
        menuOpened = state;
        if ((character?.driving ?? false) && character.getCurrentVehicle().OrNull()?.Get<vehicleHUDManager>() is { } vehicle)
        {
            vehicle.pauseOrPlayVehicleCamera(state);
        }

        if (state)
        {
            // The callback closes by this same method, so menuOpened and the vehicle's camera
            // follow when the menu is ended from outside.
            player.hold(
                Owner, useBlurUIPanel ? TakenByMenu | claims.blur : TakenByMenu, playerControlModeMenu, "Player States Manager",
                close: () => openOrCloseControlMode(false));
        }
        else
        {
            player.letGo(Owner);
        }
    }

    private bool canOpen(menuPause player, playerController? character)
    {
        // Driving or being at a device counts as busy only while the regular mode may be brought
        // back. Without a character the comparison is with null, so nobody is busy.
        bool isBusy = canSetRegularModeActive && character?.isFree(claims.driving | claims.atDevice) == false;
        return !isBusy && player.canOpenMenuInSeat && character?.checkWeaponsState() != false;
    }

    /// <summary>A name that no mode has ends all of them.</summary>
    public void setCurrentControlMode(string controlModeNameToCheck)
    {
        if (controlModeNameToCheck == currentControlStateName)
        {
            return;
        }

        currentControlStateName = controlModeNameToCheck;
        // Events come in list order, and modes that were not active get theirs too. With A, B and
        // C in the list, choosing B raises A's deactivation, B's activation, then C's
        // deactivation.
        foreach (playerStatesManager.playerControl mode in playerControlList)
        {
            mode.isCurrentState = mode.Name == controlModeNameToCheck;
            if (!mode.isCurrentState)
            {
                mode.deactivateControlModeEvent.Raise();
                continue;
            }

            if (currentPlayerControlModeImage.IsAlive())
            {
                currentPlayerControlModeImage.Picture = mode.modeTexture;
            }

            canSetRegularModeActive = !mode.avoidToSetRegularModeWhenActive;
            mode.activateControlModeEvent.Raise();
        }

        if (closeMenuWhenModeSelected)
        {
            openOrCloseControlMode(false);
        }
    }

    public void disablePlayerModes()
    {
        if (canSetRegularModeActive)
        {
            setCurrentControlMode(defaultControlStateName);
        }
    }

    internal void write(savedValues kept)
    {
        // The default mode is not written, nor is anything for a character that is missing or used
        // by AI.
        if (currentControlStateName != defaultControlStateName && Owner.playerManager is { usedByAI: false })
        {
            kept.put("control mode", currentControlStateName);
        }
    }

    internal void read(savedValues kept) => loaded = kept.text("control mode");

    internal void start()
    {
        playerControlModeMenu.OrNull()?.SetActive(false);
        setCurrentControlMode(loaded.Length > 0 ? loaded : defaultControlStateName);
    }
}
