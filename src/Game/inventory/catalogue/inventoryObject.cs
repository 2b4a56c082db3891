namespace Tarnwick.Game;

/// <summary>Marks something in the level as a thing that players can carry.</summary>
public sealed class inventoryObject : Component
{
    public inventoryInfo inventoryObjectInfo = new();

    /// <summary>The closer look at it has a range of its own, in degrees of the view.</summary>
    public bool useZoomRange = true;

    /// <summary>The closest.</summary>
    public float maxZoom = 30f;

    /// <summary>The farthest.</summary>
    public float minZoom = 100f;
    public float initialZoom = 46f;

    /// <summary>The pickup that players get who use the thing on themselves. Without one, only devices have a use for it.</summary>
    public SceneObject? gift;
}
