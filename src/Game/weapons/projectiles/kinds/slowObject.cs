namespace Tarnwick.Game;

/// <summary>Marks what can be slowed by shots.</summary>
public sealed class slowObject : Component
{
    /// <summary>Learns of it, with all below it. The object itself if none is named.</summary>
    public SceneObject? objectToCallFunction;

    /// <summary>This thing has a slow pace of its own, whatever hits it.</summary>
    public bool useCustomSlowSpeed;
    public float customSlowSpeed;

    /// <summary>These, and what is below them, keep their colour.</summary>
    public bool useMeshesToIgnore;
    public List<Transform> meshesToIgnore = [];

    public SceneObject getObjectToCallFunction() => objectToCallFunction.OrNull() ?? Object;

    public bool checkChildsObjectsToIgnore(Transform mesh) =>
        meshesToIgnore.Exists(ignored => ignored.IsAlive() && mesh.IsAtOrBelow(ignored));
}
