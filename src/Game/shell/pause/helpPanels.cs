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
        if (inputHelpMenuEnabled && inputHelpMenuGameObject.IsAlive() && Scene.Input.WentDown(KeyCode.F1))
        {
            inputHelpMenuGameObject.SetActive(inputHelpMenuEnabledState = !inputHelpMenuEnabledState);
        }

        // At the wheel it isn't true, and the same key tells about the vehicle. It would lie over what somebody says.
        bool isBusy = Owner.playerControllerManager.OrNull()?.occupation is { driving: true } or { usingDevice: true };
        if (mechanicsHelpMenuEnabled && mechanicsHelpMenuGameObject.IsAlive()
            && (isBusy ? mechanicsHelpMenuEnabledState : Scene.Input.WentDown(KeyCode.F2)))
        {
            mechanicsHelpMenuGameObject.SetActive(mechanicsHelpMenuEnabledState = !mechanicsHelpMenuEnabledState);
        }
    }
}
