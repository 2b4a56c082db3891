namespace Tarnwick.Game;

/// <summary>Gears that change by themselves, and how high the engine turns in them.</summary>
public sealed class gearBox : ComponentPart<wheeledVehicle>
{
    private const float ShiftSeconds = 0.5f;
    private const float ShiftVolume = 0.3f;

    /// <summary>The first one is the lowest.</summary>
    public List<Gears> gearsList = [];

    private Routine? shifting;

    public int currentGear { get; private set; }

    /// <summary>No throttle reaches the wheels for a moment.</summary>
    public bool changingGear { get; private set; }

    public void changeGear(int gear)
    {
        StopRoutine(shifting);
        shifting = StartRoutine(shift(clamp(gear)));
    }

    /// <summary>For a loaded game: it was in it then.</summary>
    internal void goOnIn(int gear)
    {
        StopRoutine(shifting);
        currentGear = clamp(gear);
    }

    /// <summary>Finds the gear for a speed. <paramref name="lowest"/> lets it go back to the first one.</summary>
    internal void choose(float speed, bool isForward, bool lowest)
    {
        if (changingGear)
        {
            return;
        }

        if (lowest && currentGear > 0)
        {
            changeGear(0);
        }
        else if (isForward && currentGear + 1 < gearsList.Count && speed >= gearsList[currentGear].gearSpeed)
        {
            changeGear(currentGear + 1);
        }
        else if (currentGear >= 1 && speed < gearsList[currentGear - 1].gearSpeed * 0.9f)
        {
            // A little later than it went up, else it would hunt between two gears.
            changeGear(currentGear - 1);
        }
    }

    /// <summary>The part of the engine's torque that this gear gives at a speed.</summary>
    internal float strength(float speed) => currentGear < gearsList.Count ? gearsList[currentGear].engineTorqueCurve.At(speed) : 1f;

    private int clamp(int gear) => Math.Clamp(gear, 0, Math.Max(0, gearsList.Count - 1));

    private IEnumerator<Wait> shift(int gear)
    {
        changingGear = true;
        if (gear < gearsList.Count)
        {
            Owner.voices.playOnce(ref Owner.bodyParts.gearShiftingSound, gearsList[gear].gearShiftingClip, ShiftVolume);
        }

        try
        {
            yield return Wait.Seconds(ShiftSeconds);
        }
        finally
        {
            // Also in a car that is switched off meanwhile, or it would never pull again.
            changingGear = false;
        }

        currentGear = gear;
    }
}

/// <summary>One gear.</summary>
public sealed class Gears
{
    public string Name = "";

    /// <summary>The part of the engine's torque, by speed.</summary>
    public Curve engineTorqueCurve = new();

    /// <summary>From this speed on the next gear follows.</summary>
    public float gearSpeed;

    /// <summary>Heard when shifting into it.</summary>
    public AudioClip? gearShiftingClip;
}
