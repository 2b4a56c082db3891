/*
 * Lets callers spend, refill and query energy and fuel on a scene object without knowing which
 * component holds them. Energy calls go through energyUser or energyPickupTarget, fuel calls
 * straight to the vehicle's components. Where none is found, changes do nothing, amounts are 0 and
 * the checks for full are false. A pickup asks one of the ToPick methods for its share, which also
 * reserves it.
 */
namespace Tarnwick.Game;

/// <summary>The energy of a character's powers or a vehicle's boost, and a vehicle's fuel.</summary>
public static partial class applyDamage
{
    public static void setEnergy(float energyAmount, SceneObject? objectToRecharge) => energyUser(objectToRecharge)?.getEnergy(energyAmount);

    public static void removeEnergy(float energyAmount, SceneObject? objectToRecharge) => energyUser(objectToRecharge)?.removeEnergy(energyAmount);

    public static float getCurrentEnergyAmount(SceneObject? character) => energyUser(character)?.getCurrentEnergyAmount() ?? 0f;

    /// <summary>
    /// Asks a pickup target, and vehicleDamageReceiver isn't among the candidates for that, though
    /// it is for the current amount.
    /// </summary>
    public static float getMaxEnergyAmount(SceneObject? character) => energyPickupTarget(character)?.getMaxEnergyAmount() ?? 0f;

    public static float getAuxEnergyAmount(SceneObject? character) => energyPickupTarget(character)?.getAuxEnergyAmount() ?? 0f;

    public static void addAuxEnergyAmount(SceneObject? character, float amount) => energyPickupTarget(character)?.addAuxEnergyAmount(amount);

    /// <summary>How much of an energy pickup there is room for. It counts as promised from now on.</summary>
    public static float getEnergyAmountToPick(SceneObject? character, float amount)
    {
        IEnergyPickupTarget? target = energyPickupTarget(character);
        // A missing target hands share a null, which must not come back as more than 0, because
        // the code below then uses the target without a check.
        float taken = share(target?.getEnergyAmountToLimit(), amount);
        if (taken > 0f)
        {
            // Asking changes the auxiliary total, so call this once for each pickup and not merely
            // to look.
            target!.addAuxEnergyAmount(taken);
        }

        return taken;
    }

    /// <summary>
    /// One full user is enough, even if another still has room.
    /// </summary>
    public static bool checkIfMaxEnergy(SceneObject? character) =>
        isCharged(find<otherPowers>(character)) || isCharged(find<vehicleHUDManager>(character)) || isCharged(find<vehicleDamageReceiver>(character));

    public static void setFuel(float fuelAmount, SceneObject? vehicle)
    {
        find<vehicleHUDManager>(vehicle)?.getFuel(fuelAmount);
        find<vehicleDamageReceiver>(vehicle)?.getFuel(fuelAmount);
    }

    public static void removeFuel(float fuelAmount, SceneObject? vehicle)
    {
        find<vehicleHUDManager>(vehicle)?.removeFuel(fuelAmount);
        find<vehicleDamageReceiver>(vehicle)?.removeFuel(fuelAmount);
    }

    /// <summary>
    /// The receiver is asked only when there is no hub; a hub with an empty tank answers 0, and
    /// that stands.
    /// </summary>
    public static float getCurrentFuelAmount(SceneObject? vehicle) =>
        find<vehicleHUDManager>(vehicle)?.getCurrentFuelAmount() ?? find<vehicleDamageReceiver>(vehicle)?.getCurrentFuelAmount() ?? 0f;

    public static float getMaxFuelAmount(SceneObject? vehicle) => find<vehicleHUDManager>(vehicle)?.getMaxFuelAmount() ?? 0f;

    public static float getAuxFuelAmount(SceneObject? vehicle) => find<vehicleHUDManager>(vehicle)?.getAuxFuelAmount() ?? 0f;

    public static void addAuxFuelAmount(SceneObject? vehicle, float amount) => find<vehicleHUDManager>(vehicle)?.addAuxFuelAmount(amount);

    /// <summary>How much of a fuel pickup there is room for. It counts as promised from now on.</summary>
    public static float getFuelAmountToPick(SceneObject? vehicle, float amount)
    {
        vehicleHUDManager? target = find<vehicleHUDManager>(vehicle);
        float taken = share(target?.getFuelAmountToLimit(), amount);
        // With no room nothing is promised, and the target may be null.
        if (taken > 0f)
        {
            target!.addAuxFuelAmount(taken);
        }

        return taken;
    }

    /// <summary>
    /// Either component being full is enough. One that is missing fails its pattern and counts as
    /// not full.
    /// </summary>
    public static bool checkIfMaxFuel(SceneObject? vehicle) =>
        find<vehicleHUDManager>(vehicle) is { } hub && hub.getCurrentFuelAmount() >= hub.getMaxFuelAmount()
        || find<vehicleDamageReceiver>(vehicle) is { } part && part.getCurrentFuelAmount() >= part.getMaxFuelAmount();

    /// <summary>
    /// Wider than energyPickupTarget: a vehicleDamageReceiver can spend and regain energy, but
    /// isn't asked for room or promises.
    /// </summary>
    private static IEnergyUser? energyUser(SceneObject? place) =>
        first<IEnergyUser, otherPowers, vehicleHUDManager, vehicleDamageReceiver>(place);

    private static IEnergyPickupTarget? energyPickupTarget(SceneObject? place) =>
        first<IEnergyPickupTarget, otherPowers, vehicleHUDManager>(place);

    /// <summary>
    /// A missing user gives null on both sides, and comparing nulls with &gt;= is false, so it
    /// never counts as charged. 100 of 100 is charged, 99 of 100 isn't.
    /// </summary>
    private static bool isCharged(IEnergyUser? user) => user?.getCurrentEnergyAmount() >= user?.getMaxEnergyAmount();
}
