using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Bodies, contacts and casts of one scene.</summary>
public sealed partial class PhysicsWorld
{
    private readonly Scene scene;

    internal PhysicsWorld(Scene scene) => this.scene = scene;

    /// <summary>Pulls every body that uses it; metres a second squared.</summary>
    public Vector3 Gravity { get; set; } = new(0f, -9.81f, 0f);

    /// <summary>Applies the kept forces and moves all bodies by one step.</summary>
    internal void Simulate() { }

    /// <summary>Tells the components what touched what in the last simulation.</summary>
    internal void DeliverNotices() { }

    /// <summary>Lets free bodies show a pose between the last two steps.</summary>
    internal void SmoothPoses() { }

    /// <summary>A part of the tree hangs elsewhere now: its colliders may belong to another body.</summary>
    internal void ParentChanged(Transform moved) { }
}
