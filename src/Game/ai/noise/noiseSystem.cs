namespace Tarnwick.Game;

/// <summary>Makes a thing heard when it hits something: the harder, the farther. Soft surfaces swallow it.</summary>
public sealed class noiseSystem : Component, ISavedProgress
{
    public bool useNoise;

    /// <summary>How far it is heard, in metres.</summary>
    public float noiseRadius;

    /// <summary>Metres a second by which the sphere grows that shows it.</summary>
    public float noiseExpandSpeed;

    /// <summary>Guards hear it; else one only sees the sphere.</summary>
    public bool useNoiseDetection;

    /// <summary>The layers of those who listen.</summary>
    public LayerMask noiseDetectionLayer;
    public bool usedOnRigidbody;

    /// <summary>A faster hit is heard farther, by one metre for each metre a second.</summary>
    public bool useRigidbodyCollisionSpeed;
    public float maxCollisionSpeedValue;
    public float collisionNoiseMultiplier = 1f;

    /// <summary>One noise for each throw: whoever throws it switches it on again.</summary>
    public bool enableOnlyUsedByPlayer;
    public bool showNoiseDetectionGizmo;

    /// <summary>Metres a second. What only rests on a table when the level begins hits nothing.</summary>
    private const float LeastHit = 0.5f;

    private SceneObject? impactObject;
    private float collisionSpeed;
    private bool usesNoiseAtFirst;

    public void setUseNoiseState(bool state) => useNoise = state;

    public void setimpactObject(SceneObject? newObject) => impactObject = newObject;

    [ActsOnce]
    public void activateNoise()
    {
        if (!useNoise || isSwallowed())
        {
            return;
        }

        float radius = noiseRadius + collisionSpeed;
        applyDamage.makeNoise(
            radius, Transform.Position, useNoiseDetection ? noiseDetectionLayer : null, noiseExpandSpeed + (2f * collisionSpeed),
            sphereHeight: 0f, showNoiseDetectionGizmo);
        collisionSpeed = 0f;
        useNoise = !enableOnlyUsedByPlayer;
    }

    /// <summary>What has made its noise is silent in a loaded game, and what flies is heard there.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        if (useNoise != usesNoiseAtFirst)
        {
            kept.put("is heard", useNoise);
        }
    }

    void ISavedProgress.read(savedValues kept) => useNoise = kept.isTrue("is heard");

    protected override void OnCreate()
    {
        usesNoiseAtFirst = useNoise;
        savedProgress.restore(this);
    }

    protected override void OnCollisionEnter(Collision collision)
    {
        if (useNoise && usedOnRigidbody && collision.RelativeVelocity.Length() > LeastHit)
        {
            impactObject = collision.Object;
            collisionSpeed = useRigidbodyCollisionSpeed
                ? MathF.Min(MathF.Abs(collision.RelativeVelocity.Length() * collisionNoiseMultiplier), maxCollisionSpeedValue)
                : 0f;
            activateNoise();
        }
    }

    /// <summary>Grass and the like take the noise.</summary>
    private bool isSwallowed() => impactObject.IsAlive() && decalManager.isSilent(impactObject, Transform.Position);
}
