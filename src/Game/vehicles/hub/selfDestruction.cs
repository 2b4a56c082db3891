namespace Tarnwick.Game;

/// <summary>The countdown that ends a vehicle.</summary>
public sealed class selfDestruction : ComponentPart<vehicleHUDManager>
{
    public bool canUseSelfDestruct;

    /// <summary>Seconds.</summary>
    public float selfDestructDelay;
    public bool ejectPassengerOnSelfDestruct;
    public bool getOffPassengersOnSelfDestruct;

    private Routine? countdown;
    private audioClipBip? beep;

    public bool selfDestructionActivated { get; private set; }

    public void inputSelfDestruct()
    {
        if (canUseSelfDestruct && Owner.boarding.isVehicleBeingDriven())
        {
            activateSelfDestruction();
        }
    }

    /// <summary>Starts the countdown, or calls it off.</summary>
    [ActsOnce]
    public void activateSelfDestruction()
    {
        if (selfDestructionActivated)
        {
            callOff();
        }
        else
        {
            countdown = StartRoutine(countDown());
        }
    }

    /// <summary>A wreck doesn't beep.</summary>
    internal void callOff()
    {
        if (selfDestructionActivated)
        {
            StopRoutine(countdown);
            selfDestructionActivated = false;
            beep.OrNull()?.disableBip();
        }
    }

    private IEnumerator<Wait> countDown()
    {
        selfDestructionActivated = true;
        beep = selfDestructDelay > 0f ? Object.GetInChildren<audioClipBip>() : null;
        beep.OrNull()?.increasePlayTime(selfDestructDelay);
        if (ejectPassengerOnSelfDestruct)
        {
            Owner.ejection.ejectFromVehicle();
        }
        else if (getOffPassengersOnSelfDestruct)
        {
            Owner.boarding.letAllOut();
        }

        try
        {
            yield return Wait.Seconds(selfDestructDelay);
        }
        finally
        {
            selfDestructionActivated = false;
        }

        Owner.hull.destroyVehicle();
    }
}
