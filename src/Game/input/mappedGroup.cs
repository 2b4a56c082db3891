namespace Tarnwick.Game;

/// <summary>A group of a component's actions, bound to a group of the scene's table.</summary>
public class mappedGroup<TAction>
    where TAction : mappedAction
{
    public string axesName = "";
    public List<TAction> axes = [];
    public bool currentlyActive = true;

    /// <summary>The group's place in the scene's table; found by <see cref="axesName"/> where the table has it.</summary>
    public int multiAxesStringIndex;

    /// <summary>The groups to choose from, for level tools.</summary>
    public string[] multiAxesStringList = [];
}
