using static Tarnwick.Game.inputManager;

namespace Tarnwick.Game;

/// <summary>The named actions and what they are bound to.</summary>
public sealed class actionTable : ComponentPart<inputManager>
{
    /// <summary>How many actions each group had when it was loaded.</summary>
    private readonly List<int> multiAxesIndexList = [];
    private readonly HashSet<(int Group, int Action)> missingActions = [];

    /// <summary>The action groups; an action is addressed by the group's place here and its place in the group.</summary>
    [BeginsAnew("keys and pads as they are now")] public List<multiAxes> multiAxesList = [];

    /// <summary>-1 when there is no such group.</summary>
    public int getAxesListIndexByName(string axesName) => multiAxesList.FindIndex(group => group.axesName == axesName);

    /// <summary>What a prompt calls the key or button of this action.</summary>
    public string getButtonKey(string actionName) => getButtonKey(actionName, Owner.gamepads.gamepadInHand);

    public void changeKeyValue(string keyButton, int multiAxesIndex, int axesIndex)
    {
        if (find(multiAxesIndex, axesIndex) is { } action && Enum.TryParse(keyButton, out KeyCode key))
        {
            Scene.Log.Info($"{action.Name} {keyButton}");
            foreach (Axes one in withTwins(action))
            {
                one.key = key;
                one.keyButton = key.ToString();
            }
        }
    }

    public void changeGamepadKeyValue(string keyButton, int multiAxesIndex, int axesIndex)
    {
        if (find(multiAxesIndex, axesIndex) is { } action && Enum.TryParse(keyButton, out joystickButtons button))
        {
            Scene.Log.Info($"{action.Name} {keyButton}");
            foreach (Axes one in withTwins(action).Where(one => one == action || one.joystickButton != joystickButtons.None))
            {
                one.joystickButton = button;
            }
        }
    }

    /// <summary>The action, and those that are the same to players.</summary>
    private IEnumerable<Axes> withTwins(Axes action) =>
        multiAxesList.SelectMany(static group => group.axes)
            .Where(one => one == action || (action.Name.Length > 0 && one.sameAs == action.Name));

    internal string getButtonKey(string actionName, bool forGamepad) =>
        find(actionName) is { } action ? getButtonKey(action, forGamepad) : "";

    internal static string getButtonKey(Axes action, bool forGamepad) =>
        forGamepad && action.joystickButton != joystickButtons.None ? gamepadPresses.nameOf(action) : action.keyButton;

    /// <summary>What players read of an action, wherever its name is shown: its own words, or "Next weapon" for "Next Weapon".</summary>
    internal string getWords(string actionName) =>
        find(actionName) is { words: { Length: > 0 } words } ? words : keyWords.inSentenceCase(actionName);

    /// <summary>What stands on its touch button.</summary>
    internal string getTouchWords(string actionName) =>
        find(actionName) is { words: "" } action && Owner.buttons.of(action)?.words is { Length: > 0 } words ? words : getWords(actionName);

    internal Axes? find(string actionName)
    {
        foreach (multiAxes group in multiAxesList)
        {
            foreach (Axes action in group.axes)
            {
                if (action.Name == actionName)
                {
                    return action;
                }
            }
        }

        return null;
    }

    /// <summary>From now on only places that are there now can be asked for.</summary>
    internal void close()
    {
        multiAxesIndexList.Clear();
        multiAxesIndexList.AddRange(multiAxesList.Select(static group => group.axes.Count));
    }

    /// <summary>Null, with a warning the first time, for places outside the table as it was loaded.</summary>
    internal Axes? find(int group, int action)
    {
        if (group < 0 || group >= multiAxesIndexList.Count || group >= multiAxesList.Count)
        {
            if (missingActions.Add((group, -1)))
            {
                Scene.Log.Info("WARNING: The input manager is trying to access to an action which has changed or has been removed");
            }

            return null;
        }

        if (action < 0 || action >= multiAxesIndexList[group] || action >= multiAxesList[group].axes.Count)
        {
            if (missingActions.Add((group, action)))
            {
                Scene.Log.Info(
                    "WARNING: The input manager is trying to access to an action which has changed or has been removed in the Group of "
                    + $"actions called {multiAxesList[group].axesName} \n Please, check the Player Input Manager to configure properly this "
                    + "group of actions according to the settings in the main customm Input Manager of Tarnwick");
            }

            return null;
        }

        return multiAxesList[group].axes[action];
    }
}
