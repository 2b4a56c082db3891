/*
 * Passes requests for sleep on to the ragdoll and keeps what the rest of the game may ask about
 * it. sedateCharacter only notes the kind of sleep and hands over the delay; sedateActive changes
 * when setSedateState is called. After a hit that counted, health.setDamage calls wakeByHit, which
 * may have the ragdoll end the sleep.
 */
namespace Tarnwick.Game;

/// <summary>Sleep, for a while or until the next hit. The ragdoll falls and wakes.</summary>
public sealed class sedation : ComponentPart<health>
{
    public bool canBeSedated = true;
    public bool awakeOnDamageIfSedated;
    public bool useEventOnSedate;
    [SwitchedBy(nameof(useEventOnSedate))] public SceneEvent sedateStartEvent = new();
    [Ends(nameof(sedateStartEvent)), SwitchedBy(nameof(useEventOnSedate))] public SceneEvent sedateEndEvent = new();

    public bool sedateActive { get; private set; }

    public bool sedateUntilReceiveDamageState { get; private set; }

    /// <summary>Seconds; 0 for a sleep until the next hit.</summary>
    public float currentSedateDuration { get; private set; }

    public float getCurrentSedateDuration() => currentSedateDuration;

    public void sedateCharacter(
        Vector3 position, float sedateDelay, bool useWeakSpotToReduceDelay, bool sedateUntilReceiveDamage, float sedateDuration)
    {
        if (!Owner.advancedSettings.haveRagdoll || !Owner.ragdollManager.IsAlive() || !canBeSedated)
        {
            return;
        }

        if (useWeakSpotToReduceDelay && Owner.spots.getClosesWeakSpotIndex(position) is >= 0 and var spot)
        {
            // The multiplier of the nearest spot is taken off as seconds: a delay of 3 with a
            // multiplier of 2 leaves 1, with 5 it leaves 0. A negative index means no spot, and
            // the delay stays.
            sedateDelay = MathF.Max(sedateDelay - Owner.advancedSettings.weakSpots[spot].damageMultiplier, 0f);
        }

        sedateUntilReceiveDamageState = sedateUntilReceiveDamage;
        currentSedateDuration = sedateUntilReceiveDamage ? 0f : sedateDuration;
        Owner.ragdollManager.sedateCharacter(sedateDelay, sedateUntilReceiveDamage, sedateDuration);
    }

    /// <summary>For events: falls asleep at once, for so many seconds.</summary>
    [ActsOnce]
    public void fallAsleep(float seconds)
    {
        // Checked here because sedateCharacter itself doesn't ask whether the owner is dead.
        if (!Owner.death.dead)
        {
            sedateCharacter(Transform.Position, 0f, false, false, seconds);
        }
    }

    /// <summary>The ragdoll tells when sleep begins and ends.</summary>
    public void setSedateState(bool state)
    {
        sedateActive = state;
        // Death holds back only the events; sedateActive has already taken the new state.
        if (useEventOnSedate && !Owner.death.dead)
        {
            (state ? sedateStartEvent : sedateEndEvent).Raise();
        }
    }

    internal void wakeByHit()
    {
        // Either the character's own setting or the kind of sleep is enough to wake it.
        // sedateActive isn't cleared here, but left to setSedateState.
        if (sedateActive && (awakeOnDamageIfSedated || sedateUntilReceiveDamageState))
        {
            Owner.ragdollManager?.stopSedateStateCoroutine();
        }
    }
}
