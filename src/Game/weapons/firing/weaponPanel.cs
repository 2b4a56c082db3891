/*
 * Shows, hides, places and fills the display on the weapon. The view and whether the weapon is one
 * of a pair decide if it is seen and where it sits. enableHUD also refreshes the rounds, and
 * updateAmmoInfo writes the texts only when a number differs from the one last shown, so it may be
 * called often.
 */
namespace Tarnwick.Game;

/// <summary>The weapon's own display with its rounds.</summary>
public sealed class weaponPanel : ComponentPart<playerWeaponSystem>
{
    /// <summary>
    /// No real count equals this, so the first update gets past the comparison and writes both
    /// texts.
    /// </summary>
    private int shownClip = int.MinValue;
    private int shownRest = int.MinValue;

    private playerWeaponSystem.weaponInfo settings => Owner.weaponSettings;

    public void enableHUD(bool state)
    {
        if (!settings.HUD.IsAlive())
        {
            return;
        }

        bool isShownInPair = Owner.carryState.carryingWeaponInThirdPerson ? settings.useHUDDualWeaponThirdPerson
            : Owner.carryState.carryingWeaponInFirstPerson && settings.useHUDDualWeaponFirstPerson;
        // A single weapon needs only useHUD. One of a pair also needs the switch for the view it
        // is carried in.
        settings.HUD.SetActive(state && settings.useHUD && (!Owner.place.usingDualWeapon || isShownInPair));
        updateAmmoInfo();
    }

    public void enableHUDTemporarily(bool state)
    {
        if (settings.useHUD)
        {
            settings.HUD.OrNull()?.SetActive(state);
        }
    }

    public void changeHUDPosition(bool thirdPerson)
    {
        if (settings.HUD.IsAlive() && settings.useHUD && settings.ammoInfoHUD.IsAlive()
            && (Owner.place.usingDualWeapon ? settings.changeHUDPositionDualWeapon : settings.changeHUDPosition)
            && findPlace(thirdPerson).OrNull() is { } place)
        {
            settings.ammoInfoHUD.Transform.Position = place.Position;
        }
    }

    public void updateAmmoInfo()
    {
        // Infinite ammo is remembered as -1, so switching it on at 30 rounds counts as a change
        // and writes "Inf".
        int rest = settings.infiniteAmmo ? -1 : settings.remainAmmo;
        // Nothing is remembered while the HUD is missing, so one that appears later is still
        // filled.
        if (!settings.HUD.IsAlive() || (shownClip == settings.clipSize && shownRest == rest))
        {
            return;
        }

        shownClip = settings.clipSize;
        shownRest = rest;
        settings.clipSizeText.OrNull()?.Value = $"{shownClip}";
        settings.remainAmmoText.OrNull()?.Value = rest < 0 ? "Inf" : $"{rest}";
    }

    /// <summary>
    /// A single weapon ignores the hand. A place that is not set leaves the display where it is.
    /// </summary>
    private Transform? findPlace(bool thirdPerson) =>
        (Owner.place.usingDualWeapon, Owner.place.usingRightHandDualWeapon, thirdPerson) switch
        {
            (false, _, true) => settings.HUDTransformInThirdPerson,
            (false, _, false) => settings.HUDTransformInFirstPerson,
            (true, true, true) => settings.HUDRightHandTransformThirdPerson,
            (true, false, true) => settings.HUDLeftHandTransformThirdPerson,
            (true, true, false) => settings.HUDRightHandTransformFirstPerson,
            (true, false, false) => settings.HUDLeftHandTransformFirstPerson,
        };
}
