namespace Tarnwick.Game;

/// <summary>One shot on its way: what its shooter set, whose it is, and whom it may hurt.</summary>
public sealed class projectileInfo : shotSettings
{
    public SceneObject? target;

    /// <summary>The shooter. It is never hit by its own projectile.</summary>
    public SceneObject? owner;

    /// <summary>What the projectile notices at all. Nothing, unless set.</summary>
    public LayerMask targetToDamageLayer;

    public LayerMask targetForScorchLayer;
    public int impactDecalIndex;

    /// <summary>Where the shot was aimed.</summary>
    public Vector3 forwardDirection;
}
