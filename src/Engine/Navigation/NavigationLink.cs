namespace Tarnwick.Engine;

/// <summary>A jump, or a drop from a ledge: joins the walkable ground at this object with that at another one.</summary>
public sealed class NavigationLink : Component
{
    /// <summary>Where it leads.</summary>
    public Transform? End { get; set; }

    /// <summary>The link can be taken from both ends.</summary>
    public bool IsTwoWay { get; set; }

    /// <summary>Something carries one over, however long it takes: a lift. Whoever rides says when it is over.</summary>
    [NotLevelData]
    public bool IsRide { get; set; }
}
