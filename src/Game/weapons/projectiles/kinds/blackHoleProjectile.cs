namespace Tarnwick.Game;

/// <summary>
/// Flies for a moment, then stands in the air and swallows what is around it, until it throws everything out again. There is one.
/// </summary>
public sealed partial class blackHoleProjectile : projectileKind, ISavedProgress
{
    private const float Life = 10f;

    /// <summary>The trigger grows so many times, so that the hole stops in the air above what it would fall on.</summary>
    private const float Berth = 5f;

    [Part] internal readonly blackHolePull pull = new();

    /// <summary>Seconds of flight.</summary>
    public float stopBulletTimer = 1f;

    /// <summary>Of the life that is left: above this it pulls, below <see cref="timeToCloseBlackHole"/> it lets go.</summary>
    public float timeToOpenBlackHoleAfterShoot = 0.5f;
    public float timeToCloseBlackHole = 0.5f;
    public SceneObject? openingBlackHoleParticles;
    public SceneObject? closingBlackHoleParticles;

    /// <summary>Of the life that is left: from then on the closing particles show.</summary>
    public float timeToActivateParticles = 4f;

    /// <summary>From then on the opening particles don't.</summary>
    public float timeToActivateOpenParticles = 3.5f;
    public float timeToDestroyParticles = 6f;

    private SceneObject? opening;
    private SceneObject? closing;
    private bool isOver;

    /// <summary>Seconds that are left of it.</summary>
    public float blackHoleTimer { get; private set; } = Life;

    public bool stopBullet { get; private set; }

    /// <summary>Sent by its own launch.</summary>
    public void activateProjectileAbility()
    {
        if (isOver)
        {
            // Another one of the same shot was quicker: each would end the other.
            return;
        }

        List<blackHoleProjectile> others = [];
        Scene.FindAll(others);
        foreach (blackHoleProjectile other in others)
        {
            if (other != this)
            {
                other.dropBlackHoleObjects();
                other.Object.Destroy();
            }
        }

        stopBullet = true;
        body.feelGravity(true);
        if (launch.mainCollider is SphereCollider ball && ball.IsAlive())
        {
            ball.Radius *= Berth;
        }

        if (launch.mainTrailRenderer.IsAlive())
        {
            (launch.mainTrailRenderer.StartWidth, launch.mainTrailRenderer.EndWidth, launch.mainTrailRenderer.Lifetime) = (4f, 3f, 2f);
        }
    }

    /// <summary>The hole stops where something solid is in the way; loose things it passes.</summary>
    public void checkObjectDetected(Collider surface)
    {
        Vector3 velocity = body.velocity;
        if (meet(surface) && surface.Object.Get<Rigidbody>() != null)
        {
            flyOn(velocity);
        }
    }

    public void stopBlackHole() => stopBullet = true;

    /// <summary>Ends it early: what it holds is free.</summary>
    public void dropBlackHoleObjects()
    {
        isOver = true;
        pull.release();
        opening.OrNull()?.SetActive(false);
    }

    void ISavedProgress.write(savedValues kept) => kept.put("seconds", blackHoleTimer);

    void ISavedProgress.read(savedValues kept) => blackHoleTimer = kept.number("seconds");

    protected override void OnCreate()
    {
        base.OnCreate();
        launch.abilityFunctionNameAtStart = nameof(activateProjectileAbility);
        savedProgress.restore(this);
    }

    protected override void OnFrame()
    {
        launch.startBullet();
        path.fly();
        if (stopBullet && (stopBulletTimer -= Time.Delta) < 0f)
        {
            stopBullet = false;
            body.stop();
            body.feelGravity(false);
        }

        if (body.isHeld && !isOver)
        {
            act();
        }

        blackHoleTimer -= Time.Delta;
        if (blackHoleTimer < 0f)
        {
            Object.Destroy();
        }
    }

    /// <summary>However it ends, nobody stays frozen.</summary>
    protected override void OnDestroy() => pull.release();

    private void act()
    {
        if (blackHoleTimer > timeToOpenBlackHoleAfterShoot)
        {
            opening ??= creatParticles(openingBlackHoleParticles);
            pull.swallow();
        }

        if (blackHoleTimer < timeToActivateParticles)
        {
            closing ??= creatParticles(closingBlackHoleParticles);
        }

        if (blackHoleTimer < timeToActivateOpenParticles)
        {
            opening.OrNull()?.SetActive(false);
        }

        if (blackHoleTimer < timeToCloseBlackHole)
        {
            pull.throwOut();
            isOver = true;
        }
    }

    private SceneObject? creatParticles(SceneObject? template)
    {
        if (!template.IsAlive())
        {
            return null;
        }

        SceneObject made = Scene.Copy(template, Transform.Position, Transform.Rotation);
        made.Destroy(timeToDestroyParticles);
        return made;
    }
}
