namespace Tarnwick.Game;

/// <summary>Numbers that rise from whoever is hurt or healed.</summary>
[Outline("damage and heal numbers")]
public sealed class damageInScreen : Component
{
    public void showScreenInfo(float amount, bool damage, Vector3 direction, float healthAmount) { }
}
