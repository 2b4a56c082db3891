namespace Tarnwick.Game;

/// <summary>Explodes when it is destroyed or strikes something hard. Whoever threw it isn't hurt.</summary>
public sealed class explosiveBarrel : breakableBody
{
    /// <summary>Metres a second; what is slower lies still.</summary>
    private const float Stir = 0.2f;
    private const float SecondsToForget = 1f;

    /// <summary>Metres below the middle from where the pieces are pushed. What is pushed down goes through thin ground.</summary>
    private const float Lift = 0.6f;

    /// <summary>Of the pieces, radians a second.</summary>
    private const float FastestSpin = 7f;

    private bool isHandled;
    private double lastMoved;

    public float explosionDamage;
    public float damageRadius;
    public float explosionForce = 300f;
    public ForceMode explosionForceMode;
    public bool killObjectsInRadius;

    /// <summary>Characters may fall.</summary>
    public bool pushCharacters = true;

    /// <summary>Only what is on <see cref="layer"/> is reached.</summary>
    public bool userLayerMask;
    public LayerMask layer;
    public bool applyExplosionForceToVehicles = true;
    public float explosionForceToVehiclesMultiplier = 0.2f;

    /// <summary>Metres a second.</summary>
    public float minVelocityToExplode;

    /// <summary>Seconds, for <see cref="waitToExplode"/>.</summary>
    public float explosionDelay;
    public SceneObject? explosionParticles;
    public AudioClip? explosionSound;
    public bool breakInPieces;

    /// <summary>The pieces. With a sound source on its topmost object, they sound.</summary>
    public SceneObject? brokenBarrel;
    public float explosionForceToBarrelPieces = 5f;
    public float explosionRadiusToBarrelPieces = 30f;
    public ForceMode forceModeToBarrelPieces = ForceMode.Impulse;

    /// <summary>A hard bump sets it off.</summary>
    public bool canExplode = true;

    /// <summary>The character or vehicle to which the explosion is credited.</summary>
    public SceneObject? barrelOwner;

    public bool exploded => IsBroken;

    protected override float BreakingSpeed => minVelocityToExplode;

    protected override bool MayBreak => canExplode;

    public void explodeBarrel() => Break(Vector3.Zero);

    public void waitToExplode()
    {
        if (explosionDelay > 0f)
        {
            due.after(this, explosionDelay, nameof(explodeBarrel));
        }
        else
        {
            explodeBarrel();
        }
    }

    public void canExplodeState(bool state) => canExplode = state;

    /// <summary>Whoever took, struck or threw it answers for it until it lies still.</summary>
    public void setExplosiveBarrelOwner(SceneObject newBarrelOwner)
    {
        barrelOwner = newBarrelOwner;
        (isHandled, lastMoved) = (true, Time.Now);
    }

    public void setExplosionValues(float force, float radius)
    {
        explosionForce = force;
        damageRadius = radius;
    }

    protected override void OnBroken(Vector3 velocity)
    {
        barrelOwner = barrelOwner.OrNull() ?? Object;
        new explosion
        {
            centre = Transform.Position,
            radius = damageRadius,
            layers = userLayerMask ? layer : null,
            projectile = Object,
            attacker = barrelOwner,
            sparedTree = barrelOwner.Transform,
            kills = killObjectsInRadius,
            damage = explosionDamage,
            throwsCharacters = pushCharacters,
            forceOnVehicles = applyExplosionForceToVehicles ? explosionForceToVehiclesMultiplier : null,
            force = explosionForce,
            mode = explosionForceMode,
        }.goOff();
        seenBursts.show(this, explosionParticles, Transform);
        if (breakInPieces)
        {
            Scatter(brokenBarrel, explosionSound, flyApart);
        }
    }

    protected override void OnStep()
    {
        if (!isHandled)
        {
            return;
        }

        if (heldThing.Of(Object) != null || mainRigidbody.OrNull()?.OwnVelocity.LengthSquared() > Stir * Stir)
        {
            lastMoved = Time.Now;
        }
        else if (Time.Now > lastMoved + SecondsToForget)
        {
            barrelOwner = null;
            isHandled = false;
        }
    }

    /// <summary>Away from the others, and tumbling: what rises as one comes down as a barrel.</summary>
    private void flyApart(Rigidbody piece, Vector3 middle)
    {
        piece.AddExplosionForce(
            explosionForceToBarrelPieces, middle, explosionRadiusToBarrelPieces, Lift, forceModeToBarrelPieces);
        piece.AngularVelocity = Scene.Random.InSphere(FastestSpin);
    }
}
