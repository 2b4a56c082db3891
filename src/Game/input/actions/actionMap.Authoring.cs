namespace Tarnwick.Game;

/// <summary>What level tools do to a map of actions.</summary>
public sealed partial class actionMap<TGroup, TAction>
{
    public void addGroup(inputManager? table)
    {
        if (table != null)
        {
            groups.Add(new TGroup { multiAxesStringList = namesOf(table) });
        }
    }

    public void addAction(inputManager? table, int groupIndex)
    {
        if (findGroups(table, groupIndex) is ({ } own, { } bound))
        {
            own.axes.Add(new TAction { axesStringList = namesOf(bound), multiAxesStringIndex = groupIndex });
        }
    }

    public void nameGroups(inputManager? table)
    {
        foreach (TGroup group in table == null ? [] : groups)
        {
            group.multiAxesStringList = namesOf(table!);
            group.axesName = group.multiAxesStringList.ElementAtOrDefault(group.multiAxesStringIndex) ?? group.axesName;
        }
    }

    /// <summary>Actions beyond those of the scene's table are bound to its first one.</summary>
    public void nameActions(inputManager? table, int groupIndex)
    {
        if (findGroups(table, groupIndex) is not ({ } own, { } bound))
        {
            return;
        }

        for (int i = 0; i < own.axes.Count; i++)
        {
            own.axes[i].axesStringList = namesOf(bound);
            own.axes[i].axesStringIndex = i < bound.axes.Count ? own.axes[i].axesStringIndex : 0;
        }
    }

    /// <summary>Gives the group one action for each that the scene's table has there.</summary>
    public void takeAllActions(inputManager? table, int groupIndex)
    {
        if (findGroups(table, groupIndex) is ({ } own, { } bound))
        {
            own.axes = [.. bound.axes.Select((action, i) => new TAction
            {
                Name = action.Name, actionName = action.Name, axesStringIndex = i, multiAxesStringIndex = groupIndex, axesStringList = namesOf(bound),
            })];
        }
    }

    private static string[] namesOf(inputManager table) => [.. table.multiAxesList.Select(static group => group.axesName)];

    private static string[] namesOf(inputManager.multiAxes group) => [.. group.axes.Select(static action => action.Name)];

    /// <summary>A group of this map and the one of the scene's table that it is bound to.</summary>
    private (TGroup? Own, inputManager.multiAxes? Bound) findGroups(inputManager? table, int index)
    {
        TGroup? own = groups.ElementAtOrDefault(index);
        return (own, own == null ? null : table?.multiAxesList.ElementAtOrDefault(own.multiAxesStringIndex));
    }
}
