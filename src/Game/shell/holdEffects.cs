/*
 * Turns changes in a set of hold flags into effects on one player's camera, movement, touch
 * controls, cursor and HUD. The public apply splits the changed flags and sends each to its own
 * case, with word whether it is now taken or given back. For camera, movement and touch controls,
 * the state found at the taking is remembered and decides what is given back. This works only if
 * taking and giving back alternate, so the caller must pass flags that really changed.
 */
namespace Tarnwick.Game;

/// <summary>Takes things from a player and gives them back, but never more than the player had.</summary>
internal sealed class holdEffects(menuPause player)
{
    private readonly List<IHudPart> hudParts = [];
    private bool cameraWasUsable;
    private bool characterCouldMove;
    private bool touchControlsWereUsed;
    private SceneObject? blurredWindow;

    public void apply(playerHold changed, playerHold taken)
    {
        // Goes through the set bits from the lowest: rest & -rest picks one, rest & (rest - 1)
        // clears it. With 6, that handles 2, then 4, then stops at 0.
        for (int rest = (int)changed; rest != 0; rest &= rest - 1)
        {
            var what = (playerHold)(rest & -rest);
            apply(what, (taken & what) != 0);
        }
    }

    /// <summary>The blur lies behind the window of the last to come.</summary>
    public void blurBehind(SceneObject? window)
    {
        // The same window again changes nothing; null takes the blur away.
        if (window != blurredWindow)
        {
            blurredWindow = window;
            player.changeBlurUIPanelValue(window != null, window?.Transform, player.useBlurUIPanelOnPlayerMenu);
        }
    }

    private void apply(playerHold what, bool isTaken)
    {
        playerController? character = player.playerControllerManager.OrNull();
        switch (what)
        {
            case playerHold.cursor:
                // The cursor isn't told whether it is taken: refreshCursor has to find that out by
                // itself.
                player.refreshCursor();
                break;
            case playerHold.gamepadCursor:
                player.mouseCursorControllerManager.OrNull()?.showOrHideCursor(isTaken);
                break;
            case playerHold.camera:
                takeCamera(isTaken);
                break;
            // Without a living character this case doesn't match, and default does nothing.
            case playerHold.movement when character != null:
                takeMovement(character, isTaken);
                break;
            case playerHold.headBob:
                character?.setHeadBobPausedState(isTaken);
                break;
            case playerHold.touchControls:
                takeTouchControls(isTaken);
                break;
            case playerHold.overlays or playerHold.hud:
                // Taken means hidden, hence the negation. The first argument tells overlays from
                // the rest of the HUD.
                showHudParts(what == playerHold.overlays, !isTaken);
                break;
            case playerHold.playerMenu:
                character?.setLastTimeMoved();
                break;
            default:
                break;
        }
    }

    private void takeCamera(bool isTaken)
    {
        if (!player.playerCameraManager.IsAlive())
        {
            return;
        }

        if (isTaken)
        {
            // Must be read before the camera is paused. A second taking in a row would remember
            // the pause itself, and the camera would stay off.
            cameraWasUsable = player.playerCameraManager.cameraCanBeUsed;
            player.playerCameraManager.pauseOrPlayCamera(false);
        }
        else if (cameraWasUsable)
        {
            player.playerCameraManager.pauseOrPlayCamera(true);
        }
    }

    private void takeMovement(playerController character, bool isTaken)
    {
        if (isTaken)
        {
            characterCouldMove = character.canMove;
            character.changeScriptState(false);
        }
        else if (characterCouldMove && !character.isPlayerDead())
        {
            character.changeScriptState(true);
        }
    }

    private void takeTouchControls(bool isTaken)
    {
        // Giving back goes by the remembered value, so a setting changed during the hold doesn't
        // matter here.
        touchControlsWereUsed = isTaken ? player.useTouchControls : touchControlsWereUsed;
        if (touchControlsWereUsed)
        {
            player.enableOrDisableTouchControls(!isTaken);
        }
    }

    private void showHudParts(bool overlays, bool state)
    {
        hudParts.Clear();
        // Parts are gathered anew at each call, under the menu's object and the character's.
        // Inactive ones are included, or a part hidden by deactivation couldn't be found to be
        // shown again.
        player.Object.GetInChildren(hudParts, includeInactive: true);
        player.playerControllerManager.OrNull()?.Object.GetInChildren(hudParts, includeInactive: true);
        foreach (IHudPart part in hudParts)
        {
            if (part.isOverlay == overlays)
            {
                part.showHudPart(state);
            }
        }
    }
}
