namespace Tarnwick.Game;

/// <summary>Lets a player steer something else for a while.</summary>
[Outline("taking control of machines")]
public sealed class overrideInputManager : Component
{
    public Vector2 getCustomMovementAxis(string controlType) => Vector2.Zero;
}
