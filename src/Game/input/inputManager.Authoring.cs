/*
 * Edits the groups of actions in multiAxesList by index, ignoring an index out of range, and
 * rebuilds the list of touch buttons along with the names made from it.
 */
namespace Tarnwick.Game;

/// <summary>What level tools do to the table.</summary>
public sealed partial class inputManager
{
    /// <summary>The names to choose a touch button from.</summary>
    public string[] touchButtonListString { get; private set; } = [];

    public void addNewAxe(int groupIndex)
    {
        if (groupIndex >= 0 && groupIndex < multiAxesList.Count)
        {
            multiAxesList[groupIndex].axes.Add(new Axes { Name = "New Action", joystickButton = joystickButtons.None });
        }
    }

    public void addNewAxesList() => multiAxesList.Add(new multiAxes { axesName = "New Axes List" });

    public void removeAxesElement(int multiAxesIndex, int axesIndex)
    {
        if (multiAxesIndex < 0 || multiAxesIndex >= multiAxesList.Count
            || axesIndex < 0 || axesIndex >= multiAxesList[multiAxesIndex].axes.Count)
        {
            return;
        }

        // Later actions in the group move down by one, so an index kept elsewhere may now mean
        // another action; hence the message.
        multiAxesList[multiAxesIndex].axes.RemoveAt(axesIndex);
        Print($"IMPORTANT: Axes elements in the group of actions called {multiAxesList[multiAxesIndex].axesName} has changed.\n "
            + "Make sure to update the axes list in the Player Input Manager settings of the main player");
    }

    /// <summary>Collects the buttons on active objects below the touch panel.</summary>
    public void getTouchButtonList()
    {
        touchButtonList.Clear();
        if (touchPanel.IsAlive())
        {
            // Only active objects are searched, so the panel is switched on first. Afterwards
            // usingTouchControls decides whether it shows, not its earlier state.
            touchPanel.SetActive(true);
            touchPanel.GetInChildren(touchButtonList);
            touchPanel.SetActive(usingTouchControls);
        }
    }

    public void getTouchButtonListString()
    {
        getTouchButtonList();
        // "None" takes index 0, so the button at touchButtonList[2] has its name at index 3.
        touchButtonListString = ["None", .. touchButtonList.Select(static button => button.Name)];
    }
}
