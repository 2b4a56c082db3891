namespace Tarnwick.Game;

/// <summary>The help behind F1 and F2.</summary>
public sealed class helpPanels : ComponentPart<menuPause>
{
    public bool inputHelpMenuEnabled;
    public SceneObject? inputHelpMenuGameObject;
    public bool mechanicsHelpMenuEnabled;
    public SceneObject? mechanicsHelpMenuGameObject;

    private bool inputHelpMenuEnabledState;
    private bool mechanicsHelpMenuEnabledState;

    internal void readKeys()
    {
        if (hands is null)
        {
            return;
        }

        // At the wheel neither is true, and both keys tell about the vehicle. The second one would also lie over what somebody says.
        bool isDriving = Owner.playerControllerManager?.occupation.driving == true;
        bool isBusy = isDriving || Owner.playerControllerManager?.occupation.usingDevice == true;

        // Both would also cover a menu's words and buttons, and a film: they come back after it.
        bool isBehindMenu = Owner.pausing.gamePaused || Owner.exits.dead || Owner.playerMenuActive || !Owner.activity.isFree(claims.hud);
        toggle(inputHelpMenuEnabled ? inputHelpMenuGameObject : null, ref inputHelpMenuEnabledState, KeyCode.F1, isDriving, isBehindMenu);
        toggle(mechanicsHelpMenuEnabled ? mechanicsHelpMenuGameObject : null,
            ref mechanicsHelpMenuEnabledState, KeyCode.F2, isBusy, isBehindMenu);
        if (isDriving && inputHelpMenuEnabled && hands.wentDown(KeyCode.F1) && Owner.hud.HUDInfoManager.OrNull() is { } vehicle
            && (vehicle.controlsMenuOpened || Owner.canOpenMenuInSeat))
        {
            vehicle.openOrCloseControlsMenu(!vehicle.controlsMenuOpened);
        }
    }

    private playerInputManager? hands => Owner.options.playerInput;

    private void toggle(SceneObject? panel, ref bool isWanted, KeyCode key, bool isForbidden, bool isBehindMenu)
    {
        if (!panel.IsAlive())
        {
            return;
        }

        if (isForbidden)
        {
            isWanted = false;
        }
        else if (!isBehindMenu && hands!.wentDown(key))
        {
            isWanted = !isWanted;
        }

        panel.SetActive(isWanted && !isBehindMenu);
    }
}
