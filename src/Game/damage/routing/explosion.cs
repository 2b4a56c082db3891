using static Tarnwick.Game.struckObject;

namespace Tarnwick.Game;

/// <summary>
/// Hurts or kills everything within its radius, all alike, and pushes it away or draws it in. It makes neither noise nor picture; the
/// caller does.
/// </summary>
public readonly struct explosion
{
    /// <summary>The push comes from this far below, so that things fly up.</summary>
    private const float Lift = 3f;

    public explosion()
    {
    }

    public required Vector3 centre { get; init; }

    public required float radius { get; init; }

    /// <summary>None: all layers.</summary>
    public LayerMask? layers { get; init; }

    /// <summary>The same one hurts a character of many colliders once.</summary>
    public SceneObject? projectile { get; init; }

    public SceneObject? attacker { get; init; }

    /// <summary>The attacker's own body, and vehicle, are hurt too.</summary>
    public bool hurtsAttacker { get; init; }

    /// <summary>Nothing at or below it is touched.</summary>
    public Transform? sparedTree { get; init; }

    public bool kills { get; init; }

    public required float damage { get; init; }

    public bool throwsCharacters { get; init; }

    /// <summary>Vehicles are pushed so many times as hard as things; none leaves them where they are.</summary>
    public float? forceOnVehicles { get; init; }

    /// <summary>For each kilogram of the body.</summary>
    public float force { get; init; }

    public ForceMode mode { get; init; }

    /// <summary>Things fly away from the centre.</summary>
    public bool isExplosive { get; init; } = true;

    /// <summary>Things are drawn to the centre.</summary>
    public bool isImplosive { get; init; }

    public void goOff()
    {
        livingBody.tellOfShot(Scene.Current, centre);
        vehicleHUDManager? sparedVehicle = hurtsAttacker ? null : find<vehicleHUDManager>(attacker);
        List<Collider> reached = spareLists<Collider>.rent();
        List<Rigidbody> pushedVehicles = spareLists<Rigidbody>.rent();
        Scene.Current.Physics.OverlapSphere(centre, radius, reached, layers);
        foreach (Collider collider in reached)
        {
            if (collider.IsAlive() && !isSheltered(collider)
                && sparedVehicle?.checkIfDetectSurfaceBelongToVehicle(collider) != true)
            {
                strike(collider.Object, collider.Transform.Position, pushedVehicles);
            }
        }

        spareLists<Collider>.giveBack(reached);
        spareLists<Rigidbody>.giveBack(pushedVehicles);
    }

    /// <summary>Whoever has fallen lies in the limbs that are his, and no longer below him.</summary>
    private bool isSheltered(Collider collider) =>
        (sparedTree != null && collider.Transform.IsAtOrBelow(sparedTree))
        || (!hurtsAttacker && attacker.IsAlive()
            && (collider.Object == attacker || applyDamage.getCharacterOrVehicle(collider.Object) == attacker));

    private void strike(SceneObject target, Vector3 place, List<Rigidbody> pushedVehicles)
    {
        Vector3 direction = (isImplosive ? centre - place : place - centre).Normalized();
        if (kills)
        {
            applyDamage.killCharacter(projectile, target, -direction, place, attacker, damageConstant: false);
        }
        else
        {
            applyDamage.checkHealth(
                projectile, target, damage, -direction, place, attacker, damageConstant: false, searchClosestWeakSpot: false);
        }

        // Who stands exactly in the centre is pushed nowhere.
        if (direction == Vector3.Zero || !target.IsAlive())
        {
            return;
        }

        if (!kills && throwsCharacters && bodyPush.checkIfCharacterCanBePushedOnExplosions(target))
        {
            bodyPush.pushRagdoll(target, direction);
            friendlyFire.catchFall(attacker, target);
        }

        if (find<ragdollActivator>(
            target) is { playerState: ragdollActivator.healthState.dead, currentState: ragdollActivator.ragdollState.ragdolled } fallen)
        {
            throwBody(fallen);
        }
        else if (forceOnVehicles is { } factor)
        {
            pushAll(target, place, factor, pushedVehicles);
        }
        else if (bodyPush.canApplyForce(target))
        {
            push(find<Rigidbody>(target)!, place);
        }
    }

    /// <summary>Whom it has just killed flies like everything else that lies around.</summary>
    private void throwBody(ragdollActivator fallen)
    {
        foreach (Rigidbody limb in fallen.rigidbodyBodyParts)
        {
            push(limb, limb.Transform.Position);
        }
    }

    /// <summary>A vehicle of many colliders is pushed once.</summary>
    private void pushAll(SceneObject target, Vector3 place, float factor, List<Rigidbody> pushedVehicles)
    {
        if (bodyPush.applyForce(target) is { } body && !pushedVehicles.Contains(body))
        {
            bool isVehicle = applyDamage.isVehicle(target);
            push(body, place, isVehicle ? factor : 1f);
            if (isVehicle)
            {
                pushedVehicles.Add(body);
            }
        }
    }

    private void push(Rigidbody body, Vector3 place, float factor = 1f)
    {
        float strength = force * factor * body.Mass;
        if (isExplosive)
        {
            body.AddExplosionForce(strength, centre, radius, Lift, mode);
        }

        if (isImplosive)
        {
            Vector3 scale = projectile.IsAlive() ? projectile.Transform.LocalScale : Vector3.One;
            body.AddPush((centre - place).Normalized() * scale * strength, mode);
        }
    }
}
