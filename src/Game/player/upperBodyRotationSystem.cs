namespace Tarnwick.Game;

/// <summary>Turns chest and arms to where the player aims.</summary>
[Outline("turning the upper body")]
public sealed class upperBodyRotationSystem : Component
{
}
