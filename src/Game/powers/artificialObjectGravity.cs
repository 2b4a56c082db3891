namespace Tarnwick.Game;

/// <summary>A gravity of its own for a loose thing.</summary>
[Outline("things that fall toward walls and ceilings")]
public sealed class artificialObjectGravity : Component
{
    /// <param name="direction">Where it falls.</param>
    public void setCurrentGravity(Vector3 direction) { }
}
