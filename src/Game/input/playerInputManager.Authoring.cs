namespace Tarnwick.Game;

/// <summary>What level tools do to the player's actions.</summary>
public sealed partial class playerInputManager
{
    public void addNewAxes()
    {
        if (findTable() is { } table)
        {
            multiAxesList.Add(new multiAxes { multiAxesStringList = namesOf(table) });
        }
    }

    public void addNewAction(int multiAxesIndex)
    {
        if (findGroups(multiAxesIndex) is ({ } own, { } bound))
        {
            own.axes.Add(new Axes { axesStringList = namesOf(bound), multiAxesStringIndex = multiAxesIndex });
        }
    }

    public void updateMultiAxesList()
    {
        if (findTable() is not { } table)
        {
            return;
        }

        foreach (multiAxes group in multiAxesList)
        {
            group.multiAxesStringList = namesOf(table);
            group.axesName = group.multiAxesStringList.ElementAtOrDefault(group.multiAxesStringIndex) ?? group.axesName;
        }
    }

    /// <summary>Actions beyond those of the scene's table are bound to its first one.</summary>
    public void updateAxesList(int multiAxesListIndex)
    {
        if (findGroups(multiAxesListIndex) is not ({ } own, { } bound))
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
    public void setAllAxesList(int multiAxesListIndex)
    {
        if (findGroups(multiAxesListIndex) is ({ } own, { } bound))
        {
            own.axes = [.. bound.axes.Select((action, i) => new Axes
            {
                Name = action.Name, actionName = action.Name, axesStringIndex = i, multiAxesStringIndex = multiAxesListIndex,
                axesStringList = namesOf(bound),
            })];
        }
    }

    private static string[] namesOf(inputManager table) => [.. table.multiAxesList.Select(static group => group.axesName)];

    private static string[] namesOf(inputManager.multiAxes group) => [.. group.axes.Select(static action => action.Name)];

    private inputManager? findTable() => input = input.OrNull() ?? Scene.Find<inputManager>();

    /// <summary>A group of the player and the one of the scene's table that it is bound to.</summary>
    private (multiAxes? Own, inputManager.multiAxes? Bound) findGroups(int index)
    {
        multiAxes? own = index >= 0 ? multiAxesList.ElementAtOrDefault(index) : null;
        return (own, own == null ? null : findTable()?.multiAxesList.ElementAtOrDefault(own.multiAxesStringIndex));
    }
}
