/*
 * Takes hit points from its owner at a steady rate, after a delay, until a set end or until death.
 * Setting it up records the terms in shared fields and starts one routine, which checks them in
 * each frame and strikes through the owner's own damage method. Saving stores the time left and
 * the time since the last step; loading sets it up anew and then moves that step back, so the
 * rhythm goes on.
 */
namespace Tarnwick.Game;

/// <summary>Poison, fire and the like. A new one replaces the old.</summary>
public sealed class damageOverTime : ComponentPart<Component>
{
    private const string Poison = "poison";

    /// <summary>Seconds. What would hurt just as it ends doesn't any more, however often it was saved.</summary>
    private const double Grain = 0.001;

    private Routine? damageOverTimeCoroutine;
    private (double Begin, double End, float Amount, float Rate, bool ToDeath) harm;

    /// <summary>When it was to hurt last, or began.</summary>
    private double hurtAt;

    /// <summary>
    /// The owner must implement this interface, or the cast throws.
    /// </summary>
    private IHurtsItself Victim => (IHurtsItself)Owner;

    public void setDamageTargetOverTimeState(
        float damageOverTimeDelay, float damageOverTimeDuration,
        float damageOverTimeAmount, float damageOverTimeRate, bool damageOverTimeToDeath)
    {
        // A harm already running here goes on, since this returns before stopping it.
        if (Victim.shell is { } shell)
        {
            shell.setDamageTargetOverTimeState(
                damageOverTimeDelay, damageOverTimeDuration, damageOverTimeAmount, damageOverTimeRate, damageOverTimeToDeath);
            return;
        }

        stopDamageOverTime();
        double begin = hurtAt = Time.Now + damageOverTimeDelay;
        harm = (begin, begin + damageOverTimeDuration, damageOverTimeAmount, damageOverTimeRate, damageOverTimeToDeath);
        damageOverTimeCoroutine =
            StartRoutine(
                hurt(damageOverTimeDelay, damageOverTimeAmount, damageOverTimeRate, damageOverTimeToDeath));
    }

    public void stopDamageOverTime() => StopRoutine(damageOverTimeCoroutine);

    internal void write(savedValues kept)
    {
        if (damageOverTimeCoroutine is { IsRunning: true })
        {
            kept.put(Poison, Time.Until(harm.Begin));
            kept.put($"{Poison} lasts", (float)(harm.End - Math.Max(harm.Begin, Time.Now)));
            kept.put($"{Poison} takes", harm.Amount);
            kept.put($"{Poison} each", harm.Rate);
            kept.put($"{Poison} since", MathF.Max(0f, Time.Since(hurtAt)));
            kept.put($"{Poison} kills", harm.ToDeath);
        }
    }

    /// <param name="mostLost">
    /// Hit points. Where the game spares a player, what takes more is left out: he would die the same death each time.
    /// </param>
    internal void tellAgain(savedValues kept, float mostLost)
    {
        // An upper estimate: 3 seconds at 1 second each, taking 5, count as (3 / 1 + 1) * 5 = 20.
        // The frame time as the least divisor keeps a rate of 0 from dividing by zero.
        float loss = kept.isTrue($"{Poison} kills") ? float.PositiveInfinity
            : ((kept.number($"{Poison} lasts") / MathF.Max(kept.number($"{Poison} each"), Time.Delta)) + 1f) * kept.number($"{Poison} takes");
        if (kept.has(Poison) && (loss < mostLost || savedProgress.isSameMoment(Scene)))
        {
            setDamageTargetOverTimeState(
                kept.number(Poison), kept.number($"{Poison} lasts"), kept.number($"{Poison} takes"), kept.number($"{Poison} each"),
                kept.isTrue($"{Poison} kills"));
            // Only after the call above, which sets this field anew.
            hurtAt -= kept.number($"{Poison} since");
        }
    }

    private IEnumerator<Wait> hurt(float delay, float amount, float rate, bool toDeath)
    {
        yield return Wait.Seconds(delay);
        while (!Victim.dead && (toDeath || Time.Now < harm.End))
        {
            // With begin 10, rate 1 and duration 3 it hurts just after 11 and 12; 13 falls on the
            // end and is left out.
            double due = Math.Max(hurtAt + rate, harm.Begin);
            if (Time.Now > due && (toDeath || due < harm.End - Grain))
            {
                // Not the current time, so late frames don't stretch the rhythm; missed steps
                // follow one a frame.
                hurtAt = due;
                Victim.takeConstantDamage(amount);
            }

            yield return Wait.NextFrame;
        }
    }
}
