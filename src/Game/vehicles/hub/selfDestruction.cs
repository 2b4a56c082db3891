/*
 * Runs a timed countdown that ends in the destruction of the vehicle's hull. The driver's input
 * reaches a toggle that either starts the routine or calls it off, while begin starts it directly
 * with any delay. The routine raises the activated flag, sets the end time and the beeper, may
 * empty the seats, waits, and then destroys the hull.
 */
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
    private double end;

    public bool selfDestructionActivated { get; private set; }

    /// <summary>
    /// Means something only while selfDestructionActivated is true, since calling off leaves end as
    /// it was.
    /// </summary>
    internal float secondsLeft => Time.Until(end);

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
            begin(selfDestructDelay);
        }
    }

    internal void begin(float seconds) => countdown = StartRoutine(countDown(seconds));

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

    private IEnumerator<Wait> countDown(float seconds)
    {
        selfDestructionActivated = true;
        end = Time.Now + seconds;
        // With a delay of 0 there is no beeper, so callOff has none to silence either.
        beep = seconds > 0f ? Object.GetInChildren<audioClipBip>() : null;
        beep.OrNull()?.increasePlayTime(seconds);
        // Ejection wins: if both switches are on, letAllOut isn't called.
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
            yield return Wait.Seconds(seconds);
        }
        finally
        {
            // Lowered before the hull goes, so a callOff made during destroyVehicle does nothing.
            selfDestructionActivated = false;
        }

        Owner.hull.destroyVehicle();
    }
}
