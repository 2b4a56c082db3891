namespace Tarnwick.Game;

/// <summary>
/// What events of a player do to the vehicle that he drives; nothing while there is none. A loaded game doesn't call them again: he may
/// drive another one now, and each vehicle knows by itself how it stands.
/// </summary>
[ActsOnce]
public sealed class drivenVehicle : ComponentPart<vehicleHUDInfo>
{
    private vehicleHUDManager? hub;

    internal vehicleHUDManager? currentVehicleHUDManager => hub.OrNull();

    public SceneObject? currentVehicle => hub.OrNull()?.Object;

    private vehicleHUDManager? target =>
        hub is { } vehicle && vehicle.IsAlive() && !vehicle.destroyed && vehicle.isVehicleBeingDriven() ? vehicle : null;

    public void destroyCurrentVehicle() => target.OrNull()?.destroyVehicle();

    public void damageCurrentVehicle(float damageAmount) => target.OrNull()?.damageVehicle(damageAmount);

    public void takeEnergyCurrentVehicle(float energyAmount) => target.OrNull()?.removeEnergy(energyAmount);

    public void takeFuelCurrentVehicle(float fuelAmount) => target.OrNull()?.removeFuel(fuelAmount);

    public void giveHealthCurrentVehicle(float healthAmount) => target.OrNull()?.getHealth(healthAmount);

    public void giveEnergyCurrentVehicle(float energyAmount) => target.OrNull()?.getEnergy(energyAmount);

    public void giveFuelCurrentVehicle(float fuelAmount) => target.OrNull()?.getFuel(fuelAmount);

    public void setInfiniteHealthCurrentVehicleState(bool state) => target.OrNull()?.setInvencibleState(state);

    public void setInfiniteEnergyCurrentVehicleState(bool state) => target.OrNull()?.setInfiniteEnergyState(state);

    public void setInfiniteFuelCurrentVehicleState(bool state) => target.OrNull()?.setInfiniteFuelState(state);

    public void setInfiniteStatCurrentVehicleState(bool state)
    {
        setInfiniteHealthCurrentVehicleState(state);
        setInfiniteEnergyCurrentVehicleState(state);
        setInfiniteFuelCurrentVehicleState(state);
    }

    internal void set(vehicleHUDManager? vehicle) => hub = vehicle;
}
