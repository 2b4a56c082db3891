namespace Tarnwick.Game;

/// <summary>Makes an object usable by characters.</summary>
[Outline("being used by characters")]
public sealed class electronicDevice : Component
{
    /// <summary>Who uses it, or used it last.</summary>
    public SceneObject? getCurrentPlayer() => null;
}
