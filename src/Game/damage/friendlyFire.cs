namespace Tarnwick.Game;

/// <summary>
/// What those who play together do to each other. It is felt, but takes less than a foe would, and never the last of a life.
/// </summary>
internal static class friendlyFire
{
    /// <summary>Of what it would take from anybody else.</summary>
    private const float Share = 0.3f;

    /// <summary>Hit points that a friend leaves.</summary>
    private const float Rest = 1f;

    /// <summary>What one thing sets off, another may do: a barrel beside a barrel.</summary>
    private const int LongestChain = 4;

    /// <summary>Whether one player does this to another: with his hands, with what he drives, or by what he made burst.</summary>
    /// <param name="attacker">Who or what does it.</param>
    /// <param name="victim">A player's character, or what he sits in or steers from afar.</param>
    internal static bool isBetween(SceneObject? attacker, SceneObject victim) =>
        findStriker(attacker, victim) is { } striker && isAnother(striker, victim);

    /// <summary>What is left of a hit. What players defend, such as a barricade, they spare like a friend.</summary>
    /// <param name="amount">What it would take from anybody else.</param>
    /// <param name="life">The hit points of the victim now.</param>
    internal static float soften(float amount, float life, SceneObject? attacker, SceneObject victim) =>
        findStriker(attacker, victim) is { } striker && (isAnother(striker, victim) || isDefendedBy(striker, victim))
            ? MathF.Min(amount * Share, MathF.Max(life - Rest, 0f)) : amount;

    /// <summary>
    /// Whether a shot or a beam has met a friend while it was meant for somebody else, whatever fired it: a hand, a turret, a vehicle or a
    /// power. Players aim for themselves, and nobody is spared with whom the shooter has fallen out.
    /// </summary>
    /// <param name="source">Who fires, or what he drives.</param>
    /// <param name="touched">Somebody, a limb of his, or what he drives.</param>
    internal static bool isStray(SceneObject? source, SceneObject touched)
    {
        SceneObject? shooter = source.IsAlive() ? aiTarget.driverOf(source) ?? source : null;
        SceneObject victim = applyDamage.getCharacterOrVehicle(touched) ?? touched, target = aiTarget.driverOf(victim) ?? victim;
        List<SceneObject>? enemies = shooter?.Get<findObjectivesSystem>()?.fullEnemyList
            ?? (shooter?.Get<manageAITarget>() is { paused: false } turret ? turret.fullEnemyList : null);
        return enemies?.Contains(victim) == false && !enemies.Contains(target)
            && shooter!.Get<characterFactionManager>() is { } own && target.Get<characterFactionManager>() is { } side
            && own.isCharacterFriendly(side.factionName) && !side.isAttackerEnemy(own.factionName);
    }

    /// <summary>Whom a friend throws into the air or to the ground, the fall doesn't hurt.</summary>
    internal static void catchFall(SceneObject? attacker, SceneObject? victim)
    {
        if (victim?.Get<playerController>() is { } thrown && isBetween(attacker, victim)
            && (thrown.pushes.isThrown || victim.Get<ragdollActivator>() is { playerState: ragdollActivator.healthState.fallen }))
        {
            thrown.pushes.save();
        }
    }

    /// <summary>The player who does it. Nobody strikes himself.</summary>
    private static playerController? findStriker(SceneObject? attacker, SceneObject victim)
    {
        SceneObject? cause = attacker.OrNull();
        for (int i = 0; cause != null && cause != victim && i < LongestChain; i++)
        {
            foreach (playerController striker in localPlayers.In(victim.Scene))
            {
                if (isHe(striker, cause))
                {
                    return striker;
                }
            }

            cause = findBreaker(cause);
        }

        return null;
    }

    /// <summary>A thing on his side. Guards and friends who come along are somebody, and take what they always took.</summary>
    private static bool isDefendedBy(playerController striker, SceneObject victim) =>
        victim.Get<characterFactionManager>() is { } side && victim.Get<playerController>() == null
        && striker.Get<characterFactionManager>()?.isCharacterFriendly(side.factionName) == true;

    private static bool isAnother(playerController striker, SceneObject victim)
    {
        foreach (playerController player in localPlayers.In(victim.Scene))
        {
            if (player != striker && isHe(player, victim))
            {
                return true;
            }
        }

        return false;
    }

    private static bool isHe(playerController player, SceneObject body) =>
        player.Object == body || player.getCurrentVehicle() == body || player.occupation.presence.Object == body;

    /// <summary>Who made a thing burst. The living answer for themselves.</summary>
    private static SceneObject? findBreaker(SceneObject thing) =>
        thing.Get<vehicleHUDManager>() is { } vehicle ? vehicle.hull.breaker.OrNull()
        : thing.Get<ragdollActivator>() == null ? thing.Get<health>()?.death.killer.OrNull() : null;
}
