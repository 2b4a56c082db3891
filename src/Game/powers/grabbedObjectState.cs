namespace Tarnwick.Game;

/// <summary>On an object while somebody holds it.</summary>
[Outline("who holds a thing, and how")]
public sealed class grabbedObjectState : Component
{
    public SceneObject? getCurrentHolder() => null;
}
