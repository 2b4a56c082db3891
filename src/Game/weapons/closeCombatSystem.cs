namespace Tarnwick.Game;

/// <summary>Fighting with fists and feet.</summary>
[Outline("close combat")]
public sealed class closeCombatSystem : Component
{
}
