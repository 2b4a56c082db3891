namespace Tarnwick.Game;

/// <summary>Names the ground that this object and all below it are, for footsteps.</summary>
public sealed class footStepSurfaceSystem : Component
{
    public string surfaceName = "";

    public string getSurfaceName() => surfaceName;
}
