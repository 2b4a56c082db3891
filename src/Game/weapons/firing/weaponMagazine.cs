namespace Tarnwick.Game;

/// <summary>Rounds in the clip and in reserve.</summary>
public sealed class weaponMagazine : ComponentPart<playerWeaponSystem>
{
    private int originalClipSize;

    internal bool isEmpty => rounds.isEmpty;

    private ammunitionSettings rounds => Owner.weaponSettings.ammunition;

    [ActsOnce]
    public void useAmmo() => useAmmo(1);

    /// <summary>Takes so much out of the clip, as far as it holds it. A weapon without ammunition has all it needs.</summary>
    [ActsOnce]
    public void useAmmo(int amount)
    {
        if (rounds.weaponUsesAmmo)
        {
            rounds.use(amount);
            tell();
        }
    }

    /// <summary>Fills the clip out of the reserve.</summary>
    [ActsOnce]
    public void checkRemainAmmo()
    {
        if (rounds.weaponUsesAmmo)
        {
            rounds.refill();
            tell();
        }
    }

    /// <summary>Adds to the reserve. An empty weapon in use then loads itself.</summary>
    [ActsOnce]
    public void getAmmo(int amount)
    {
        if (rounds.add(amount) && (Owner.carryState.carryingWeaponInFirstPerson || Owner.carryState.aimingInThirdPerson))
        {
            Owner.reload.manualReload();
        }

        Owner.panel.updateAmmoInfo();
    }

    [ActsOnce]
    public void getAndUpdateAmmo(int amount)
    {
        getAmmo(amount);
        Owner.companions.weaponsManager.OrNull()?.updateAmmo();
    }

    /// <summary>Counts ammunition as promised to a pickup on its way.</summary>
    [ActsOnce]
    public void addAuxRemainAmmo(int amount) => rounds.auxRemainAmmo += amount;

    public bool canIncreaseRemainAmmo() => rounds.room > 0;

    public int ammoAmountToMaximumLimit() => rounds.room;

    public bool hasMaximumAmmoAmount() => rounds.isFull;

    public bool hasAmmoLimit() => rounds.useAmmoLimit;

    public bool hasAnyAmmo() => !isEmpty || rounds.hasReserve;

    public bool remainAmmoInClip() => !isEmpty;

    public int getWeaponClipSize() => rounds.clipSize;

    public string getCurrentAmmoText() => rounds.words;

    public void setMagazineSize(int magazineSize)
    {
        rounds.ammoPerClip = magazineSize;
        Owner.companions.weaponsManager.OrNull()?.updateWeaponHUDInfo();
        Owner.panel.updateAmmoInfo();
    }

    /// <summary>What doesn't fit any more goes back to the reserve.</summary>
    public void setOriginalMagazineSize()
    {
        int excess = Math.Max(rounds.clipSize - originalClipSize, 0);
        rounds.clipSize -= excess;
        rounds.add(excess);
        setMagazineSize(originalClipSize);
    }

    internal void begin()
    {
        originalClipSize = rounds.clipSize;
        rounds.begin();
    }

    /// <summary>The trigger of an empty weapon was pulled: with rounds in reserve it loads itself, else it clicks.</summary>
    internal void tellEmpty()
    {
        if (!rounds.hasReserve)
        {
            Owner.sounds.playWeaponSoundEffect(false);
            if (Owner.companions.weaponsManager is { } manager && manager.IsAlive()
                && manager.changeToNextWeaponIfAmmoEmpty && !Owner.companions.isMounted)
            {
                manager.changeToNextWeaponWithAmmo();
            }
        }
    }

    internal void reloadWhenEmpty()
    {
        if (isEmpty && !Owner.reload.reloading && rounds is { autoReloadWhenClipEmpty: true, ammoPerClip: > 0, hasReserve: true })
        {
            Owner.reload.reloadWeapon();
        }
    }

    private void tell()
    {
        Owner.panel.updateAmmoInfo();
        Owner.companions.weaponsManager.OrNull()?.updateAmmo();
    }
}
