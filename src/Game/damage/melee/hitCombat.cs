namespace Tarnwick.Game;

/// <summary>On the trigger of a hand or foot: hurts and pushes what it touches while it is armed.</summary>
[IgnoresTriggers]
public sealed class hitCombat : Component
{
    private bool currentlyEnabled;
    private SceneObject? currentPlayer;

    public float hitDamage = 5f;
    public float addForceMultiplier;
    public ForceMode forceMode = ForceMode.Impulse;
    public bool applyImpactForceToVehicles = true;
    public float impactForceToVehiclesMultiplier = 0.2f;
    public LayerMask layerMask;

    /// <summary>One of them sounds at each blow that lands; it needs an `AudioSource` beside it.</summary>
    public List<AudioClip> sounds = [];

    /// <summary>A template with a <see cref="ParticleSystem"/>, whose burst shows where a blow lands.</summary>
    public SceneObject? particles;

    public void getOwner(SceneObject owner)
    {
        currentPlayer = owner;
        if (owner.Get<Collider>() is { } body && Get<Collider>() is { } own)
        {
            own.Ignore(body);
        }
    }

    public void setCurrentState(bool state) => currentlyEnabled = state;

    protected override void OnTriggerEnter(Collider other)
    {
        SceneObject target = other.Object;
        if (!currentlyEnabled || other.IsTrigger || !layerMask.Contains(target.Layer) || !currentPlayer.IsAlive()
            || target.Transform.IsAtOrBelow(currentPlayer.Transform))
        {
            return;
        }

        // The blow comes from its owner, however the fist is turned.
        applyDamage.checkCanBeDamage(
            Object, target, hitDamage, -currentPlayer.Transform.Forward, Transform.Position, currentPlayer, damageConstant: false, searchClosestWeakSpot: true);
        if (sounds.Count > 0)
        {
            Get<AudioSource>()?.PlayOnce(Scene.Random.Pick(sounds));
        }

        if (particles.IsAlive())
        {
            particleEmitters.Emit(particles, decalManager.decalParent(), Transform.Position, -currentPlayer.Transform.Forward, Object);
        }

        push(target, currentPlayer.Transform);
        target.Get<explosiveBarrel>()?.setExplosiveBarrelOwner(currentPlayer);
    }

    private void push(SceneObject target, Transform owner)
    {
        Rigidbody? body = applyImpactForceToVehicles ? applyDamage.applyForce(target)
            : applyDamage.canApplyForce(target) ? target.Get<Rigidbody>() : null;
        float factor = applyImpactForceToVehicles && applyDamage.isVehicle(target) ? impactForceToVehiclesMultiplier : 1f;
        body?.AddForce((owner.Up + (owner.Forward * addForceMultiplier)) * (factor * body.Mass), forceMode);
    }
}
