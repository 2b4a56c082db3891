/*
 * Passes each edit on to the player's map of actions, along with the scene's input table, which is
 * looked up on demand.
 */
namespace Tarnwick.Game;

/// <summary>What level tools do to the player's actions.</summary>
public sealed partial class playerInputManager
{
    public void addNewAxes() => actions.addGroup(findTable());

    public void addNewAction(int multiAxesIndex) => actions.addAction(findTable(), multiAxesIndex);

    public void updateMultiAxesList() => actions.nameGroups(findTable());

    public void updateAxesList(int multiAxesListIndex) => actions.nameActions(findTable(), multiAxesListIndex);

    public void setAllAxesList(int multiAxesListIndex) => actions.takeAllActions(findTable(), multiAxesListIndex);

    /// <summary>
    /// Searches the scene only when input holds nothing usable, and keeps the result there for
    /// later calls; may return null.
    /// </summary>
    private inputManager? findTable() => input = input.OrNull() ?? Scene.Find<inputManager>();
}
