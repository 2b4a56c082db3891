namespace Tarnwick.Game;

/// <summary>Knows whether somebody is after a player: texts wait until it is over, and the music tells.</summary>
public sealed class fightWatch : Component
{
    /// <summary>Seconds between looks at who is after whom.</summary>
    private const float Interval = 0.25f;

    private readonly List<findObjectivesSystem> guards = [];
    private readonly List<SceneObject> hunted = [];
    private double lookedAt = double.NegativeInfinity;

    /// <summary>The level's own. A level without one gets it now.</summary>
    public static fightWatch Of(Scene scene) => scene.Find<fightWatch>() ?? scene.Create("Fight Watch").Add<fightWatch>();

    public bool isAnybodyHunted()
    {
        look();
        return hunted.Count > 0;
    }

    public bool isHunted(SceneObject character)
    {
        look();
        return hunted.Contains(character);
    }

    private void look()
    {
        if (Time.Now <= lookedAt + Interval)
        {
            return;
        }

        lookedAt = Time.Now;
        hunted.Clear();
        guards.Clear();
        Scene.FindAll(guards);
        foreach (findObjectivesSystem guard in guards)
        {
            // The dead still know whom they were after.
            if (guard.onSpotted && guard.Get<health>() is not { dead: true } && guard.enemyToShoot.OrNull() is { } prey
                && (aiTarget.driverOf(prey) ?? prey) is { Tag: "Player" } player)
            {
                hunted.Add(player);
            }
        }
    }
}
