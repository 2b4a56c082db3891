namespace Tarnwick.Game;

/// <summary>Whom a guard or a turret has met, and who of them is an enemy.</summary>
public abstract class acquaintances<TOwner> : ComponentPart<TOwner>
    where TOwner : Component
{
    /// <summary>Seconds after a warning in which it looks all around, and minds who crouches.</summary>
    private const float WarySeconds = 15f;

    /// <summary>Metres by which bodies reach into a sphere before their middle does.</summary>
    private const float Slack = 1.5f;

    private double warnedAt;
    private bool wasWarned;

    /// <summary>Those it perceives now.</summary>
    [BeginsAnew("a guard looks for enemies anew", OnlyIfSpared = true)] public List<SceneObject> enemies { get; } = [];

    [BeginsAnew("in the order in which it sees them")] public List<SceneObject> notEnemies { get; } = [];

    /// <summary>Once an enemy, always an enemy, whatever the factions say.</summary>
    [BeginsAnew("a guard looks for enemies anew", OnlyIfSpared = true)] public List<SceneObject> fullEnemyList { get; } = [];

    /// <summary>Hit or warned: looks out for enemies beyond what it sees.</summary>
    [BeginsAnew("a guard looks for enemies anew", OnlyIfSpared = true)] public bool hasBeenAttacked { get; private set; }

    [BeginsAnew("a guard looks for enemies anew", OnlyIfSpared = true)] public bool enemyAlertActive { get; private set; }

    internal bool isWarned => (hasBeenAttacked || enemyAlertActive) && Time.Now < warnedAt + WarySeconds;

    private protected abstract characterFactionManager faction { get; }

    private protected abstract bool isEngaged { get; }

    /// <summary>In which it perceives others.</summary>
    private protected abstract SphereCollider range { get; }

    /// <summary>Whether this is an enemy. Being hurt by somebody can change the mind of the whole faction.</summary>
    public bool checkCharacterFaction(SceneObject? character, bool damageReceived)
    {
        if (!character.IsAlive())
        {
            return false;
        }

        if (fullEnemyList.Contains(character))
        {
            return true;
        }

        if (character.Get<characterFactionManager>() is { } other)
        {
            return isHostile(other, damageReceived);
        }

        if (aiTarget.driverOf(character) is { } driver && driver.Get<characterFactionManager>() is { } driverFaction
            && isHostile(driverFaction, damageReceived))
        {
            meetDriver(driver);
            return true;
        }

        return false;
    }

    [ActsOnce]
    public void enemyDetected(SceneObject? found)
    {
        if (checkCharacterFaction(found, damageReceived: false))
        {
            addEnemy(found!);
        }
    }

    [ActsOnce]
    public void enemyLost(SceneObject enemy) => removeEnemy(enemy);

    /// <summary>A member of the faction nearby has found somebody.</summary>
    [ActsOnce]
    public void enemyAlert(SceneObject? target)
    {
        enemyDetected(target);
        enemyAlertActive = true;
        warnedAt = Time.Now;
    }

    /// <summary>The faction changed its mind about somebody.</summary>
    [ActsOnce]
    public void checkCharactersAroundAI()
    {
        for (int i = notEnemies.Count - 1; i >= 0; i--)
        {
            if (notEnemies[i].IsAlive())
            {
                enemyDetected(notEnemies[i]);
            }
            else
            {
                notEnemies.RemoveAt(i);
            }
        }
    }

    /// <summary>The character was hurt by somebody.</summary>
    [ActsOnce]
    public void checkShootOrigin(SceneObject? attacker)
    {
        attacker.OrNull()?.Get<playerController>()?.comeback.breakPeace();
        if (attacker.IsAlive())
        {
            feelHit(attacker);
        }

        if (!isEngaged && attacker != Object && checkCharacterFaction(attacker, damageReceived: true))
        {
            addEnemy(attacker!);
            faction.addDetectedEnemyFromFaction(attacker!);
            hasBeenAttacked = true;
            warnedAt = Time.Now;
            lookFor(attacker!);
        }
    }

    public virtual void addEnemy(SceneObject enemy)
    {
        if (!enemies.Contains(enemy))
        {
            enemies.Add(enemy);
        }

        if (!fullEnemyList.Contains(enemy))
        {
            fullEnemyList.RemoveAll(static gone => !gone.IsAlive());
            fullEnemyList.Add(enemy);
        }
    }

    public void removeEnemy(SceneObject enemy)
    {
        faction.removeDetectedEnemyFromFaction(enemy);
        enemies.Remove(enemy);
        if (IUsedUp.isGone(enemy))
        {
            // What is broken never comes back.
            fullEnemyList.Remove(enemy);
        }
    }

    /// <summary>The fight is over, whoever was in it.</summary>
    internal void removeEnemies()
    {
        for (int i = enemies.Count - 1; i >= 0; i--)
        {
            removeEnemy(enemies[i]);
        }
    }

    public void addNotEnemey(SceneObject other)
    {
        if (!notEnemies.Contains(other) && other.Get<characterFactionManager>() != null)
        {
            notEnemies.Add(other);
        }
    }

    public void removeNotEnemy(SceneObject other) => notEnemies.Remove(other);

    /// <summary>Far enough to have lost it, whether it runs or drives.</summary>
    internal bool isBeyond(SceneObject enemy) =>
        Vector3.Distance(enemy.Transform.Position, range.Transform.Position) > range.Radius + Slack;

    /// <summary>Whoever struck from afar, and wasn't found while it was wary, has got away with it.</summary>
    internal void forgetThoseAfar()
    {
        bool isOver = wasWarned && !isWarned && !isEngaged;
        wasWarned = isWarned;
        for (int i = isOver ? enemies.Count - 1 : -1; i >= 0; i--)
        {
            if (enemies[i].IsAlive() && isBeyond(enemies[i]))
            {
                removeEnemy(enemies[i]);
            }
        }
    }

    /// <summary>A chase is over: for a while it stays wary.</summary>
    internal void coolDown() => warnedAt = isWarned ? Time.Now : warnedAt;

    internal void calmDown() => hasBeenAttacked = enemyAlertActive = false;

    /// <summary>Whom it has before it, and what it is wary of.</summary>
    internal virtual void write(savedValues kept)
    {
        kept.put("enemy", enemies);
        kept.put("foe", fullEnemyList);
        if (hasBeenAttacked || enemyAlertActive)
        {
            kept.put("struck", hasBeenAttacked);
            kept.put("alerted", enemyAlertActive);
            kept.put("wary for", Time.Until(warnedAt + WarySeconds));
        }
    }

    /// <summary>In the moment in which the game was saved.</summary>
    internal void goOn(savedValues kept)
    {
        fullEnemyList.AddRange(kept.things("foe", Scene).Except(fullEnemyList));
        enemies.AddRange(kept.things("enemy", Scene).Except(enemies));
        if (kept.has("wary for"))
        {
            (hasBeenAttacked, enemyAlertActive) = (kept.isTrue("struck"), kept.isTrue("alerted"));
            warnedAt = Time.Now - WarySeconds + kept.number("wary for");
        }
    }

    /// <summary>An enemy sits in a vehicle that it looked at.</summary>
    private protected virtual void meetDriver(SceneObject driver) { }

    /// <summary>Also in the middle of a fight.</summary>
    private protected virtual void feelHit(SceneObject attacker) { }

    /// <summary>The character was hurt by somebody whom it may not see.</summary>
    private protected virtual void lookFor(SceneObject attacker) { }

    private bool isHostile(characterFactionManager other, bool damageReceived) =>
        damageReceived ? faction.isAttackerEnemy(other.factionName) : faction.isCharacterEnemy(other.factionName);
}
