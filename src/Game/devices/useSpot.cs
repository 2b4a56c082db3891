namespace Tarnwick.Game;

/// <summary>Stand in its trigger and press the key for "Use": a lever, a button, a station.</summary>
public sealed class useSpot : Zone<playerController>
{
    /// <summary>The action of the scene's input table, and its group.</summary>
    public string actionName = "Use";
    public string actionGroup = "Things";

    /// <summary>The player stands still with a free cursor, as before a menu, until <see cref="leave"/> or the key for "Pause".</summary>
    public bool holdsPlayer;

    /// <summary>Hands over the player's character.</summary>
    public SceneEvent<SceneObject> used = new();

    /// <summary>The player who was held here goes on.</summary>
    public SceneEvent left = new();

    private playerController? held;

    /// <summary>Lets go of the player who is held here.</summary>
    public void leave()
    {
        if (held == null)
        {
            return;
        }

        playerController player = held;
        held = null;
        if (player.IsAlive())
        {
            setHeld(player, false);
        }

        left.Raise();
    }

    protected override void OnFrame()
    {
        if (held != null)
        {
            if (!held.IsAlive())
            {
                leave();
            }

            return;
        }

        foreach (playerController player in Inside)
        {
            if (player.canUseInput() && isPressed(player, actionGroup, actionName))
            {
                use(player);
                return;
            }
        }
    }

    protected override void OnDisable() => leave();

    private void setHeld(playerController player, bool state)
    {
        menuPause? menus = player.Get<playerInputManager>()?.getPauseManager().OrNull();
        if (state)
        {
            menus?.hold(this, playerHold.cursor | playerHold.camera | playerHold.movement | playerHold.device | playerHold.pauseKey, close: leave);
        }
        else
        {
            menus?.letGo(this);
        }
    }

    private static bool isPressed(playerController player, string groupName, string name)
    {
        if (player.Get<playerInputManager>() is not { } hands || hands.getInputManager().OrNull() is not { } table
            || table.getAxesListIndexByName(groupName) is not (>= 0 and var group))
        {
            return false;
        }

        List<inputManager.Axes> actions = table.multiAxesList[group].axes;
        for (int i = 0; i < actions.Count; i++)
        {
            if (actions[i].Name == name)
            {
                return hands.checkPlayerInputButtonWithoutEvents(group, i, inputManager.buttonType.getKeyDown);
            }
        }

        return false;
    }

    private void use(playerController player)
    {
        if (holdsPlayer)
        {
            held = player;
            setHeld(player, true);
        }

        used.Raise(player.Object);
    }
}
