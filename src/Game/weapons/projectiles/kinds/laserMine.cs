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
        kept.put("armed for", (float)(Time.Now - armedSince));
    }

    void ISavedProgress.read(savedValues kept)
    {
        currentNumberOfContacts = kept.whole("contacts");
        timeToDisable = MathF.Max(timeToDisable - kept.number("armed for"), 0f);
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
        if (disableByTime)
        {
            Object.Destroy(timeToDisable);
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
