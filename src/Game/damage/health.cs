namespace Tarnwick.Game;

/// <summary>Hit points of a character or object.</summary>
[Outline("hit points, weak spots, death and revival")]
public sealed class health : Component
{
    public void setDamage(
        float amount, Vector3 fromDirection, Vector3 damagePos, SceneObject? attacker, SceneObject? projectile, bool damageConstant, bool searchClosestWeakSpot)
    {
    }

    /// <summary>Takes all that is left, through the usual way of damage.</summary>
    public void killByButton() { }

    public float getCurrentHealthAmount() => 0f;

    public bool isDead() => false;

    /// <summary>Lowers the point that enemies aim at while crouching.</summary>
    public void changePlaceToShootPosition(bool state) { }
}
