namespace Tarnwick.Game;

/// <summary>Shows a player how things work.</summary>
[Outline("tutorial panels")]
public sealed class playerTutorialSystem : Component
{
}
