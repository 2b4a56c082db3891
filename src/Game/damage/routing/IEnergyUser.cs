namespace Tarnwick.Game;

/// <summary>Spends and regains energy: a character's powers, a vehicle's boost.</summary>
public interface IEnergyUser
{
    void getEnergy(float amount);

    void removeEnergy(float amount);

    float getCurrentEnergyAmount();

    float getMaxEnergyAmount();
}

/// <summary>Takes energy pickups; see <see cref="IHealthPickupTarget"/> for its auxiliary total.</summary>
public interface IEnergyPickupTarget : IEnergyUser
{
    float getAuxEnergyAmount();

    void addAuxEnergyAmount(float amount);

    float getEnergyAmountToLimit();
}
