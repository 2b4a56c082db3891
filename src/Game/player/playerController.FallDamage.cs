/*
 * Turns a hard landing into damage that grows with time in the air and landing speed, so
 * lastTimeFalling and landingVelocity must still describe the fall when checkFallDamage() runs.
 */
namespace Tarnwick.Game;

/// <summary>Falls that hurt.</summary>
public sealed partial class playerController
{
    /// <summary>Landing at less than this many metres a second never hurts.</summary>
    private const float HarmlessSpeed = 15f;

    public bool damageFallEnabled;

    /// <summary>Shorter falls don't hurt, in seconds.</summary>
    public float maxTimeInAirDamage;
    public float fallindDamageMultiplier;
    public bool callEventOnFallDamage;
    public float minDamageToCallFunction;
    public SceneEvent eventOnFallDamage = new();

    private void checkFallDamage()
    {
        // Switching a floating mode restarts this clock, so time before the switch doesn't count.
        float timeInAir = MathF.Abs(Time.Now - lastTimeFalling);
        float speed = landingVelocity.Length();
        if (!damageFallEnabled || gravityPowerActive || timeInAir <= maxTimeInAirDamage || speed <= HarmlessSpeed
            || !healthManager.IsAlive() || healthManager.isDead())
        {
            return;
        }

        // Two seconds at 20 metres a second with a multiplier of 0.5 give 40 * 0.5 = 20 damage, or
        // 12 if that is all the health left. The event threshold below is compared with this
        // capped value.
        float damage = MathF.Min(timeInAir * speed * fallindDamageMultiplier, healthManager.getCurrentHealthAmount());
        healthManager.setDamage(
            damage, -landingVelocity.Normalized(), Transform.Position + Transform.Up, Object, Object,
            damageConstant: false, searchClosestWeakSpot: false);
        if (callEventOnFallDamage && damage >= minDamageToCallFunction)
        {
            eventOnFallDamage.Raise();
        }
    }
}
