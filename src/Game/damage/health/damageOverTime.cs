namespace Tarnwick.Game;

/// <summary>Poison, fire and the like. A new one replaces the old.</summary>
public sealed class damageOverTime : ComponentPart<health>
{
    private Routine? damageOverTimeCoroutine;

    public void setDamageTargetOverTimeState(
        float damageOverTimeDelay, float damageOverTimeDuration, float damageOverTimeAmount, float damageOverTimeRate, bool damageOverTimeToDeath)
    {
        stopDamageOverTime();
        damageOverTimeCoroutine =
            StartRoutine(hurt(damageOverTimeDelay, damageOverTimeDuration, damageOverTimeAmount, damageOverTimeRate, damageOverTimeToDeath));
    }

    public void stopDamageOverTime() => StopRoutine(damageOverTimeCoroutine);

    private IEnumerator<Wait> hurt(float delay, float duration, float amount, float rate, bool toDeath)
    {
        yield return Wait.Seconds(delay);
        float begin = Time.Now, lastTick = begin;
        while (Time.Now < begin + duration || (toDeath && !Owner.dead))
        {
            if (Time.Now > lastTick + rate)
            {
                lastTick = Time.Now;
                Owner.takeConstantDamage(amount);
            }

            yield return Wait.NextFrame;
        }
    }
}
