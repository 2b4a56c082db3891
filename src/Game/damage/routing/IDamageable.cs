namespace Tarnwick.Game;

/// <summary>Loses and regains hit points: a character, one of its body parts, a vehicle, one of its parts.</summary>
public interface IDamageable
{
    void setDamage(
        float amount, Vector3 fromDirection, Vector3 damagePos, SceneObject? attacker, SceneObject? projectile,
        bool damageConstant, bool searchClosestWeakSpot);

    void heal(float amount);

    float getCurrentHealthAmount();

    float getMaxHealthAmount();

    void setDamageTargetOverTimeState(
        float damageOverTimeDelay, float damageOverTimeDuration,
        float damageOverTimeAmount, float damageOverTimeRate, bool damageOverTimeToDeath);

    void endDamageOverTime();
}
