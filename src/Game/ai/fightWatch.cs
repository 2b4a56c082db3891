namespace Tarnwick.Game;

/// <summary>Knows whether somebody is after a player: texts wait until it is over, and the music tells.</summary>
public sealed class fightWatch : Component
{
    /// <summary>Seconds between looks at who is after whom.</summary>
    private const float Interval = 0.25f;

    /// <summary>Metres.</summary>
    private const float NearFoe = 5f;

    private readonly List<findObjectivesSystem> guards = [];
    private readonly List<manageAITarget> turrets = [];
    private readonly List<nearestDriver> hunters = [];
    private readonly List<SceneObject> hunted = [];
    private readonly List<(SceneObject player, Transform guard)> watched = [];
    private double lookedAt = double.NegativeInfinity;
    private bool isFiredAt;

    /// <summary>The level's own. A level without one gets it now.</summary>
    public static fightWatch Of(Scene scene) => scene.Find<fightWatch>() ?? scene.Create("Fight Watch").Add<fightWatch>();

    /// <summary>Who wonders about a player, or is after him.</summary>
    internal List<(SceneObject player, Transform guard)> watchers
    {
        get
        {
            look();
            return watched;
        }
    }

    /// <summary>By guards, turrets or flying mines.</summary>
    public bool isAnybodyInDanger()
    {
        look();
        return hunted.Count > 0 || isFiredAt;
    }

    public bool isHunted(SceneObject character)
    {
        look();
        return hunted.Contains(character);
    }

    /// <summary>Then he has other worries than what lies about.</summary>
    internal bool isFighting(SceneObject character) => isHunted(character) || isFoeNear(character, NearFoe);

    /// <summary>Nobody has anything to tell him then. Who hunts him from afar, or doesn't know of him, keeps him from no talk.</summary>
    internal bool isAttacked(SceneObject character) => isHunted(character) && isFoeNear(character, NearFoe);

    /// <summary>Somebody who would attack him if he saw him.</summary>
    internal bool isFoeNear(SceneObject character, float metres)
    {
        guards.Clear();
        Scene.FindAll(guards);
        foreach (findObjectivesSystem guard in guards)
        {
            if (isFoe(guard, guard.factionManager, character, metres))
            {
                return true;
            }
        }

        turrets.Clear();
        Scene.FindAll(turrets);
        foreach (manageAITarget turret in turrets)
        {
            if (isFoe(turret, turret.factionManager, character, metres))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>This guard or turret has seen that player, and is after him.</summary>
    internal static bool isAfter(SceneObject foe, SceneObject player) =>
        (preyOf(foe.Get<findObjectivesSystem>()) ?? preyOf(foe.Get<manageAITarget>())) == player;

    /// <summary>He comes back from the dead.</summary>
    internal void endFightOf(SceneObject player)
    {
        player.Get<playerController>()?.comeback.beginInPeace();
        guards.Clear();
        Scene.FindAll(guards);
        foreach (findObjectivesSystem guard in guards)
        {
            guard.comeback.leaveFight(player);
        }
    }

    private void look()
    {
        if (Time.Now <= lookedAt + Interval)
        {
            return;
        }

        lookedAt = Time.Now;
        hunted.Clear();
        watched.Clear();
        guards.Clear();
        Scene.FindAll(guards);
        foreach (findObjectivesSystem guard in guards)
        {
            if (preyOf(guard) is { } player)
            {
                hunted.Add(player);
                watched.Add((player, guard.Transform));
            }
            else if (findPlayer(guard.suspicion.posibleThreat) is { } suspect)
            {
                watched.Add((suspect, guard.Transform));
            }
        }

        isFiredAt = isTurretAfterPlayer() || isHunterNear();
    }

    internal static SceneObject? findPlayer(SceneObject? prey) =>
        prey.IsAlive() && (aiTarget.driverOf(prey) ?? prey) is { Tag: "Player" } player ? player : null;

    private static bool isFoe(Component who, characterFactionManager? side, SceneObject character, float metres) =>
        who.Enabled && Vector3.Distance(who.Transform.Position, character.Transform.Position) < metres
        && side is { isAlert: true } && character.Get<characterFactionManager>() is { } other && side.isCharacterEnemy(other.factionName);

    private static SceneObject? preyOf(findObjectivesSystem? guard) =>
        guard is { onSpotted: true, faction.isAlert: true } ? findPlayer(guard.enemyToShoot) : null;

    private static SceneObject? preyOf(manageAITarget? turret) =>
        turret is { onSpotted: true, faction.isAlert: true } ? findPlayer(turret.enemyToShoot) : null;

    private bool isTurretAfterPlayer()
    {
        turrets.Clear();
        Scene.FindAll(turrets);
        foreach (manageAITarget turret in turrets)
        {
            if (preyOf(turret) != null)
            {
                return true;
            }
        }

        return false;
    }

    private bool isHunterNear()
    {
        hunters.Clear();
        Scene.FindAll(hunters);
        foreach (nearestDriver hunter in hunters)
        {
            if (hunter.isHunting)
            {
                return true;
            }
        }

        return false;
    }
}
