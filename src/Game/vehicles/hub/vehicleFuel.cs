namespace Tarnwick.Game;

/// <summary>Boost and fuel, and the lid of the tank.</summary>
public sealed class vehicleFuel : ComponentPart<vehicleHUDManager>
{
    public bool vehicleUseFuel;

    /// <summary>A second of driving.</summary>
    public float fuelUseRate = 1f;

    /// <summary>A second of boosting.</summary>
    public float boostUseRate = 20f;

    /// <summary>Where players fill in what they carry. It is open while there is room.</summary>
    [Partner] public useInventoryObject? gasTankManager { get => field.OrNull(); set; }

    private supply Boost => Owner.boost;

    private supply Tank => Owner.tank;

    /// <summary>Also the maximum, as the level sets it.</summary>
    public float boostAmount { get => Boost.amount; set => Boost.assign(value); }

    public float maxBoostAmount => Boost.limit;

    public float auxPowerAmount => Boost.expected;

    public bool infiniteBoost { get => Boost.isEndless; set => Boost.isEndless = value; }

    public bool regenerateBoost { get => Boost.recovers; set => Boost.recovers = value; }

    public bool constantBoostRegenerate { get => Boost.recoversSteadily; set => Boost.recoversSteadily = value; }

    public float regenerateBoostSpeed { get => Boost.recoveryPerSecond; set => Boost.recoveryPerSecond = value; }

    /// <summary>Seconds since it was used last.</summary>
    public float regenerateBoostTime { get => Boost.restBeforeRecovery; set => Boost.restBeforeRecovery = value; }

    public float regenerateBoostAmount { get => Boost.recoveryStep; set => Boost.recoveryStep = value; }

    /// <summary>Also the maximum, as the level sets it.</summary>
    public float fuelAmount { get => Tank.amount; set => Tank.assign(value); }

    public float maxFuelAmount => Tank.limit;

    public float auxFuelAmount => Tank.expected;

    public bool infiniteFuel { get => Tank.isEndless; set => Tank.isEndless = value; }

    public bool regenerateFuel { get => Tank.recovers; set => Tank.recovers = value; }

    public bool constantFuelRegenerate { get => Tank.recoversSteadily; set => Tank.recoversSteadily = value; }

    public float regenerateFuelSpeed { get => Tank.recoveryPerSecond; set => Tank.recoveryPerSecond = value; }

    public float regenerateFuelTime { get => Tank.restBeforeRecovery; set => Tank.restBeforeRecovery = value; }

    public float regenerateFuelAmount { get => Tank.recoveryStep; set => Tank.recoveryStep = value; }

    /// <summary>Spends boost for this frame; false if the vehicle stands or nothing is left.</summary>
    [ActsOnce]
    public bool useBoost(bool moving) => moving && Boost.burn(boostUseRate);

    /// <summary>Spends fuel for this frame; false if the tank is empty.</summary>
    [ActsOnce]
    public bool useFuel() => !vehicleUseFuel || Tank.burn(fuelUseRate);

    public bool hasFuel() => !vehicleUseFuel || !Tank.isEmpty || Tank.isEndless;

    public void getEnergy(float amount)
    {
        if (!Owner.hull.destroyed)
        {
            Boost.add(amount);
        }
    }

    [ActsOnce]
    public void removeEnergy(float amount) => Boost.lose(amount);

    public float getCurrentEnergyAmount() => boostAmount;

    public float getMaxEnergyAmount() => maxBoostAmount;

    public float getAuxEnergyAmount() => auxPowerAmount;

    [ActsOnce]
    public void addAuxEnergyAmount(float amount) => Boost.promise(amount);

    public float getEnergyAmountToLimit() => Boost.room;

    public void getFuel(float amount)
    {
        if (!Owner.hull.destroyed)
        {
            Tank.add(amount);
        }
    }

    [ActsOnce]
    public void removeFuel(float amount)
    {
        if (vehicleUseFuel && !infiniteFuel)
        {
            Tank.lose(amount);
        }
    }

    /// <summary>As much as the player has just filled in, who is told when no more goes in.</summary>
    [ActsOnce]
    public void refillFuelTank()
    {
        getFuel(gasTankManager?.currentAmountUsed ?? 0f);
        if (Tank.isFull)
        {
            gasTankManager?.needs.addToMessage("The tank is full.");
        }
    }

    public void setGasTankState(bool state) => gasTankManager?.enableOrDisableTrigger(state);

    public float getCurrentFuelAmount() => fuelAmount;

    public float getMaxFuelAmount() => maxFuelAmount;

    public float getAuxFuelAmount() => auxFuelAmount;

    [ActsOnce]
    public void addAuxFuelAmount(float amount) => Tank.promise(amount);

    public float getFuelAmountToLimit() => Tank.room;

    public void setInfiniteEnergyState(bool state) => infiniteBoost = state;

    public void setInfiniteFuelState(bool state) => infiniteFuel = state;

    internal void prepare()
    {
        Tank.changed += followTank;
        followTank();

        // A level may say itself what happens there.
        if (gasTankManager is { unlockFunctionCall: { Listeners.Count: 0 } filledIn })
        {
            filledIn.Add(_ => refillFuelTank());
        }
    }

    internal void recover()
    {
        if (Owner.boarding.isVehicleBeingDriven())
        {
            Boost.recover();
            Tank.recover();
        }
    }

    private void followTank() => setGasTankState(vehicleUseFuel && !Tank.isFull);
}
