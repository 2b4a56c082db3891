namespace Tarnwick.Game;

/// <summary>Poison, fire and the like. A new one replaces the old.</summary>
public sealed class damageOverTime : ComponentPart<Component>
{
    private Routine? damageOverTimeCoroutine;

    private IHurtsItself Victim => (IHurtsItself)Owner;

    public void setDamageTargetOverTimeState(
        float damageOverTimeDelay, float damageOverTimeDuration,
        float damageOverTimeAmount, float damageOverTimeRate, bool damageOverTimeToDeath)
    {
        if (Victim.shell is { } shell)
        {
            shell.setDamageTargetOverTimeState(
                damageOverTimeDelay, damageOverTimeDuration, damageOverTimeAmount, damageOverTimeRate, damageOverTimeToDeath);
            return;
        }

        stopDamageOverTime();
        damageOverTimeCoroutine =
            StartRoutine(
                hurt(damageOverTimeDelay, damageOverTimeDuration, damageOverTimeAmount, damageOverTimeRate, damageOverTimeToDeath));
    }

    public void stopDamageOverTime() => StopRoutine(damageOverTimeCoroutine);

    private IEnumerator<Wait> hurt(float delay, float duration, float amount, float rate, bool toDeath)
    {
        yield return Wait.Seconds(delay);
        double begin = Time.Now, lastTick = begin;
        while (!Victim.dead && (toDeath || Time.Now < begin + duration))
        {
            if (Time.Now > lastTick + rate)
            {
                lastTick = Time.Now;
                Victim.takeConstantDamage(amount);
            }

            yield return Wait.NextFrame;
        }
    }
}
