namespace Tarnwick.Game;

/// <summary>Tells who holds an object.</summary>
[Outline("objects that are held")]
public sealed class grabbedObjectState : Component
{
    public SceneObject? getCurrentHolder() => null;
}
