/*
 * Plays or stops the two particle lists in the owner's parts; blow lets either list smoke only
 * while the ignition is on, and stop ends both whatever the engine does.
 */
namespace Tarnwick.Game;

/// <summary>Light smoke from an idle engine, thick smoke from one that works hard.</summary>
public sealed class exhaustSmoke : ComponentPart<motorVehicle>
{
    /// <summary>
    /// The flags are independent: both true plays both lists, both false stops both.
    /// </summary>
    internal void blow(bool isIdle, bool isWorking)
    {
        set(Owner.parts.normalExhaust, Owner.ignition.isTurnedOn && isIdle);
        set(Owner.parts.heavyExhaust, Owner.ignition.isTurnedOn && isWorking);
    }

    internal void stop()
    {
        set(Owner.parts.normalExhaust, false);
        set(Owner.parts.heavyExhaust, false);
    }

    private static void set(List<ParticleSystem> pipes, bool state)
    {
        foreach (ParticleSystem pipe in pipes)
        {
            if (state)
            {
                pipe.Play();
            }
            else
            {
                pipe.Stop();
            }
        }
    }
}
