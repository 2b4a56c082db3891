/*
 * Keeps which weapon is the right half and which the left, and whether the two are in use as a
 * pair. The halves and the flag live apart: choose sets the halves and links them, begin raises
 * the flag and marks both as current, and part lowers the flag but leaves the halves set. So has
 * and the names still answer for the last pair after it has left the hands, and whoever means the
 * hands must ask usingDualWeapon as well.
 */
namespace Tarnwick.Game;

/// <summary>Two weapons, one in each hand.</summary>
public sealed class weaponsPair : ComponentPart<playerWeaponsManager>
{
    /// <summary>The character holds a pair, from the draw of its first half until both are put away.</summary>
    public bool usingDualWeapon { get; private set; }

    public IKWeaponSystem? currentRightIKWeapon { get; private set; }

    public IKWeaponSystem? currentLeftIkWeapon { get; private set; }

    public string currentRighWeaponName => currentRightIKWeapon.OrNull()?.getWeaponSystemName() ?? "";

    public string currentLeftWeaponName => currentLeftIkWeapon.OrNull()?.getWeaponSystemName() ?? "";

    public playerWeaponSystem? currentRightWeaponSystem => currentRightIKWeapon.OrNull()?.getWeaponSystemManager();

    public playerWeaponSystem? currentLeftWeaponSystem => currentLeftIkWeapon.OrNull()?.getWeaponSystemManager();

    internal bool isComplete => weaponsRack.isOwned(currentRightIKWeapon) && weaponsRack.isOwned(currentLeftIkWeapon);

    /// <summary>In the hands, or soon.</summary>
    internal bool isWanted => usingDualWeapon || Owner.change.changingDualWeapon;

    /// <summary>
    /// disableCurrentWeapon asks this once one half is away: while the other is still drawn the
    /// pair goes on, and with neither drawn it parts.
    /// </summary>
    internal bool isAnyHalfDrawn => isDrawn(currentRightIKWeapon) || isDrawn(currentLeftIkWeapon);

    /// <summary>
    /// An unknown name or a weapon that isn't enabled leaves the former half in place silently, so
    /// changeDualWeapons checks both names before it calls choose.
    /// </summary>
    public void setCurrentRightIkWeaponByName(string weaponName)
    {
        if (Owner.rack.getIKWeaponSystem(weaponName) is { } weapon && weapon.weaponEnabled)
        {
            currentRightIKWeapon = weapon;
        }
    }

    public void setCurrentLeftIKWeaponByName(string weaponName)
    {
        if (Owner.rack.getIKWeaponSystem(weaponName) is { } weapon && weapon.weaponEnabled)
        {
            currentLeftIkWeapon = weapon;
        }
    }

    /// <summary>The weapons that were a pair hold their own places again.</summary>
    public void disableDualWeaponStateOnWeapons()
    {
        release(currentRightIKWeapon);
        release(currentLeftIkWeapon);
        Owner.IKManager?.setUsingDualWeaponState(false);
    }

    /// <summary>
    /// Sets the bare flag; unlike begin and part it marks, releases and selects no weapon.
    /// </summary>
    public void setSelectingWeaponState(bool state) => usingDualWeapon = state;

    internal static bool isDrawn(IKWeaponSystem? half) => half.OrNull()?.getWeaponSystemManager()?.carryingWeapon() ?? false;

    internal bool has(IKWeaponSystem weapon) => weapon == currentRightIKWeapon || weapon == currentLeftIkWeapon;

    internal void choose(string rightWeaponName, string leftWeaponName)
    {
        setCurrentRightIkWeaponByName(rightWeaponName);
        setCurrentLeftIKWeaponByName(leftWeaponName);
        Owner.pairing.join(rightWeaponName, leftWeaponName);
    }

    /// <summary>
    /// Closes the attachment panel of a side whose weapon is gone or whose checkAttachmentsHUD
    /// gives false; the halves themselves stay as they are.
    /// </summary>
    internal void findHalves()
    {
        if (!(currentRightIKWeapon.OrNull()?.checkAttachmentsHUD() ?? false))
        {
            Owner.attachmentDisplay.setRightWeaponAttachmentPanelState(false);
        }

        if (!(currentLeftIkWeapon.OrNull()?.checkAttachmentsHUD() ?? false))
        {
            Owner.attachmentDisplay.setLeftWeaponAttachmentPanelState(false);
        }
    }

    internal void begin()
    {
        usingDualWeapon = true;
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            weapon.OrNull()?.setCurrentWeaponState(has(weapon));
        }

        Owner.aimedBody.getCurrentWeaponRotation(currentRightIKWeapon);
    }

    /// <summary>No pair in the hands any more. The two still belong together: their number key draws them as a pair.</summary>
    internal void part()
    {
        // Holstering comes here for single weapons too. Without this check the selection would
        // jump from such a weapon to a half of the last pair.
        if (usingDualWeapon)
        {
            usingDualWeapon = false;
            disableDualWeaponStateOnWeapons();
            selectAvailableHalf();
        }
    }

    /// <summary>The two are single weapons from now on.</summary>
    internal void dissolve()
    {
        currentRightIKWeapon.OrNull()?.setWeaponConfiguredAsDualWepaonState(false, "");
        currentLeftIkWeapon.OrNull()?.setWeaponConfiguredAsDualWepaonState(false, "");
    }

    internal void selectAvailableHalf()
    {
        // The right half goes first: if both are owned it is selected, if only the left is owned
        // that one is, and if neither is, the selection stays.
        IKWeaponSystem? half = weaponsRack.isOwned(currentRightIKWeapon) ? currentRightIKWeapon : currentLeftIkWeapon;
        if (weaponsRack.isOwned(half))
        {
            Owner.selection.setWeaponByElement(half!);
            Owner.selection.weaponChanged();
        }
    }

    /// <summary>
    /// Ends the use as a pair but leaves the link between the two, which dissolve cuts.
    /// </summary>
    private static void release(IKWeaponSystem? half)
    {
        if (half.IsAlive())
        {
            half.setUsingDualWeaponState(false);
            half.disableUsingDualWeaponState();
        }
    }
}
