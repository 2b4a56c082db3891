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
        // At the wheel neither is true, and both keys tell about the vehicle.
        bool isDriving = Owner.playerControllerManager.OrNull()?.occupation.driving == true;
        if (inputHelpMenuEnabled && inputHelpMenuGameObject.IsAlive()
            && (isDriving ? inputHelpMenuEnabledState : Scene.Input.WentDown(KeyCode.F1)))
        {
            inputHelpMenuGameObject.SetActive(inputHelpMenuEnabledState = !inputHelpMenuEnabledState);
        }

        // This one would lie over what somebody says.
        bool isBusy = isDriving || Owner.playerControllerManager.OrNull()?.occupation.usingDevice == true;
        if (mechanicsHelpMenuEnabled && mechanicsHelpMenuGameObject.IsAlive()
            && (isBusy ? mechanicsHelpMenuEnabledState : Scene.Input.WentDown(KeyCode.F2)))
        {
            mechanicsHelpMenuGameObject.SetActive(mechanicsHelpMenuEnabledState = !mechanicsHelpMenuEnabledState);
        }

        if (isDriving && inputHelpMenuEnabled && Scene.Input.WentDown(KeyCode.F1) && Owner.hud.getHUDInfoManager().OrNull() is { } vehicle
            && (vehicle.controlsMenuOpened || Owner.canOpenMenuInSeat))
        {
            vehicle.openOrCloseControlsMenu(!vehicle.controlsMenuOpened);
        }
    }
}
