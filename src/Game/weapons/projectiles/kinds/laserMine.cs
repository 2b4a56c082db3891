namespace Tarnwick.Game;

/// <summary>Sticks to a wall and stays armed until its beam was touched often enough, or its time is up.</summary>
public sealed class laserMine : projectileKind
{
    public bool disableByTime;
    public float timeToDisable;

    /// <summary>No touch uses it up.</summary>
    public bool infiniteEnergy;
    public int numberOfContactsToDisable;

    public int currentNumberOfContacts { get; private set; }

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

        projectilePaused = true;
        if (disableByTime)
        {
            Object.Destroy(timeToDisable);
        }
    }

    /// <summary>Its beam was touched: bind the beam's event to this.</summary>
    public void increaseNumberOfContacts()
    {
        if (!infiniteEnergy && projectileUsed && ++currentNumberOfContacts == numberOfContactsToDisable)
        {
            goDark();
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
