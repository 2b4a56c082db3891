using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Lets the world fall along the object that carries it, before anything else begins to live.</summary>
[Order(-5000)]
public sealed class turnedWorld : Component
{
    protected internal override void OnCreate() => Scene.Physics.Gravity = -9.81f * Transform.Up;
}
