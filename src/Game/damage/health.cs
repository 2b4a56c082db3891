namespace Tarnwick.Game;

/// <summary>Hit points of a character or object.</summary>
[Outline("weak spots, death and revival, floating bars")]
public sealed class health : Component
{
    public float healthAmount = 100f;

    public void setDamage(
        float amount, Vector3 fromDirection, Vector3 damagePos, SceneObject? attacker, SceneObject? projectile,
        bool damageConstant, bool searchClosestWeakSpot) => healthAmount = MathF.Max(healthAmount - MathF.Max(amount, 0f), 0f);

    /// <summary>Takes all that is left, through the usual way of damage.</summary>
    public void killByButton() { }

    public float getCurrentHealthAmount() => healthAmount;

    public bool isDead() => healthAmount <= 0f;

    /// <summary>Lowers the point that enemies aim at while crouching.</summary>
    public void changePlaceToShootPosition(bool state) { }
}
