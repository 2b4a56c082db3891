namespace Tarnwick.Game;

/// <summary>One value that a component of the level keeps in a saved game.</summary>
public sealed class persistanceProgressInfo
{
    /// <summary>The object's path and the component's class.</summary>
    public string owner = "";
    public string name = "";
    public string value = "";
}
