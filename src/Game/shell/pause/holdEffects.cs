namespace Tarnwick.Game;

/// <summary>Brings a player's screen into the state that all who occupy the player ask for.</summary>
internal sealed class holdEffects(menuPause player)
{
    /// <summary>
    /// His fingers are on what he uses, or he only reads or looks. Whoever steers something else, or hangs on a cable, has his stick.
    /// </summary>
    private const claims Still = claims.cursor | claims.pauseKey | claims.hud;

    private readonly List<IHudPart> hudParts = [];
    private SceneObject? blurredWindow;

    public void apply(claims changed)
    {
        for (int rest = (int)changed; rest != 0; rest &= rest - 1)
        {
            var what = (claims)(rest & -rest);
            apply(what, isTaken: !player.activity.isFree(what));
        }

        blurBehind(player.activity.findWindow(claims.blur));
        player.speed.follow();
        if (player.useTouchControls)
        {
            occupations doing = player.activity;
            bool usesDevice = doing.anyoneTakesWith(claims.atDevice, Still) && doing.isFree(claims.driving);
            bool goesByPointing = player.playerControllerManager is { playerNavMeshEnabled: true };
            player.playerInput?.putStickAway(
                (usesDevice && doing.isFree(claims.hidden)) || goesByPointing || !doing.isFree(claims.dead));
        }
    }

    /// <summary>The blur lies behind the window of the last to come.</summary>
    private void blurBehind(SceneObject? window)
    {
        if (window != blurredWindow)
        {
            blurredWindow = window;
            player.changeBlurUIPanelValue(window != null, window?.Transform, player.useBlurUIPanelOnPlayerMenu);
        }
    }

    private void apply(claims what, bool isTaken)
    {
        switch (what)
        {
            case claims.cursor:
                player.refreshCursor();
                break;
            case claims.gamepadCursor:
                player.mouseCursorControllerManager?.showOrHideCursor(isTaken);
                break;
            case claims.touchControls:
                takeTouchControls(isTaken);
                break;
            case claims.overlays or claims.hud:
                showHudParts(what == claims.overlays, !isTaken);
                player.exits.showDeath();
                break;
            default:
                break;
        }
    }

    /// <summary>They are out of sight. The player has fingers all the same, and reads texts that are written for them.</summary>
    private void takeTouchControls(bool isTaken)
    {
        if (player.useTouchControls)
        {
            player.playerInput?.changeControlsType(!isTaken);
        }
    }

    private void showHudParts(bool overlays, bool state)
    {
        hudParts.Clear();
        player.Object.GetInChildren(hudParts, includeInactive: true);
        player.playerControllerManager?.Object.GetInChildren(hudParts, includeInactive: true);
        foreach (IHudPart part in hudParts)
        {
            if (part.isOverlay == overlays)
            {
                part.showHudPart(state);
            }
        }
    }
}
