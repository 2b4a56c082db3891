namespace Tarnwick.Game;

/// <summary>Fists and feet as weapons.</summary>
[Outline("punches and kicks")]
public sealed class closeCombatSystem : Component
{
    /// <summary>Arms or disarms the limbs.</summary>
    public void enableOrDisableTriggers(bool value) { }
}
