namespace Tarnwick.Game;

/// <summary>What level tools do to the table.</summary>
public sealed partial class inputManager
{
    public string[] touchButtonListString { get; private set; } = [];

    public void addNewAxe(int groupIndex) { }

    public void addNewAxesList() { }

    public void removeAxesElement(int multiAxesIndex, int axesIndex) { }

    public void getTouchButtonList() { }

    public void getTouchButtonListString() { }
}
