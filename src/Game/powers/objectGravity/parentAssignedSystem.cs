namespace Tarnwick.Game;

/// <summary>Leads from a part of something, such as the floor of a lift, to what it belongs to.</summary>
public sealed class parentAssignedSystem : Component
{
    public SceneObject? parentGameObject;

    public void assignParent(SceneObject newParent) => parentGameObject = newParent;

    public SceneObject? getAssignedParent() => parentGameObject.OrNull();
}
