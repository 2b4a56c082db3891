namespace Tarnwick.Game;

/// <summary>A shot on its way.</summary>
[Outline("flight and impact of shots")]
public sealed class projectileSystem : Component
{
    /// <summary>Sends a caught projectile back at its shooter, or toward this point when that one is gone.</summary>
    public void returnBullet(Vector3 place, SceneObject? newOwner) { }

    public void setProjectileOnwer(SceneObject owner) { }

    public void setTargetToDamageLayer(LayerMask newLayer) { }

    /// <summary>What a homing shot flies after.</summary>
    public void setEnemy(SceneObject? enemy) { }
}
