namespace Tarnwick.Game;

/// <summary>Writes the name of a place on the large map, where its object is.</summary>
public sealed class mapPlaceName : Component
{
    /// <summary>Left out, it is the object's own name.</summary>
    [MainValue]
    public string text = "";
    public int buildingIndex;

    internal string shown => text.Length > 0 ? text : Object.Name;
}
