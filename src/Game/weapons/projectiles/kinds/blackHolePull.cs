/*
 * Collects the things around a black hole once, draws them in, hurts them at intervals and finally
 * flings them away. The first swallow gathers, and each call pulls what was gathered. throwOut
 * deals the last damage and then calls release, which the hole also calls directly when it ends
 * early or is destroyed. Gathered things and held bodies are kept in separate lists, and release
 * undoes the holds and empties both.
 */
namespace Tarnwick.Game;

/// <summary>What a black hole gathers, holds, hurts and throws out.</summary>
public sealed class blackHolePull : ComponentPart<blackHoleProjectile>
{
    private const float Lift = 3f;

    /// <summary>The last hurt is so many times a usual one.</summary>
    private const float FarewellDamage = 10f;

    /// <summary>
    /// Filled once by gather and emptied by release. Entries may be destroyed in between, so every
    /// loop tests IsAlive first.
    /// </summary>
    private readonly List<SceneObject> elementsToAbsorve = [];

    /// <summary>They hang still near its middle.</summary>
    private readonly List<Rigidbody> borne = [];
    /// <summary>
    /// Stays true after release, so nothing that comes near later is gathered.
    /// </summary>
    private bool hasGathered;
    /// <summary>
    /// Negative infinity lets the first swallow hurt at once.
    /// </summary>
    private double lastTimeDamage = double.NegativeInfinity;

    public float getObjectsRadius = 40f;
    public float blackHoleAttractionForce = 150f;

    /// <summary>What it swallows; without any, nothing.</summary>
    [NameOf<TagName>] public List<string> tagToLocate = [];

    /// <summary>So near, things hang still.</summary>
    public float minDistanceToStopAttraction = 4f;

    /// <summary>Seconds between two hurts.</summary>
    public float damageRate = 0.5f;

    internal void swallow()
    {
        if (!hasGathered)
        {
            gather();
        }

        // One clock serves all elements, so they are hurt together. With a rate of 0.5 and a hurt
        // at 10 s, the next comes in the first call after 10.5 s.
        bool hurts = Time.Now > lastTimeDamage + damageRate;
        lastTimeDamage = hurts ? Time.Now : lastTimeDamage;
        foreach (SceneObject element in elementsToAbsorve)
        {
            if (element.IsAlive())
            {
                draw(element);
                if (hurts)
                {
                    hurt(element, Owner.currentProjectileInfo.projectileDamage, damageConstant: true);
                }
            }
        }
    }

    /// <summary>
    /// Damage has to come before release, which clears the list. A projectileDamage of 5 makes a
    /// last hurt of 50.
    /// </summary>
    internal void throwOut()
    {
        foreach (SceneObject element in elementsToAbsorve)
        {
            if (element.IsAlive())
            {
                hurt(element, Owner.currentProjectileInfo.projectileDamage * FarewellDamage, damageConstant: false);
            }
        }

        release();
    }

    /// <summary>Lets everything fly and think again.</summary>
    internal void release()
    {
        // A second call finds both lists empty and does nothing, so throwOut followed by the
        // hole's destruction kicks nobody twice.
        projectileInfo shot = Owner.currentProjectileInfo;
        foreach (SceneObject element in elementsToAbsorve)
        {
            if (!element.IsAlive())
            {
                continue;
            }

            if (bodyOf(element) is { } body)
            {
                // Multiplying by mass gives heavy and light bodies the same change of speed from
                // the impulse.
                body.AddExplosionForce(shot.explosionForce * body.Mass, Transform.Position, shot.explosionRadius, Lift, ForceMode.Impulse);
            }

            element.Send("dropCharacter", true);
            element.Send("pauseAI", false);
            element.Get<ragdollActivator>()?.setCheckGetUpPausedState(false);
        }

        elementsToAbsorve.Clear();
        foreach (Rigidbody body in borne)
        {
            body.OrNull()?.Bear(Owner, false);
        }

        borne.Clear();
    }

    /// <summary>A fallen character is where its hips are.</summary>
    private static Rigidbody? bodyOf(SceneObject element) =>
        element.Get<ragdollActivator>() is { currentState: ragdollActivator.ragdollState.ragdolled } fallen
            ? fallen.hipsRigidbody.OrNull() : element.Get<Rigidbody>();

    private void gather()
    {
        hasGathered = true;
        madeThings.keep(Object);
        List<Collider> near = spareLists<Collider>.rent();
        Physics.OverlapSphere(Transform.Position, getObjectsRadius, near, Owner.currentProjectileInfo.targetToDamageLayer);
        foreach (Collider collider in near)
        {
            if (!collider.IsAlive() || collider.Object == Owner.currentProjectileInfo.owner)
            {
                continue;
            }

            // Colliders of one character or vehicle lead to the same object here, and the Contains
            // test below then adds it only once.
            SceneObject found = applyDamage.getCharacterOrVehicle(collider.Object) ?? collider.Object;
            if (friendlyFire.isBetween(Owner.currentProjectileInfo.owner, found))
            {
                continue;
            }

            if (tagToLocate.Contains(found.Tag) && !elementsToAbsorve.Contains(found)
                && (applyDamage.isCharacter(found) || applyDamage.canApplyForce(found)))
            {
                elementsToAbsorve.Add(found);
                // A kinematic body would not answer to the forces in draw.
                found.Get<Rigidbody>()?.IsKinematic = false;
                found.Send("pauseAI", true);
                found.Get<ragdollActivator>()?.setCheckGetUpPausedState(true);
            }

            // Independent of the tag test above: a character whose tag isn't listed can still be
            // pushed toward the hole.
            if (applyDamage.checkIfCharacterCanBePushedOnExplosions(found))
            {
                applyDamage.pushRagdoll(found, (Transform.Position - found.Transform.Position).Normalized());
            }
        }

        spareLists<Collider>.giveBack(near);
    }

    private void draw(SceneObject element)
    {
        // No body, or a fallen character without living hips, means no pull; swallow still hurts
        // the element.
        if (bodyOf(element) is not { } body)
        {
            return;
        }

        Vector3 way = Transform.Position - body.Transform.Position;
        if (way.Length() >= minDistanceToStopAttraction)
        {
            // This runs per frame, while physics moves in steps, so each frame adds its share: at
            // 0.01 s per frame and 0.02 s per step the factor is 0.5, and two frames make one full
            // push.
            body.AddForce(way.Normalized() * blackHoleAttractionForce * body.Mass * (Time.Delta / Time.StepLength),
                Owner.currentProjectileInfo.forceMode);
        }
        else
        {
            body.Velocity = Vector3.Zero;
            // Bear is called once per body and taken back in release. A character that falls while
            // held changes from its own body to its hips, so bodies are listed, not elements.
            if (!borne.Contains(body))
            {
                body.Bear(Owner, true);
                borne.Add(body);
            }
        }
    }

    private void hurt(SceneObject element, float damage, bool damageConstant) => applyDamage.checkHealth(
        Object, element, damage, -Transform.Forward, element.Transform.Position, Owner.currentProjectileInfo.owner, damageConstant,
        searchClosestWeakSpot: false);
}
