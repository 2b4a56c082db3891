namespace Tarnwick.Game;

/// <summary>Projectiles that do something of their own to what they hit, whichever weapon fires them.</summary>
public abstract class projectileKind : projectileSystem
{
    private AudioSource? mainAudioSource;

    internal sealed override bool hasAbility => true;

    /// <summary>Whom the object belongs to: a character, a vehicle, or itself.</summary>
    protected static SceneObject wholeOf(SceneObject part) => applyDamage.getCharacterOrVehicle(part) ?? part;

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
