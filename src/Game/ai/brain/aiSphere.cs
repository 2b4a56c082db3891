namespace Tarnwick.Game;

/// <summary>The sphere around a character within which it perceives others, and the cone in which it grows suspicious.</summary>
[ActsOnce]
public sealed class aiSphere : ComponentPart<findObjectivesSystem>
{
    /// <summary>A trigger below the character, on a layer that sight rays don't meet.</summary>
    public SphereCollider? fovTrigger;

    /// <summary>A trigger in which others raise suspicion; off while somebody is spotted.</summary>
    public SceneObject? viewTrigger;

    /// <summary>Whoever is spotted gets away only by coming this much farther.</summary>
    public float extraFieldOfViewRadiusOnSpot;

    private TriggerEvents? around;

    /// <summary>Who is in the cone.</summary>
    internal TriggerEvents? ahead { get; private set; }

    public float originalFOVRaduis { get; private set; }

    /// <summary>As if it had entered the sphere.</summary>
    public void checkObject(SceneObject? found)
    {
        if (found.IsAlive() && found.Get<Collider>() is { } collider)
        {
            checkTriggerInfo(collider, isEnter: true);
        }
    }

    public void checkTriggerInfo(Collider collider, bool isEnter)
    {
        SceneObject found = collider.Object;
        if (!isEnter)
        {
            Owner.known.removeEnemy(found);
            Owner.known.removeNotEnemy(found);
        }
        else if (found != Object && Owner.canCheckSuspect(found) && !Owner.paused && Owner.Enabled)
        {
            if (Owner.known.checkCharacterFaction(found, damageReceived: false))
            {
                Owner.known.enemyDetected(found);
            }
            else
            {
                Owner.known.addNotEnemey(found);
                Owner.company.meet(found, aiTarget.driverOf(found) ?? found);
            }
        }
    }

    /// <summary>Forgets everybody and looks around anew.</summary>
    public void searchEnemiesAround()
    {
        Owner.known.enemies.Clear();
        Owner.known.notEnemies.Clear();
        Owner.target.closestTarget();
        lookAround();
    }

    internal void prepare()
    {
        originalFOVRaduis = fovTrigger!.Radius;
        fovTrigger.Notices = Owner.layerToCheckTargets;
        around = fovTrigger.Object.GetOrAdd<TriggerEvents>();
        around.Entered.Add(who => checkTriggerInfo(who, isEnter: true));
        around.Left.Add(who => checkTriggerInfo(who, isEnter: false));
        if (viewTrigger.IsAlive())
        {
            viewTrigger.Get<Collider>()?.Notices = Owner.layerToCheckTargets;
            ahead = viewTrigger.GetOrAdd<TriggerEvents>();
            ahead.Entered.Add(who => Owner.suspicion.checkSuspect(who.Object));
            ahead.Left.Add(who => Owner.suspicion.cancelCheckSuspect(who.Object));
        }
    }

    /// <summary>Whoever came near while the character minded nothing is noticed now.</summary>
    internal void lookAround()
    {
        if (around.IsAlive())
        {
            foreach (Collider who in around.Inside.ToArray())
            {
                if (who.IsAlive())
                {
                    checkTriggerInfo(who, isEnter: true);
                }
            }
        }
    }

    internal void widen(float distance) => reach(MathF.Max(originalFOVRaduis, distance + extraFieldOfViewRadiusOnSpot));

    internal void reach(float radius)
    {
        fovTrigger!.Radius = radius;
        viewTrigger.OrNull()?.SetActive(false);
    }

    internal void restore()
    {
        fovTrigger!.Radius = originalFOVRaduis;
        viewTrigger.OrNull()?.SetActive(true);
    }
}
