using static Tarnwick.Game.inputManager;

namespace Tarnwick.Game;

/// <summary>The buttons on the screen, and which action each of them does.</summary>
public sealed class touchButtons : ComponentPart<inputManager>
{
    /// <summary>
    /// An action's <see cref="Axes.touchButtonIndex"/> 1 means the first of these. Left empty, all below the touch panel.
    /// </summary>
    public List<touchButtonListener> touchButtonList = [];

    /// <summary>Left empty, that of the first player.</summary>
    public SceneObject? touchPanel;
    public List<SceneObject> buttonsDisabledAtStart = [];

    public bool isInTouchButtonToDisableList(SceneObject touchButton) => buttonsDisabledAtStart.Contains(touchButton);

    public void enableOrDisableTouchButtonByName(bool state, string touchButtonName)
    {
        foreach (touchButtonListener button in touchButtonList)
        {
            if (button.IsAlive() && button.Name == touchButtonName)
            {
                button.Object.SetActive(state);
                Owner.unanswered.forget(button);
            }
        }
    }

    /// <summary>The same button with another meaning for now; with none of these words its own ones again.</summary>
    public void setTouchButtonWords(string words, string touchButtonName)
    {
        foreach (touchButtonListener button in touchButtonList)
        {
            if (button.IsAlive() && button.Name == touchButtonName)
            {
                button.wordsForNow = words;
            }
        }
    }

    public void enableTouchButtonByName(string touchButtonName) => enableOrDisableTouchButtonByName(true, touchButtonName);

    public void disableTouchButtonByName(string touchButtonName) => enableOrDisableTouchButtonByName(false, touchButtonName);

    /// <summary>Collects the buttons below the touch panel, also those that are shown later.</summary>
    public void getTouchButtonList()
    {
        touchButtonList.Clear();
        if (touchPanel.IsAlive())
        {
            touchPanel.SetActive(true);
            touchPanel.GetInChildren(touchButtonList, includeInactive: true);
            touchPanel.SetActive(Owner.usingTouchControls);
        }
    }

    /// <summary>The same buttons, as another player has them.</summary>
    internal void goOnAt(SceneObject panel)
    {
        touchPanel = panel;
        getTouchButtonList();
        assign();
    }

    /// <summary>Whether the player with these devices is the one who has the buttons.</summary>
    internal bool isFor(int controllerNumber, bool useOnlyKeyboard)
    {
        List<playerInputManager> players = Owner.playerInputManagerList;
        return players.Count < 2 || !players[0].IsAlive()
            || (players[0].playerID == controllerNumber && players[0].useOnlyKeyboard == useOnlyKeyboard);
    }

    /// <summary>A finger there means the button, not what lies behind it.</summary>
    internal bool isAt(Vector2 pixel) =>
        Owner.usingTouchControls && touchButtonList.Exists(button =>
            button.IsAlive() && button.Object.IsActive && button.Get<Element>()?.Contains(pixel) == true);

    /// <summary>None while it isn't there.</summary>
    internal touchButtonListener? find(string name) =>
        touchButtonList.Find(button => button.IsAlive() && button.Name == name && button.Object.IsActive);

    internal touchButtonListener? of(Axes action) =>
        action.touchButtonIndex > 0 && action.touchButtonIndex <= touchButtonList.Count
            ? touchButtonList[action.touchButtonIndex - 1].OrNull() : null;

    /// <summary>Actions that name their button get its place.</summary>
    internal void assign()
    {
        foreach (multiAxes group in Owner.actions.multiAxesList)
        {
            foreach (Axes action in group.axes)
            {
                int place = string.IsNullOrEmpty(action.touchButtonName) ? -1
                    : touchButtonList.FindIndex(button => button.IsAlive() && button.Name == action.touchButtonName);
                action.touchButtonIndex = place >= 0 ? place + 1 : action.touchButtonIndex;
                if (of(action)?.Object is { } button && isInTouchButtonToDisableList(button))
                {
                    button.SetActive(false);
                }
            }
        }
    }
}
