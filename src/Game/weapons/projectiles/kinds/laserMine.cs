namespace Tarnwick.Game;

/// <summary>
/// Sticks to a wall and stays armed until its beam was touched often enough, or its time is up. One that nobody fired is armed where the
/// level or a saved game has it.
/// </summary>
public sealed class laserMine : projectileKind, ISavedProgress, IUsedUp
{
    /// <summary>Seconds in which the limbs of one person cross the beam.</summary>
    private const double Passing = 0.7;

    private double lastContact = double.NegativeInfinity;
    private double armedSince;

    /// <summary>Seconds, before the game was saved.</summary>
    private float wasArmedFor;

    public bool disableByTime;
    public float timeToDisable;

    /// <summary>No touch uses it up.</summary>
    public bool infiniteEnergy;
    public int numberOfContactsToDisable;

    public int currentNumberOfContacts { get; private set; }

    bool IUsedUp.isUsedUp => !infiniteEnergy && currentNumberOfContacts >= numberOfContactsToDisable;

    public void checkObjectDetected(Collider surface)
    {
        if (!meet(surface))
        {
            return;
        }

        if (currentProjectileInfo.adhereToSurface)
        {
            hold.attachProjectileToSurface();
        }

        settle();
        madeThings.keep(Object);
    }

    void ISavedProgress.write(savedValues kept)
    {
        kept.put("contacts", currentNumberOfContacts);
        kept.put("armed for", wasArmedFor + Time.Since(armedSince));
    }

    void ISavedProgress.read(savedValues kept)
    {
        currentNumberOfContacts = kept.whole("contacts");
        wasArmedFor = kept.number("armed for");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        savedProgress.restore(this);
    }

    protected override void OnStart()
    {
        if (launch.isFired)
        {
            base.OnStart();
            return;
        }

        launch.stay();
        settle();
    }

    /// <summary>The mine's beam was touched: bind the beam's event to this.</summary>
    public void increaseNumberOfContacts()
    {
        bool isNew = Time.Now > lastContact + Passing;
        lastContact = Time.Now;
        if (isNew && !infiniteEnergy && projectileUsed && ++currentNumberOfContacts == numberOfContactsToDisable)
        {
            goDark();
        }
    }

    private void settle()
    {
        pause();
        armedSince = Time.Now;
        endAtWall();
        if (disableByTime)
        {
            Object.Destroy(MathF.Max(timeToDisable - wasArmedFor, 0f));
        }
    }

    /// <summary>The beam, which begins at the mine.</summary>
    private void endAtWall()
    {
        if (launch.secondaryBulletMesh.OrNull()?.Transform is { } beam && beam.LocalPosition.Y * 2f is > 0f and var length
            && findWall(Transform.Position, Transform.Up, length, LayerMask.Everything, out RayHit wall))
        {
            float part = wall.Distance / length;
            beam.LocalPosition *= part;
            beam.LocalScale *= new Vector3(1f, part, 1f);
        }
    }

    /// <summary>Only its last sound is left of it.</summary>
    private void goDark()
    {
        foreach (Transform part in Transform.ChildList)
        {
            part.Object.SetActive(false);
        }

        Object.Destroy(currentProjectileInfo.impactSoundEffect?.Length ?? 0f);
    }
}
