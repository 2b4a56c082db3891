namespace Tarnwick.Game;

/// <summary>
/// The actions of one component: bound by name to the scene's table, asked for in every frame, and raised when their player does them.
/// Players, vehicles and controlled objects have one each.
/// </summary>
public sealed class actionMap<TGroup, TAction>
    where TGroup : mappedGroup<TAction>
    where TAction : mappedAction
{
    public List<TGroup> groups = [];

    private bool isAnythingHeld;

    /// <summary>Finds the places of the actions that the level gives by name. Unknown ones are switched off and told to the log.</summary>
    public void bind(inputManager table, Component owner)
    {
        foreach (TGroup group in groups)
        {
            group.multiAxesStringIndex = findPlace(group, table);
            inputManager.multiAxes? bound = table.multiAxesList.ElementAtOrDefault(group.multiAxesStringIndex);
            foreach (TAction action in group.axes)
            {
                int index = action.Name.Length == 0
                    ? action.axesStringIndex : bound?.axes.FindIndex(known => known.Name == action.Name) ?? -1;
                if (index >= 0)
                {
                    action.axesStringIndex = index;
                }
                else if (action.axesStringIndex == 0)
                {
                    owner.Scene.Log.Error(
                        $"{owner.Object.Path}: the input manager knows no action `{action.Name}` in a group `{group.axesName}`");
                    action.actionEnabled = false;
                }
            }
        }
    }

    /// <summary>An action that the scene's table has, but in another group.</summary>
    public string? findMisplaced(inputManager? table)
    {
        foreach (TGroup group in table is null ? [] : groups)
        {
            inputManager.multiAxes? bound = table!.multiAxesList.ElementAtOrDefault(findPlace(group, table));
            foreach (TAction action in group.axes)
            {
                if (action.Name.Length > 0 && !has(bound, action.Name)
                    && table.multiAxesList.Find(one => has(one, action.Name)) is { } right)
                {
                    return $"never hears `{action.Name}`: it stands in the group `{right.axesName}`, not in `{group.axesName}`";
                }
            }
        }

        return null;

        static bool has(inputManager.multiAxes? group, string action) => group?.axes.Exists(known => known.Name == action) == true;
    }

    public bool has(string groupName, string name) =>
        groups.Exists(group => group.axesName == groupName && group.axes.Exists(action => action.Name == name));

    /// <summary>Raises the event of each action that the player does in this frame.</summary>
    /// <param name="player">Whose devices count.</param>
    /// <param name="onlyOnPausedGame">Leaves out the actions that can't be used in a paused game.</param>
    /// <param name="logsActions">Writes the names of the actions to the log.</param>
    public void raise(playerInputManager player, bool onlyOnPausedGame, bool logsActions)
    {
        if (player.input.OrNull() is not { } table)
        {
            return;
        }

        for (int i = 0; i < groups.Count; i++)
        {
            TGroup group = groups[i];
            bool isAwake = group.isAwakeFor(player.playerControllerManager);
            for (int k = 0; isAwake && k < group.axes.Count; k++)
            {
                TAction action = group.axes[k];
                if (!action.isAwake || (onlyOnPausedGame && !action.canBeUsedOnPausedGame))
                {
                    continue;
                }

                bool isDone = table.pressed.isDone(player, group.multiAxesStringIndex, action);
                isAnythingHeld |= action.wasHeld;
                if (!isDone)
                {
                    continue;
                }

                if (logsActions)
                {
                    player.Scene.Log.Info(action.Name);
                }

                action.buttonEvent.Raise();
                if (action.hasActed)
                {
                    player.noteDone(action.Name);
                }
            }
        }
    }

    /// <summary>
    /// Whoever can do nothing while time goes on, as behind a menu or without his gamepad, lets go of all that he holds. Who holds a key
    /// all through a pause goes on.
    /// </summary>
    public void letGo(playerInputManager? player)
    {
        if (!isAnythingHeld || player.OrNull()?.input.OrNull() is not { gameManagerPaused: false })
        {
            return;
        }

        isAnythingHeld = false;
        foreach (TGroup group in groups)
        {
            bool isAwake = group.isAwakeFor(player!.playerControllerManager);
            foreach (TAction action in group.axes)
            {
                if (isAwake && action.isAwake)
                {
                    action.letGo();
                }
            }
        }
    }

    /// <summary>Tells the scene's table which actions will be answered, before the player has touched anything.</summary>
    public void announce(inputManager table, playerController? character)
    {
        foreach (TGroup group in groups)
        {
            foreach (TAction action in group.axes)
            {
                if (group.isAwakeFor(character) && action is { isAwake: true, isAnswered: true })
                {
                    table.pressed.announce(group.multiAxesStringIndex, action.axesStringIndex, action.isOn, action.words);
                }
            }
        }
    }

    public void setGroupsActive(bool state, string? groupName = null)
    {
        foreach (TGroup group in groups)
        {
            if (groupName == null || group.axesName == groupName)
            {
                group.currentlyActive = state;
                foreach (TAction action in group.axes)
                {
                    end(action, state);
                }
            }
        }
    }

    public void setActionsEnabled(bool state, int groupIndex)
    {
        foreach (TAction action in groups.ElementAtOrDefault(groupIndex)?.axes ?? [])
        {
            action.actionEnabled = state;
            end(action, state);
        }
    }

    public void setActionEnabled(bool state, string groupName, string name)
    {
        foreach (TGroup group in groups)
        {
            foreach (TAction action in group.axes)
            {
                if (group.axesName == groupName && action.Name == name)
                {
                    action.actionEnabled = state;
                    end(action, state);
                }
            }
        }
    }

    private static void end(TAction action, bool isAllowed)
    {
        if (!isAllowed)
        {
            action.letGo();
        }
    }

    private static int findPlace(TGroup group, inputManager table)
    {
        int place = group.axesName.Length == 0 ? -1 : table.getAxesListIndexByName(group.axesName);
        return place >= 0 ? place : group.multiAxesStringIndex;
    }
}
