namespace Tarnwick.Game;

/// <summary>Whether anything that refills has something to do. Who has no tank, or no powers, lacks nothing.</summary>
internal static class supplyRoom
{
    internal static bool hasFullTank(SceneObject? target) => !applyDamage.isVehicle(target) || applyDamage.checkIfMaxFuel(target);

    internal static bool isCharged(SceneObject? target) =>
        applyDamage.checkIfMaxEnergy(target) || applyDamage.getCurrentEnergyAmount(target) >= applyDamage.getMaxEnergyAmount(target);
}
