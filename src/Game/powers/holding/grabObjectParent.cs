namespace Tarnwick.Game;

/// <summary>On a part of something larger: whoever takes the part takes the whole.</summary>
public sealed class grabObjectParent : Component
{
    public SceneObject? objectToGrab;

    public SceneObject? getObjectToGrab() => objectToGrab.OrNull();
}
