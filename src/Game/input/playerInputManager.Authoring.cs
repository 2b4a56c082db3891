namespace Tarnwick.Game;

/// <summary>What level tools do to the player's actions.</summary>
public sealed partial class playerInputManager
{
    public void addNewAxes() { }

    public void addNewAction(int multiAxesIndex) { }

    public void updateMultiAxesList() { }

    public void updateAxesList(int multiAxesListIndex) { }

    /// <summary>Gives the group one action for each that the scene's table has there.</summary>
    public void setAllAxesList(int multiAxesListIndex) { }
}
