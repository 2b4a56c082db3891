namespace Tarnwick.Game;

/// <summary>The beam of a turret: it hurts as long as its object is on.</summary>
public sealed class enemyLaser : hurtingLaser
{
    private SceneObject? owner;

    private protected override SceneObject? blamed => owner.OrNull();

    /// <summary>Who is blamed for the damage.</summary>
    public void setOwner(SceneObject? newOwner) => owner = newOwner;

    protected override void OnStart() => StartRoutine(laserAnimation());

    protected override void OnFrame() => shine();
}
