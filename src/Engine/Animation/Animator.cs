namespace Tarnwick.Engine;

/// <summary>A state machine that poses a humanoid skeleton.</summary>
public sealed partial class Animator : Component
{
}
