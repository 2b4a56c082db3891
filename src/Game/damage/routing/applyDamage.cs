namespace Tarnwick.Game;

/// <summary>
/// The one door through which anything hurts, heals, refills, pushes or alerts anything. Callers name the object that was hit and needn't
/// know what it is: a body part, a character, a vehicle or a crate. Only that object is looked at, never what is above or below it.
/// Who answers first differs from operation to operation; this is meant.
/// </summary>
public static partial class applyDamage
{
    /// <summary>Hands a hit to whoever loses hit points when this object is struck.</summary>
    /// <param name="projectile">What carried the hit; the same one counts only once in a short time.</param>
    /// <param name="objectToDamage">The object whose collider was struck.</param>
    /// <param name="damageAmount">Hit points, before any multiplier.</param>
    /// <param name="direction">Towards where the hit came from.</param>
    /// <param name="position">Where it landed.</param>
    /// <param name="projectileOwner">The attacker.</param>
    /// <param name="damageConstant">Counts however often the same projectile hits: fire, zones, falls.</param>
    /// <param name="searchClosestWeakSpot">The weak spot nearest to the place decides.</param>
    public static void checkHealth(
        SceneObject? projectile, SceneObject? objectToDamage, float damageAmount, Vector3 direction, Vector3 position,
        SceneObject? projectileOwner, bool damageConstant, bool searchClosestWeakSpot) =>
        first<IDamageable, characterDamageReceiver, vehicleDamageReceiver, vehicleHUDManager, health>(objectToDamage)
            ?.setDamage(damageAmount, direction, position, projectileOwner, projectile, damageConstant, searchClosestWeakSpot);

    /// <summary>As <see cref="checkHealth"/> for characters and vehicles, but not for things. Returns whether it was one.</summary>
    public static bool checkCanBeDamage(
        SceneObject? projectile, SceneObject? objectToDamage, float damageAmount, Vector3 direction, Vector3 position,
        SceneObject? projectileOwner, bool damageConstant, bool searchClosestWeakSpot)
    {
        var target = first<IDamageable, characterDamageReceiver, vehicleDamageReceiver, vehicleHUDManager>(objectToDamage);
        target?.setDamage(damageAmount, direction, position, projectileOwner, projectile, damageConstant, searchClosestWeakSpot);
        return target != null;
    }

    /// <summary>Takes all hit points of a character or vehicle; things stay whole.</summary>
    public static void killCharacter(
        SceneObject? projectile, SceneObject? objectToDamage, Vector3 direction, Vector3 position, SceneObject? attacker, bool damageConstant)
    {
        if (find<characterDamageReceiver>(objectToDamage) is { } part)
        {
            part.killCharacter(projectile, direction, position, attacker, damageConstant);
        }
        else if (find<vehicleDamageReceiver>(objectToDamage) is { } vehiclePart)
        {
            vehiclePart.destroyVehicle();
        }
        else
        {
            find<vehicleHUDManager>(objectToDamage)?.destroyVehicle();
        }
    }

    /// <summary>Poison, fire and the like: so many points at this rate in seconds, for a time or until death.</summary>
    public static void setDamageTargetOverTimeState(
        SceneObject? objectToDamage, float damageOverTimeDelay, float damageOverTimeDuration, float damageOverTimeAmount,
        float damageOverTimeRate, bool damageOverTimeToDeath) =>
        first<IDamageable, characterDamageReceiver, health, vehicleDamageReceiver, vehicleHUDManager>(objectToDamage)
            ?.setDamageTargetOverTimeState(
                damageOverTimeDelay, damageOverTimeDuration, damageOverTimeAmount, damageOverTimeRate, damageOverTimeToDeath);

    public static void removeDamagetTargetOverTimeState(SceneObject? objectToDamage) =>
        first<IDamageable, characterDamageReceiver, health, vehicleDamageReceiver, vehicleHUDManager>(objectToDamage)?.endDamageOverTime();

    /// <summary>Puts a character to sleep, for a time or until it is hurt.</summary>
    public static void sedateCharacter(
        SceneObject? objectToDamage, Vector3 position, float sedateDelay, bool useWeakSpotToReduceDelay, bool sedateUntilReceiveDamage,
        float sedateDuration) =>
        (find<characterDamageReceiver>(objectToDamage)?.getHealthManager() ?? find<health>(objectToDamage))
            ?.sedateCharacter(position, sedateDelay, useWeakSpotToReduceDelay, sedateUntilReceiveDamage, sedateDuration);

    private static T? find<T>(SceneObject? place)
        where T : class => place.IsAlive() ? place.Get<T>() : null;

    /// <summary>The component that answers when only the first of several kinds is asked.</summary>
    private static T? first<T, A, B>(SceneObject? place)
        where T : class
        where A : class, T
        where B : class, T => find<A>(place) ?? (T?)find<B>(place);

    private static T? first<T, A, B, C>(SceneObject? place)
        where T : class
        where A : class, T
        where B : class, T
        where C : class, T => first<T, A, B>(place) ?? find<C>(place);

    private static T? first<T, A, B, C, D>(SceneObject? place)
        where T : class
        where A : class, T
        where B : class, T
        where C : class, T
        where D : class, T => first<T, A, B, C>(place) ?? find<D>(place);
}
