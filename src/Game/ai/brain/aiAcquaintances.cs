namespace Tarnwick.Game;

/// <summary>Whom the character has met. A partner among its enemies is none any more.</summary>
public sealed class aiAcquaintances : acquaintances<findObjectivesSystem>
{
    /// <summary>Those who struck him though their factions live in peace.</summary>
    private readonly List<SceneObject> offenders = [];
    private savedValues? loaded;

    private protected override characterFactionManager faction => Owner.faction;

    private protected override bool isEngaged => Owner.alarm.onSpotted;

    private protected override SphereCollider range => Owner.sphere.fovTrigger!;

    public override void addEnemy(SceneObject enemy)
    {
        base.addEnemy(enemy);
        Owner.company.breakWith(fullEnemyList);
    }

    /// <summary>Somebody strikes a friend, or him. Friends do that only by mistake.</summary>
    internal void standBy(SceneObject attacker)
    {
        if (attacker.Get<characterFactionManager>() is { } other && !faction.isCharacterFriendly(other.factionName))
        {
            learn(attacker);
        }

        enemyAlert(attacker);
    }

    /// <summary>From now on this is an enemy, wherever he is.</summary>
    internal void learn(SceneObject enemy)
    {
        if (!fullEnemyList.Contains(enemy))
        {
            fullEnemyList.Add(enemy);
            Owner.company.breakWith(fullEnemyList);
        }
    }

    internal override void write(savedValues kept)
    {
        base.write(kept);
        kept.put("offender", offenders);
    }

    internal void read(savedValues kept) => loaded = savedProgress.isOfLevel(Owner) ? kept : null;

    /// <summary>Before he meets them again.</summary>
    internal void remember()
    {
        if (loaded != null)
        {
            offenders.AddRange(loaded.things("offender", Scene));
            fullEnemyList.AddRange(offenders);
        }

        loaded = null;
    }

    private protected override void meetDriver(SceneObject driver) => addEnemy(driver);

    private protected override void feelHit(SceneObject attacker)
    {
        Owner.patience.feelHit(attacker);
        Owner.target.resent(attacker);
    }

    /// <summary>Who struck from behind cover is still there, or not far.</summary>
    private protected override void lookFor(SceneObject attacker)
    {
        if (!offenders.Contains(attacker) && attacker.Get<characterFactionManager>() is { } other
            && !faction.isCharacterEnemy(other.factionName))
        {
            offenders.Add(attacker);
        }

        if (!Owner.alarm.avoidEnemies)
        {
            Owner.ears.checkNoisePosition(attacker.Transform.Position);
        }
    }
}
