namespace Tarnwick.Game;

/// <summary>What a weapon fires, and its ammunition.</summary>
[Outline("firing, reloading and ammunition")]
public sealed class playerWeaponSystem : Component
{
    public bool canIncreaseRemainAmmo() => false;

    public int ammoAmountToMaximumLimit() => 0;

    /// <summary>Counts ammunition as promised to a pickup on its way.</summary>
    public void addAuxRemainAmmo(int amount) { }
}
