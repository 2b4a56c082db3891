namespace Tarnwick.Game;

/// <summary>Whom a turret has in range. Who hacks it makes it forget them all.</summary>
public sealed class turretAcquaintances : acquaintances<manageAITarget>
{
    private protected override characterFactionManager faction => Owner.faction;

    private protected override bool isEngaged => Owner.target.onSpotted;

    private protected override SphereCollider range => Owner.sight.fovTrigger!;

    /// <summary>As if it had come into range.</summary>
    public void checkPossibleTarget(SceneObject? found)
    {
        if (found.IsAlive() && found.Get<Collider>() != null)
        {
            enter(found);
        }
    }

    internal void enter(SceneObject found)
    {
        if (Owner.paused || found == Object || !Owner.canCheckSuspect(found))
        {
            return;
        }

        if (checkCharacterFaction(found, damageReceived: false))
        {
            addEnemy(found);
            if (aiTarget.driverOf(found) is { } driver)
            {
                // His head may be all that it sees of them.
                addEnemy(driver);
            }
        }
        else
        {
            addNotEnemey(found);
        }
    }

    internal void leave(SceneObject found)
    {
        removeEnemy(found);
        removeNotEnemy(found);
        if (aiTarget.driverOf(found) is { } driver)
        {
            removeEnemy(driver);
        }
    }

    internal void forgetAll()
    {
        enemies.Clear();
        notEnemies.Clear();
        fullEnemyList.Clear();
        Owner.faction.clearDetectedEnemyFromFaction();
    }
}
