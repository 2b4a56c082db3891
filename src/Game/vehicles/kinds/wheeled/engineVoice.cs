namespace Tarnwick.Game;

/// <summary>How a running engine sounds: higher with its revolutions, louder with the throttle.</summary>
public sealed class engineVoice : ComponentPart<wheeledVehicle>
{
    /// <summary>Turns a minute.</summary>
    public float currentRPM { get; private set; }

    /// <param name="wheels">Turns a minute of the driven wheels, together.</param>
    internal void sound(float wheels, float throttle)
    {
        (float Least, float Most, float Rate) turns = (Owner.Drives.minRPM, Owner.Drives.maxRPM, Owner.Drives.gearShiftRate);
        float wanted = Maths.Clamp(
            ((MathF.Abs(wheels) * turns.Rate) + turns.Least) / (Owner.gears.currentGear + 1), turns.Least, turns.Most);

        // A flywheel: it doesn't jump when a wheel leaves the ground for a moment.
        currentRPM = Maths.Lerp(currentRPM, wanted, Time.Delta * 8f);
        if (Owner.ignition.isTurnedOn && Owner.parts.engineAudio is { } voice && voice.IsAlive())
        {
            voice.Volume = Maths.Lerp(voice.Volume, Maths.Clamp(throttle, 0.35f, 0.85f), Time.Delta * 5f);
            float pitch = Maths.Lerp(1f, 2f, (currentRPM - (turns.Least / 1.5f)) / (turns.Most + turns.Least));
            voice.Pitch = Maths.Lerp(voice.Pitch, pitch, Time.Delta * 5f);
        }
    }
}
