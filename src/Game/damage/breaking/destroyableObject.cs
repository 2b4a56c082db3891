/*
 * Breaks a thing once and for good: destroyObject stops its body, turns its meshes into loose
 * pieces, switches off colliders and, if wanted, sets off an explosion. From then on OnFrame
 * counts down, fades the pieces and at last destroys the whole object. A saved game keeps the
 * state through write; tellAgain goes through destroyObject again and then lays the pieces where
 * they were. While Scene.IsReplay holds, the burst, the push on the pieces and the explosion are
 * left out.
 */
namespace Tarnwick.Game;

/// <summary>Shatters into its own meshes, which fly apart and fade. Usually its own death calls <see cref="destroyObject"/>.</summary>
public sealed class destroyableObject : Component, IUsedUp, ISavedProgress
{
    private readonly looseParts pieces = new();

    /// <summary>
    /// Governs the whole destruction, not just the blast: while false, destroyObject returns at
    /// once and nothing breaks.
    /// </summary>
    public bool explosionEnabled = true;
    public SceneObject? destroyedParticles;
    public AudioClip? destroyedSound;

    /// <summary>The thing also hurts and pushes what is around.</summary>
    public bool useExplosionForceWhenDestroyed;
    public float explosionRadius;
    public float explosionForce;
    public float explosionDamage;
    public bool killObjectsInRadius;
    public ForceMode forceMode;
    /// <summary>
    /// Only when true does layer count; otherwise the explosion gets null for its layers.
    /// </summary>
    public bool userLayerMask;
    public LayerMask layer;
    public bool applyExplosionForceToVehicles = true;
    public float explosionForceToVehiclesMultiplier = 0.2f;
    public bool pushCharactersOnExplosion = true;

    /// <summary>The meshes come loose.</summary>
    public bool storeRendererParts = true;
    public float meshesExplosionForce = 500f;
    public float meshesExplosionRadius = 50f;
    public ForceMode meshesExplosionForceMode;

    /// <summary>Switches off colliders that nothing is seen of.</summary>
    public bool disableColliders = true;
    /// <summary>
    /// When false, OnFrame returns before its countdown, so neither the pieces nor the object are
    /// taken away.
    /// </summary>
    public bool destroyObjectAfterFacePieces = true;

    /// <summary>Seconds until the pieces begin to fade.</summary>
    public float timeToFadePieces;

    public bool destroyed { get; private set; }

    /// <summary>A ruin stays.</summary>
    bool IUsedUp.isUsedUp => destroyed && storeRendererParts && destroyObjectAfterFacePieces;

    public void destroyObject()
    {
        if (!explosionEnabled || destroyed)
        {
            return;
        }

        // Set before anything else happens, so that a call which comes back here during the steps
        // below ends at the check above.
        destroyed = true;
        savedDeeds.count(this);
        Get<characterFactionManager>()?.removeCharacterDeadFromFaction();
        if (!Scene.IsReplay)
        {
            seenBursts.show(this, destroyedParticles, Transform);
        }

        Get<AudioSource>()?.PlayOnce(destroyedSound);
        if (Get<Rigidbody>() is { } body)
        {
            body.Velocity = Vector3.Zero;
            body.IsKinematic = true;
        }

        if (storeRendererParts)
        {
            loosenMeshes();
        }

        if (disableColliders)
        {
            disableUnseenColliders();
        }

        heldThing.Of(Object)?.lose();
        Get<mapObjectInformation>()?.removeMapObject();
        if (useExplosionForceWhenDestroyed && !Scene.IsReplay)
        {
            new explosion
            {
                centre = Transform.Position,
                radius = explosionRadius,
                layers = userLayerMask ? layer : null,
                projectile = Object,
                attacker = Object,
                sparedTree = Transform,
                kills = killObjectsInRadius,
                damage = explosionDamage,
                throwsCharacters = pushCharactersOnExplosion,
                forceOnVehicles = applyExplosionForceToVehicles ? explosionForceToVehiclesMultiplier : null,
                force = explosionForce,
                mode = forceMode,
            }.goOff();
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (destroyed)
        {
            kept.put("destroyed", true);
            pieces.write(kept);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        destroyObject();
        // Has to follow destroyObject, which loosens the meshes that are put in their saved places
        // here.
        pieces.lieAgain(kept);
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnFrame()
    {
        if (!destroyed || !storeRendererParts || !destroyObjectAfterFacePieces)
        {
            return;
        }

        // With 2 seconds and frames of 0.5, the fourth frame reaches 0 and starts the fading; fade
        // is then called in each frame until it returns true. Left at 0, fading starts in the
        // first frame after the destruction.
        timeToFadePieces -= Time.Delta;
        if (timeToFadePieces <= 0f && pieces.fade(Time.Delta))
        {
            Object.Destroy();
        }
    }

    private void loosenMeshes()
    {
        List<MeshRenderer> meshes = [];
        Object.GetInChildren(meshes);
        markSheets.Wipe(Object);
        // Without such a layer, -1 matches no mesh, and none is left out for it.
        int scanner = Scene.Project.FindLayer("Scanner") ?? -1;
        foreach (MeshRenderer mesh in meshes)
        {
            if (mesh.Enabled && mesh.Object.Layer != scanner)
            {
                mesh.Object.SetLayer("Ignore Rays");
                Rigidbody piece = pieces.loosen(mesh, Object);
                // In a replay the pieces get no push, since tellAgain sets them down from what was
                // saved.
                if (!Scene.IsReplay)
                {
                    piece.AddExplosionForce(
                        meshesExplosionForce, Transform.Position, meshesExplosionRadius, 3f, meshesExplosionForceMode);
                }
            }
        }
    }

    private void disableUnseenColliders()
    {
        List<Collider> colliders = [];
        Object.GetInChildren(colliders);
        foreach (Collider collider in colliders)
        {
            // Only ever switches off: a collider that was already disabled stays so, even with a
            // renderer beside it.
            collider.Enabled &= collider.Get<Renderer>() != null;
        }
    }
}
