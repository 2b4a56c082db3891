namespace Tarnwick.Game;

/// <summary>The weapons of a vehicle.</summary>
[Outline("aiming and firing from vehicles")]
public sealed class vehicleWeaponSystem : Component
{
    public bool weaponsEnabled;
    public List<vehicleWeapons> weapons = [];

    public bool canIncreaseRemainAmmo(vehicleWeapons weapon) => false;

    public int ammoAmountToMaximumLimit(vehicleWeapons weapon) => 0;

    public void addAuxRemainAmmo(vehicleWeapons weapon, int amount) { }

    public sealed class vehicleWeapons
    {
        public string Name = "";
        public bool enabled;
    }
}
