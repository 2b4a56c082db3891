namespace Tarnwick.Game;

/// <summary>Projectiles that do something of their own to what they hit, whichever weapon fires them.</summary>
public abstract class projectileKind : projectileSystem
{
    private AudioSource? mainAudioSource;

    internal sealed override bool hasAbility => true;

    /// <summary>Whom the object belongs to: a character, a vehicle, or itself.</summary>
    protected static SceneObject wholeOf(SceneObject part) => applyDamage.getCharacterOrVehicle(part) ?? part;

    /// <summary>The next wall that way: a door, a lift or a ship is one, people and loose things aren't.</summary>
    protected bool findWall(Vector3 from, Vector3 direction, float reach, LayerMask layers, out RayHit wall)
    {
        List<RayHit> ahead = spareLists<RayHit>.rent();
        Physics.LookWideAll(from, 0f, direction, ahead, reach, layers);
        wall = default;
        float least = float.PositiveInfinity;
        foreach (RayHit hit in ahead)
        {
            if (hit.Distance < least && hit.Collider.IsFirm && !hit.Transform.IsAtOrBelow(Transform)
                && applyDamage.getCharacterOrVehicle(hit.Object) == null)
            {
                (wall, least) = (hit, hit.Distance);
            }
        }

        spareLists<RayHit>.giveBack(ahead);
        return float.IsFinite(least);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        mainAudioSource = Get<AudioSource>();
        impact.abilityFunctionName = impact.abilityFunctionName.Length > 0 ? impact.abilityFunctionName : "checkObjectDetected";
    }

    /// <summary>Takes a contact, unless it doesn't count, and stops there.</summary>
    protected bool meet(Collider surface)
    {
        if (!impact.canActivateEffect(surface))
        {
            return false;
        }

        if (mainAudioSource.IsAlive())
        {
            mainAudioSource.PlayOnce(currentProjectileInfo.impactSoundEffect);
        }
        else
        {
            traces.createImpactSound();
        }

        becomeSpent();
        rememberHit(surface.Object);
        body.stop();
        return true;
    }
}
