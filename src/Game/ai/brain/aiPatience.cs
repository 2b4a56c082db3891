namespace Tarnwick.Game;

/// <summary>
/// Nobody stands before a gap for ever: whom he can neither reach nor hit he leaves alone after a while, until a way leads there again.
/// From whoever shoots at him across it he runs.
/// </summary>
public sealed class aiPatience : ComponentPart<findObjectivesSystem>
{
    /// <summary>Seconds that he stands as near as he gets.</summary>
    private const float Longest = 6f;

    /// <summary>Seconds that he stays away from where he was shot at.</summary>
    private const float InCover = 8f;

    /// <summary>Metres, and seconds between looks for a way.</summary>
    private const float Step = 0.3f;
    private const float LookInterval = 1f;

    private readonly List<SceneObject> leftAlone = [];
    private readonly NavigationPath way = new();
    private Vector3 place;
    private double standsSince;
    private double nextLook;
    private double coveredUntil = double.NegativeInfinity;

    internal bool isInCover => Time.Now < coveredUntil;

    private bool isStuck => Owner.alarm.onSpotted && Owner.navigation is { agent: { } agent, way.usingSamplePosition: var isNear }
        && (isNear || agent.Path.Status != PathStatus.Complete);

    internal void write(savedValues kept)
    {
        kept.put("left alone", leftAlone);
        if (isInCover)
        {
            kept.put("in cover for", Time.Until(coveredUntil));
        }
    }

    /// <summary>In the moment in which the game was saved.</summary>
    internal void goOn(savedValues kept)
    {
        leftAlone.AddRange(kept.things("left alone", Scene));
        coveredUntil = kept.has("in cover for") ? Time.Now + kept.number("in cover for") : coveredUntil;
    }

    internal bool leavesAlone(SceneObject enemy) => !isInCover && isListed(enemy);

    /// <summary>Each frame, once it is known whom he is after.</summary>
    internal void watch()
    {
        if (leftAlone.Count > 0 && Time.Now > nextLook)
        {
            nextLook = Time.Now + LookInterval;
            leftAlone.RemoveAll(enemy => !enemy.IsAlive() || isInReach(enemy));
        }

        if (!isStuck || isInCover || Vector3.Distance(place, Transform.Position) > Step)
        {
            (place, standsSince) = (Transform.Position, Time.Now);
        }
        else if (Time.Now > Math.Max(standsSince, Owner.attack.lastAttack) + Longest && Owner.target.met is { } enemy)
        {
            standsSince = Time.Now;
            if (!isInReach(enemy))
            {
                leave(enemy);
            }
        }
    }

    internal void feelHit(SceneObject attacker)
    {
        // Whoever has just come down to him is fought.
        if ((isListed(attacker) || (isStuck && Time.Now > Owner.attack.lastAttack + Longest && attacker == Owner.target.met))
            && !isInReach(attacker))
        {
            leave(attacker);
            coveredUntil = Time.Now + InCover;
        }
    }

    private void leave(SceneObject enemy)
    {
        if (!leftAlone.Contains(enemy))
        {
            leftAlone.Add(enemy);
        }
    }

    /// <summary>Whoever sits in a vehicle is as far away as that.</summary>
    private bool isListed(SceneObject enemy)
    {
        foreach (SceneObject one in leftAlone)
        {
            if (one == enemy || (one.IsAlive() && aiTarget.reachedThrough(one) == aiTarget.reachedThrough(enemy)))
            {
                return true;
            }
        }

        return false;
    }

    private bool isInReach(SceneObject enemy) =>
        Vector3.Distance(enemy.Transform.Position, Transform.Position) < Owner.attack.minDistanceToMelee
        || (Owner.navigation.agent?.FindPath(enemy.Transform.Position, way) == true && way.Status == PathStatus.Complete);
}
