namespace Tarnwick.Game;

/// <summary>Rounds in the clip and in reserve.</summary>
public sealed class weaponMagazine : ComponentPart<playerWeaponSystem>
{
    private int originalClipSize;

    internal bool isEmpty => settings.weaponUsesAmmo && settings.clipSize < 1;

    private playerWeaponSystem.weaponInfo settings => Owner.weaponSettings;

    public void useAmmo() => useAmmo(1);

    /// <summary>Takes so much out of the clip, as far as it holds it. A weapon without ammunition has all it needs.</summary>
    public void useAmmo(int amount)
    {
        if (settings.weaponUsesAmmo)
        {
            settings.clipSize -= Math.Min(amount, settings.clipSize);
            tell();
        }
    }

    /// <summary>Fills the clip out of the reserve.</summary>
    public void checkRemainAmmo()
    {
        if (!settings.weaponUsesAmmo)
        {
            return;
        }

        if (settings.infiniteAmmo)
        {
            settings.clipSize = settings.ammoPerClip;
        }
        else
        {
            int kept = settings.removePreviousAmmoOnClip ? 0 : settings.clipSize;
            int taken = Math.Min(settings.remainAmmo, settings.ammoPerClip - kept);
            settings.remainAmmo -= taken;
            settings.clipSize = kept + taken;
        }

        settings.auxRemainAmmo = settings.remainAmmo;
        tell();
    }

    /// <summary>Adds to the reserve. An empty weapon in use then loads itself.</summary>
    public void getAmmo(int amount)
    {
        if (Scene.IsReplay)
        {
            return;
        }

        bool wasEmpty = settings.remainAmmo == 0 && settings.clipSize == 0;
        settings.remainAmmo += amount;
        settings.auxRemainAmmo = settings.remainAmmo;
        if (wasEmpty && (Owner.carryState.carryingWeaponInFirstPerson || Owner.carryState.aimingInThirdPerson) && settings.autoReloadWhenClipEmpty)
        {
            Owner.reload.manualReload();
        }

        Owner.panel.updateAmmoInfo();
    }

    public void getAndUpdateAmmo(int amount)
    {
        getAmmo(amount);
        Owner.companions.weaponsManager.OrNull()?.updateAmmo();
    }

    /// <summary>Counts ammunition as promised to a pickup on its way.</summary>
    public void addAuxRemainAmmo(int amount) => settings.auxRemainAmmo += amount;

    public bool canIncreaseRemainAmmo() => !settings.useAmmoLimit || settings.auxRemainAmmo < settings.ammoLimit;

    public int ammoAmountToMaximumLimit() => settings.useAmmoLimit ? settings.ammoLimit - settings.auxRemainAmmo : int.MaxValue;

    public bool hasMaximumAmmoAmount() => settings.useAmmoLimit && settings.remainAmmo >= settings.ammoLimit;

    public bool hasAmmoLimit() => settings.useAmmoLimit;

    public bool hasAnyAmmo() => settings.remainAmmo > 0 || settings.clipSize > 0 || settings.infiniteAmmo || !settings.weaponUsesAmmo;

    public bool remainAmmoInClip() => !isEmpty;

    public int getWeaponClipSize() => settings.clipSize;

    public string getCurrentAmmoText() => settings.infiniteAmmo ? $"{settings.clipSize}/Inf" : $"{settings.clipSize}/{settings.remainAmmo}";

    public void setMagazineSize(int magazineSize)
    {
        settings.ammoPerClip = magazineSize;
        Owner.companions.weaponsManager.OrNull()?.updateWeaponHUDInfo();
        Owner.panel.updateAmmoInfo();
    }

    /// <summary>What doesn't fit any more goes back to the reserve.</summary>
    public void setOriginalMagazineSize()
    {
        int excess = Math.Max(settings.clipSize - originalClipSize, 0);
        settings.clipSize -= excess;
        settings.remainAmmo += excess;
        settings.auxRemainAmmo = settings.remainAmmo;
        setMagazineSize(originalClipSize);
    }

    internal void begin()
    {
        settings.ammoPerClip = originalClipSize = settings.clipSize;
        settings.auxRemainAmmo = settings.remainAmmo;
        if (settings.startWithEmptyClip)
        {
            settings.clipSize = 0;
        }
    }

    /// <summary>The trigger of an empty weapon was pulled: with rounds in reserve it loads itself, else it clicks.</summary>
    internal void tellEmpty()
    {
        if (settings.remainAmmo == 0 && !settings.infiniteAmmo)
        {
            Owner.sounds.playWeaponSoundEffect(false);
            if (Owner.companions.weaponsManager is { } manager && manager.IsAlive() && manager.changeToNextWeaponIfAmmoEmpty && !Owner.companions.isMounted)
            {
                manager.changeToNextWeaponWithAmmo();
            }
        }
    }

    internal void reloadWhenEmpty()
    {
        if (isEmpty && !Owner.reload.reloading && settings is { autoReloadWhenClipEmpty: true, ammoPerClip: > 0 } && (settings.remainAmmo > 0 || settings.infiniteAmmo))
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
