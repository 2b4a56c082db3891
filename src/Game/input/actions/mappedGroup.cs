namespace Tarnwick.Game;

/// <summary>A group of a component's actions, bound to a group of the scene's table.</summary>
public class mappedGroup<TAction>
    where TAction : mappedAction
{
    [EntryName] public string axesName = "";
    public List<TAction> axes = [];
    public bool currentlyActive = true;

    /// <summary>
    /// Nobody asks for these actions as long as something claims this of the player's character, such as the seat of a vehicle.
    /// </summary>
    public claims restsDuring;

    /// <summary>Asked for only as long as something claims this, such as the conversation that these actions lead on.</summary>
    public claims onlyDuring;

    /// <summary>The group's place in the scene's table; found by <see cref="axesName"/> where the table has it.</summary>
    public int multiAxesStringIndex;

    internal bool isAwakeFor(playerController? character) =>
        currentlyActive && (character is null
            || (character.isFree(restsDuring) && (onlyDuring == claims.none || !character.isFree(onlyDuring))));
}
