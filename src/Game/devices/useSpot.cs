namespace Tarnwick.Game;

/// <summary>Stand in its trigger and press the key for "Use": a lever, a button, a station.</summary>
public sealed class useSpot : Component
{
    /// <summary>The action of the scene's input table, and its group.</summary>
    public string actionName = "Use";
    public string actionGroup = "Things";

    /// <summary>The player stands still with a free cursor, as before a menu, until <see cref="leave"/>.</summary>
    public bool holdsPlayer;
    public SceneEvent used = new();

    private readonly List<playerController> near = [];
    private playerController? held;

    /// <summary>Lets go of the player who is held here.</summary>
    public void leave()
    {
        if (held.IsAlive())
        {
            setHeld(held, false);
        }

        held = null;
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Get<playerController>() is { } player)
        {
            near.Add(player);
        }
    }

    protected override void OnTriggerExit(Collider other) => near.Remove(other.Get<playerController>()!);

    protected override void OnFrame()
    {
        for (int i = near.Count - 1; i >= 0 && !held.IsAlive(); i--)
        {
            if (near[i].IsAlive() && near[i].canUseInput() && isPressed(near[i].Get<playerInputManager>()))
            {
                if (holdsPlayer)
                {
                    held = near[i];
                    setHeld(held, true);
                }

                used.Raise();
            }
        }
    }

    protected override void OnDisable()
    {
        leave();
        near.Clear();
    }

    private static void setHeld(playerController player, bool state)
    {
        player.changeScriptState(!state);
        if (player.Get<playerInputManager>()?.getPauseManager() is { } menus && menus.IsAlive())
        {
            menus.usingDeviceState(state);
            menus.showOrHideCursor(state);
            menus.changeCameraState(!state);
        }
    }

    private bool isPressed(playerInputManager? player)
    {
        if (player?.getInputManager().OrNull() is not { } table || table.getAxesListIndexByName(actionGroup) is not (>= 0 and var group))
        {
            return false;
        }

        List<inputManager.Axes> actions = table.multiAxesList[group].axes;
        for (int i = 0; i < actions.Count; i++)
        {
            if (actions[i].Name == actionName)
            {
                return player.checkPlayerInputButtonWithoutEvents(group, i, inputManager.buttonType.getKeyDown);
            }
        }

        return false;
    }
}
