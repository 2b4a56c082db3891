namespace Tarnwick.Game;

/// <summary>Whom a turret has in range, and who of them is an enemy.</summary>
public sealed class turretAcquaintances : ComponentPart<manageAITarget>
{
    public List<SceneObject> enemies { get; } = [];

    public List<SceneObject> notEnemies { get; } = [];

    /// <summary>Once an enemy, always an enemy, until somebody hacks the turret.</summary>
    public List<SceneObject> fullEnemyList { get; } = [];

    public bool hasBeenAttacked { get; private set; }

    public bool enemyAlertActive { get; private set; }

    internal bool isWarned => hasBeenAttacked || enemyAlertActive;

    public bool checkCharacterFaction(SceneObject? found, bool attack)
    {
        if (!found.IsAlive())
        {
            return false;
        }

        SceneObject person = aiTarget.driverOf(found) ?? found;
        return fullEnemyList.Contains(found) || (person.Get<characterFactionManager>() is { } other
            && (attack ? Owner.faction.isAttackerEnemy(other.getFactionName()) : Owner.faction.isCharacterEnemy(other.getFactionName())));
    }

    public void enemyDetected(SceneObject? found)
    {
        if (checkCharacterFaction(found, attack: false))
        {
            addEnemy(found!);
        }
    }

    public void enemyLost(SceneObject found) => removeEnemy(found);

    public void enemyAlert(SceneObject? found)
    {
        enemyDetected(found);
        enemyAlertActive = true;
    }

    public void checkCharactersAroundAI()
    {
        notEnemies.RemoveAll(static other => !other.IsAlive());
        notEnemies.ForEach(enemyDetected);
    }

    /// <summary>The turret was hit by somebody.</summary>
    public void checkShootOrigin(SceneObject? attacker)
    {
        if (!Owner.onSpotted && attacker != Object && checkCharacterFaction(attacker, attack: true))
        {
            addEnemy(attacker!);
            Owner.faction.addDetectedEnemyFromFaction(attacker!);
            hasBeenAttacked = true;
        }
    }

    /// <summary>As if it had come into range.</summary>
    public void checkPossibleTarget(SceneObject? found)
    {
        if (found.IsAlive() && found.Get<Collider>() != null)
        {
            enter(found);
        }
    }

    public void addEnemy(SceneObject found)
    {
        if (!enemies.Contains(found))
        {
            enemies.Add(found);
        }

        if (!fullEnemyList.Contains(found))
        {
            fullEnemyList.Add(found);
        }
    }

    public void removeEnemy(SceneObject found)
    {
        Owner.faction.removeDetectedEnemyFromFaction(found);
        enemies.Remove(found);
    }

    public void addNotEnemey(SceneObject found)
    {
        if (!notEnemies.Contains(found) && found.Get<characterFactionManager>() != null)
        {
            notEnemies.Add(found);
        }
    }

    public void removeNotEnemy(SceneObject found) => notEnemies.Remove(found);

    internal void enter(SceneObject found)
    {
        if (Owner.paused || found == Object || !Owner.canCheckSuspect(found))
        {
            return;
        }

        if (checkCharacterFaction(found, attack: false))
        {
            addEnemy(found);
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
    }

    internal void calmDown() => hasBeenAttacked = enemyAlertActive = false;

    internal void forgetAll()
    {
        enemies.Clear();
        notEnemies.Clear();
        fullEnemyList.Clear();
    }
}
