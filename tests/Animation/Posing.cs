using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Sets goals as a test wants them, at the moment when a component of the game would.</summary>
public sealed class Posing : Component
{
    public Action<Animator>? Pose { get; set; }

    protected internal override void OnPose(Animator animator) => Pose?.Invoke(animator);
}
