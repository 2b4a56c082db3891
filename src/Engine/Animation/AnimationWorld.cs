namespace Tarnwick.Engine;

/// <summary>All animators and clip players of one scene.</summary>
public sealed class AnimationWorld
{
    private readonly Scene scene;

    internal AnimationWorld(Scene scene) => this.scene = scene;

    /// <summary>In each physics step: animators advance and hand over their root motion.</summary>
    internal void Step() { }

    /// <summary>Once a frame: poses are written afresh, components set their goals, then limbs are solved.</summary>
    internal void Pose() { }
}
